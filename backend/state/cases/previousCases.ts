import type { CaseRecord, PreviousConsultations } from "../../../src/js/common/records/cases/CaseRecord";
import { describePage } from "../../paging";
import { describeRoom } from "../calls/videoCalls";
import { listPatientCases } from "../patients/patientLists";
import type { Patient } from "../patients/patients";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { describeCase } from "./caseRecord";

/** All that the practice sent about the patient, but for the case that asks. */
export function previousCases(state: State, person: Person, patient: Patient, asking: Case | undefined): Case[] {
  return listPatientCases(state, person, patient, "").filter((each) => each !== asking && each.stage !== "draft");
}

/** The page that was asked for; those that go with the case that asks are marked. */
export function describePreviousCases(
  state: State,
  person: Person,
  asking: Case | undefined,
  cases: Case[],
  page: unknown,
): PreviousConsultations {
  const { items, ...asked } = describePage(page, cases, (each) => ({
    ...describeCase(state, person, each),
    shared: asking?.sharedCases.has(each) ?? false,
  }));
  return { cases: items, ...asked };
}

/** As the referrer's screen takes a call up: with the first page of the patient's earlier cases. */
export function describeOwnCall(state: State, person: Person, call: Case): CaseRecord {
  const cases = previousCases(state, person, call.patient, call);
  return {
    ...describeCase(state, person, call),
    ...describeRoom(state, person, call),
    previousConsultations: describePreviousCases(state, person, call, cases, {}),
  };
}
