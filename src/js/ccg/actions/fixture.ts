/*
 * Sets up a group's page for tests: a stubbed page, local storage and server, and a store with the
 * real reducers in which a user has been fetched. It also records the actions that reach the ui
 * reducer, so that a test can ask what a plain action carried.
 */
import { vi } from "vitest";
import { startWith, stubPage } from "../../common/actions/fixture";
import { createImmutableStore } from "../../common/immutable-store";
import type { CcgRecord } from "../../common/records/administration/CcgRecord";
import * as reducers from "../reducers/reducers";
import type { CcgPageState } from "../store";

export const ADDRESS = "/api/admin/ccgs/1";

export const NORTHMOOR: CcgRecord = {
  id: 1,
  name: "Northmoor ICB",
  canRead: true,
  transportOptions: [
    { id: 4, name: "Taxi", description: "For one", color: "2b7294", textColor: "ffffff", thumbnail: "data:," },
  ],
  enableOtherNhsProvider: true,
  selectedExternalHospitalIds: [7],
};

/** A group's page, before a server whose answers are given by "method address". */
export function startCcg(answers: Record<string, unknown> = {}, currentManagingCcgId: number | null = 1) {
  const page = stubPage("/ccgs");
  vi.stubGlobal("localStorage", { getItem: vi.fn(), setItem: vi.fn(), removeItem: vi.fn() });
  // The answers of a test are spread last, so they can replace the usual one for the group.
  const { requests } = startWith({ [`get ${ADDRESS}`]: NORTHMOOR, ...answers });
  const plain: { type: string; args?: unknown }[] = [];
  const store = createImmutableStore<CcgPageState>({
    ...reducers,
    // Stands after the spread so that it takes the place of the ui reducer, noting the action
    // before passing it on unchanged.
    ui: (state, action) => {
      plain.push(action);
      return reducers.ui(state, action);
    },
  });
  store.dispatch({ type: "Bootstrap", args: "ccg" });
  // The managed group is 1 unless a test says otherwise, which matches ADDRESS and NORTHMOOR.
  store.dispatch({ type: "UserFetched", args: { user: { id: 9, username: "ccg@nhs.test" }, currentManagingCcgId } });
  const alert = () => String(store.getState().get("ui").get("showErrorMessage") ?? "");
  const ccg = () => store.getState().get("ccg");
  /** What the action's plain action carried. */
  const told = (type: string): unknown[] => plain.filter((action) => action.type === type).map(({ args }) => args);
  return { ...store, ...page, requests, alert, ccg, told };
}
