/*
 * Sets up the practice page for tests: browser stubs, a server with prepared answers, and a store
 * that has already been told of the page and its user. startPractice hands back store and page
 * merged, with helpers that read the state anew at each call.
 */
import { vi } from "vitest";
import { startWith, stubPage } from "../../common/actions/fixture";
import { createImmutableStore } from "../../common/immutable-store";
import type { UserRecord } from "../../common/records/people/UserRecord";
import type { PracticeRecord } from "../../common/records/practices/PracticeRecord";
import { registerAbilities } from "../../common/utils/pages/abilities";
import * as reducers from "../reducers/reducers";
import type { PracticePageState } from "../store";

export const ADDRESS = "/api/admin/practices/6";

/**
 * Its currentManagingPracticeId, 6, must agree with ADDRESS and with the id of GRANARY_ROAD.
 */
export const MANAGER: UserRecord = {
  user: { id: 9, username: "manager@nhs.test", fullname: "Nadia Rahman" },
  currentManagingPracticeId: 6,
};

export const GRANARY_ROAD: PracticeRecord = { id: 6, name: "Granary Road Surgery", canRead: true, canWrite: true };

/** The practice's page at this address, before a server whose answers are given by "method address". */
export function startPractice(answers: Record<string, unknown>, hash = "", user: UserRecord = MANAGER) {
  const page = stubPage("/practices", hash);
  vi.stubGlobal("localStorage", { getItem: vi.fn(), setItem: vi.fn(), removeItem: vi.fn() });
  // The caller's answers are spread last, so a test that gives its own "get
  // /api/admin/practices/6" replaces GRANARY_ROAD.
  const { requests } = startWith({ [`get ${ADDRESS}`]: GRANARY_ROAD, ...answers });
  const store = createImmutableStore<PracticePageState>(reducers);
  registerAbilities(["namedViews"]);
  store.dispatch({ type: "Bootstrap", args: "practice" });
  store.dispatch({ type: "UserFetched", args: user });
  const alert = () => String(store.getState().get("ui").get("showErrorMessage") ?? "");
  const shown = () => store.getState().get("ui").get("view");
  const practice = () => store.getState().get("practice");
  return { ...store, ...page, requests, alert, shown, practice };
}
