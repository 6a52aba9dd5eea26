/*
 * Counts how often a connected screen is drawn: a changed slice and a changed address must both
 * show, and an action that changes no slice must not cost a drawing.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { connectStore, createImmutableStore, type StoreProps } from "./immutable-store";
import type { CommonState } from "./reducers/CommonState";
import { ui } from "./reducers/ui";
import { user } from "./reducers/user";
import { navigateTo } from "./utils/pages/history";
import { useHash } from "./utils/pages/useHash";

let drawings = 0;

function Screen(props: StoreProps<CommonState>) {
  drawings += 1;
  // The address is not in the store; `useHash` is what has the screen drawn again for it.
  return <p>{[props.store.get("ui").get("view"), useHash()].join(" at ")}</p>;
}

test("a page is drawn again for what has changed on it, and for its address alone", async () => {
  const store = createImmutableStore<CommonState>({ ui, user });
  const Root = connectStore(Screen, store);
  await render(<Root />);
  store.dispatch({ type: "SetCurrentView", args: "files" });
  await navigateTo("/files/2");
  await expect.element(page.getByText("files at #/files/2")).toBeVisible();

  const before = drawings;
  // The root map is new after this action, but its slices are the same ones, and `connectStore`
  // compares those.
  store.dispatch({ type: "OnlyAStep" });
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(drawings).toBe(before);
});
