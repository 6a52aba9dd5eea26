/*
 * Builds the page that the specialist tests run on: a stubbed browser page and server, and a real
 * store with the specialist signed in. `startWithCase` goes on from `startSpecialist`, opens a
 * case and adds readers for what is shown, alerted and sent.
 */
import { vi } from "vitest";
import { startWith, stubPage } from "../../common/actions/fixture";
import { createImmutableStore } from "../../common/immutable-store";
import type { UserRecord } from "../../common/records/people/UserRecord";
import { registerAbilities } from "../../common/utils/pages/abilities";
import type { OpenCase } from "../reducers/livecall/LiveCallState";
import * as reducers from "../reducers/reducers";
import type { SpecialistState } from "../store";
import { forgetText } from "./draftSaving";
import { LiveCallActions } from "./LiveCallActions";

export const CARDIOLOGY = 31;

/**
 * Tests rely on id 9: a case with this `specialistId` is the user's own.
 */
const SPECIALIST: UserRecord = {
  user: {
    id: 9,
    username: "specialist@nhs.test",
    isSpecialist: true,
    hospitalDepartments: [{ id: CARDIOLOGY, name: "Cardiology" }],
    managingServices: [{ id: CARDIOLOGY, name: "Cardiology", isSpecialist: true }],
  },
  currentManagingServiceId: CARDIOLOGY,
};

/** The specialist's page at this address, before a server whose answers are given by "method address". */
export function startSpecialist(answers: Record<string, unknown>, hash = "") {
  const page = stubPage("/specialist", hash);
  vi.stubGlobal("localStorage", { getItem: vi.fn(), setItem: vi.fn(), removeItem: vi.fn() });
  const { requests } = startWith(answers);
  const store = createImmutableStore<SpecialistState>(reducers);
  registerAbilities(["namedViews"]);
  store.dispatch({ type: "Bootstrap", args: "specialist" });
  store.dispatch({ type: "UserFetched", args: SPECIALIST });
  return { ...store, ...page, requests };
}

/**
 * Answers for requests that a test may cause without caring about them. They are spread before the
 * test's own, so that an answer given there for the same address wins.
 */
const QUIET = {
  "get /consultation/call": {},
  "get /user/stats": {},
  "get /api/specialist/dashboardData": {},
  "post /consultation/relPatientCompletedCallByCallId": { completedCases: [] },
};

/** The same with this case opened for its report. */
export function startWithCase(call: OpenCase, answers: Record<string, unknown> = {}) {
  const { OpenedCompletedCall, Responding } = LiveCallActions.Actions;
  const page = startSpecialist({ ...QUIET, ...answers }, `#/cases/${call.id}`);
  // Of an earlier test.
  forgetText(call.id);
  // The answer being written and the autosave live in modules, not in the store, and so outlast a
  // test; they have to be dropped before the case opens.
  page.dispatch(OpenedCompletedCall({ call }));
  page.dispatch(Responding());
  // Forgets the scrolling that opening the case may have caused, so that a test counts only its
  // own.
  page.scrollTo.mockClear();
  const shown = () => page.getState().get("livecall").get("call");
  const alert = () => String(page.getState().get("ui").get("showErrorMessage") ?? "");
  // The address includes the method, as in "post /consultation/draft"; the result holds the fields
  // of each such request in order, so its length counts the saves.
  const sent = (address: string) => page.requests.filter(([name]) => name === address).map(([, fields]) => fields);
  return { ...page, shown, alert, sent };
}
