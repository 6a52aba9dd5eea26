import type { MapOf } from "immutable";
import type { CaseRecord } from "../records/cases/CaseRecord";
import type { Persistent } from "../utils/store/persistent";

type Case = Persistent<CaseRecord>;

/** The cases that are open over the page: one that was answered, one that waits, and one whose recording is played. */
export type OpenedCasesState = Record<"selectedReport" | "selectedRequest" | "selectedCall", Case | null>;

export const INITIAL_OPENED_CASES_STATE: OpenedCasesState = {
  selectedReport: null,
  selectedRequest: null,
  selectedCall: null,
};

const open =
  (place: keyof OpenedCasesState) =>
  <State extends OpenedCasesState>(state: MapOf<State>, call: Case): MapOf<State> =>
    state.set(place, call);

const close =
  (place: keyof OpenedCasesState) =>
  <State extends OpenedCasesState>(state: MapOf<State>): MapOf<State> =>
    state.set(place, null as State[typeof place]);

/** For the slice of whichever organisation's cases they are. */
export const openedCaseReactions = {
  OpenReport: open("selectedReport"),
  CloseReport: close("selectedReport"),
  OpenRequest: open("selectedRequest"),
  CloseRequest: close("selectedRequest"),
  OpenCall: open("selectedCall"),
  CloseCall: close("selectedCall"),
};
