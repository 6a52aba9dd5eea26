/*
 * Opens a booking through the store and closes it through its own button, with the specialist's
 * real reducers in between. So it covers the whole round from the action to the dialog and back.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { connectStore, createImmutableStore } from "../../common/immutable-store";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import { persist } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import * as reducers from "../reducers/reducers";
import type { SpecialistState } from "../store";
import { Overlays } from "./Overlays";

test("a booking's request is shown until it is closed", async () => {
  const store = createImmutableStore<SpecialistState>(reducers);
  const Root = connectStore(Overlays, store);
  await render(<Root />);
  const call: CaseRecord = { id: 5, type: "VIDEO", status: "CREATED" };
  // The store is connected and rendered before this, so the dialog has to appear through an
  // update.
  store.dispatch(LiveCallActions.Actions.OpenRequest(persist(call)));
  const booking = page.getByRole("dialog", { name: "Booking" });
  await expect.element(booking).toHaveTextContent("Case ID: 5");
  // A click needs a single match, and last picks one if several buttons are called Close.
  await booking.getByRole("button", { name: "Close" }).last().click();
  await expect.element(booking).not.toBeInTheDocument();
});
