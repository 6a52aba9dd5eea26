import type { FastifyInstance } from "fastify";
import type { PreviousConsultations } from "../../../src/js/common/records/cases/CaseRecord";
import { texts } from "../../fields";
import type { Case } from "../../state/cases/Case";
import { readableCase, seesPatients } from "../../state/cases/caseAccess";
import { describePreviousCases, previousCases } from "../../state/cases/previousCases";
import { bareNumber } from "../../state/patients/patientLookUp";
import type { Patient } from "../../state/patients/patients";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/** The patient's earlier cases, each with its mark when it goes with the one that asks. */
export function previousCaseRoutes(app: FastifyInstance, state: State): void {
  /** Specialists read those alone that go with the case. */
  const earlierCases = (person: Person, patient: Patient, asking?: Case): Case[] =>
    seesPatients(state, person, patient.practice) ? previousCases(state, person, patient, asking) : [];

  app.get("/consultation/previousConsultations", ({ session: { person }, query }): PreviousConsultations => {
    const { nhsNumber, practiceId, relevantCaseId } = texts(query, "nhsNumber", "practiceId", "relevantCaseId");
    const practice = state.organisations.find({ kind: "practice", id: Number(practiceId) });
    if (!practice || !seesPatients(state, person, practice)) throw new Refusal(403, "You see no patients here.");
    const number = bareNumber(nhsNumber);
    const asking = relevantCaseId ? readableCase(state, person, relevantCaseId) : undefined;
    // It may have been begun at another practice than the page's, which has a record of its own.
    const patient = asking?.patient.hasNumber(number) ? asking.patient : state.patients.withNumber(practice, number);
    const cases = patient ? earlierCases(person, patient, asking) : [];
    return describePreviousCases(state, person, asking, cases, query);
  });

  /** All of them, as no page is asked for: what is missing here would count as not shared. */
  app.get("/consultation/fetchPreviousConsultationsSharedStatus", ({ session: { person }, query }) => {
    const asking = readableCase(state, person, texts(query, "id").id);
    const cases = earlierCases(person, asking.patient, asking);
    return describePreviousCases(state, person, asking, cases, { max: String(cases.length) });
  });
}
