/*
 * Opens the views of the app in a store, one over another, and checks that just the latest is left
 * on the screen. Each opening is a plain action, and what is shown is read back from the state of
 * several slices, since no single field names the current view. The list of specialists is tested
 * apart, because its request and its answer hide different views.
 */
import { expect, test } from "vitest";
import type { PatientRecord } from "../records/patients/PatientRecord";
import { type Plain, storeAfter } from "./fixture";

const PAGE = { offset: 0, count: 0 };
const PATIENT: PatientRecord = { id: 1, fullName: "Anne Example", patient: { id: 2 } };

/**
 * The period and the state must not be empty: `shownAfter` takes a view with an empty one for
 * hidden.
 */
const OPENING = {
  calls: { type: "FetchedCalls", args: { ...PAGE, calls: [], period: "today" } },
  cases: { type: "FetchedMessages", args: { ...PAGE, messages: [], period: "drafts" } },
  reflections: { type: "FetchedCPDs", args: { ...PAGE, cpds: [], state: "UNASSIGNED", keyword: "" } },
  patients: { type: "FetchedPatients", args: { ...PAGE, patients: [], order: true, sort: "fullName" } },
  patient: {
    type: "FetchedPatientConsultations",
    args: { ...PAGE, patient: PATIENT, patientConsultations: [], type: "CALL" },
  },
  files: { type: "ShowImages" },
} as const satisfies Record<string, Plain>;

function shownAfter(...actions: Plain[]): string[] {
  const state = storeAfter(...actions).getState();
  const patients = state.get("patientList");
  // Both patient views live in one slice, so `selectPatient` tells them apart.
  const flags: Record<keyof typeof OPENING, unknown> = {
    calls: state.getIn(["callList", "period"]),
    cases: state.getIn(["messageList", "period"]),
    reflections: state.getIn(["cpdList", "state"]),
    patients: patients.get("show") && !patients.get("selectPatient"),
    patient: patients.get("show") && patients.get("selectPatient"),
    files: state.getIn(["images", "show"]),
  };
  return Object.entries(flags).flatMap(([view, isShown]) => (isShown ? view : []));
}

test.each(Object.entries(OPENING))("%s take the screen from every other view", (view, opening) => {
  // A view also follows itself here, so opening it twice must not hide it.
  for (const before of Object.values(OPENING)) expect(shownAfter(before, opening)).toEqual([view]);
});

test("the list of specialists hides the files at once, and the case list when it has come", () => {
  const { tell, getState } = storeAfter(OPENING.files, { type: "FetchSpecialists", args: { mode: 2 } });
  expect(getState().getIn(["images", "show"])).toBe(false);
  // The files are checked before this, as the arrival of cases would hide them too.
  tell(OPENING.cases, { type: "FetchSpecialists", args: { mode: 2 } });
  expect(getState().getIn(["messageList", "period"])).toBe("drafts");
  tell({ type: "FetchedSpecialists", args: { specialists: [], mode: 2 } });
  expect(getState().getIn(["messageList", "period"])).toBeNull();
});
