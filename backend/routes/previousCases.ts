/*
 * Lists a patient's other cases in pages and marks those shared with the case that asks. One route
 * finds the patient by number within a practice, the other takes the patient from the asking case.
 * Both drop drafts and the asking case itself, then build the same answer through one helper.
 */
import type { FastifyInstance } from "fastify";
import type { PreviousConsultations } from "../../src/js/common/records/CaseRecord";
import { texts } from "../fields";
import { pageIn } from "../paging";
import type { Case } from "../state/Case";
import { readableCase, seesPatients } from "../state/caseAccess";
import { describeCase } from "../state/caseRecord";
import { listPatientCases } from "../state/patientLists";
import { bareNumber } from "../state/patientLookUp";
import type { Person } from "../state/people";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";

/** The patient's earlier cases, each with its mark when it goes with the one that asks. */
export function previousCaseRoutes(app: FastifyInstance, state: State): void {
  app.get("/consultation/previousConsultations", ({ session: { person }, query }): PreviousConsultations => {
    const { nhsNumber, practiceId, relevantCaseId } = texts(query, "nhsNumber", "practiceId", "relevantCaseId");
    const practice = state.organisations.find({ kind: "practice", id: Number(practiceId) });
    // Checked before the number is looked up, so that nobody learns about patients of a practice
    // where they see none.
    if (!practice || !seesPatients(state, person, practice)) throw new Refusal(403, "You see no patients here.");
    const patient = state.patients.withNumber(practice, bareNumber(nhsNumber));
    const asking = relevantCaseId ? readableCase(state, person, relevantCaseId) : undefined;
    // No dates are compared: a case sent after the asking one is listed too. Without an asking
    // case, drafts alone are left out.
    const isEarlier = (each: Case) => each !== asking && each.stage !== "draft";
    // A number unknown to the practice gives an empty page, not an error.
    const cases = patient ? listPatientCases(state, person, patient, "").filter(isEarlier) : [];
    return pageOf(person, asking, cases, query);
  });

  app.get("/consultation/fetchPreviousConsultationsSharedStatus", ({ session: { person }, query }) => {
    const asking = readableCase(state, person, texts(query, "id").id);
    const cases = listPatientCases(state, person, asking.patient, "").filter(
      (each) => each !== asking && each.stage !== "draft",
    );
    return pageOf(person, asking, cases, query);
  });

  function pageOf(person: Person, asking: Case | undefined, cases: Case[], query: unknown): PreviousConsultations {
    // The count covers the whole list, not the page. A missing or zero max is reported as 10, and
    // a missing offset as 0.
    const { offset, max } = texts(query, "offset", "max");
    return {
      cases: pageIn(query)(cases).map((each) => ({
        ...describeCase(state, person, each),
        shared: asking?.sharedCases.has(each) ?? false,
      })),
      offset: Number(offset) || 0,
      max: Number(max) || 10,
      count: cases.length,
    };
  }
}
