/*
 * Renders one component of the administrators' page for a test, over a fresh store with the page's
 * real reducers. The answers are set up and the administrator is in the store before the render,
 * so the component finds both on its first pass.
 */
import type { ComponentType } from "react";
import { vi } from "vitest";
import { startWith } from "../../common/actions/fixture";
import { renderPart } from "../../common/components/frame/fixture";
import { createImmutableStore, type StoreProps } from "../../common/immutable-store";
import type { UserRecord } from "../../common/records/people/UserRecord";
import * as reducers from "../reducers/reducers";
import type { AdminPageState } from "../store";

const ADMINISTRATOR: UserRecord["user"] = {
  id: 9,
  username: "sam@nhs.net",
  email: "sam@nhs.net",
  fullname: "Sam Reed",
};

/** A part of the administrators' page, before a server whose answers are given by "method address". */
export async function openPart(
  Part: ComponentType<StoreProps<AdminPageState>>,
  answers: Record<string, unknown>,
  rights: Partial<UserRecord> = {},
) {
  // Silences whatever is logged as an error, so a failing render may leave no trace in the output.
  vi.spyOn(console, "error").mockReturnValue();
  const { requests } = startWith(answers);
  const store = createImmutableStore<AdminPageState>(reducers);
  store.dispatch({ type: "UserFetched", args: { user: ADMINISTRATOR, ...rights } });
  await renderPart(Part, store);
  return { ...store, requests };
}
