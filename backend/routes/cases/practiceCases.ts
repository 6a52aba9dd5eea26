/*
 * Serves a practice's historical cases, its drafts and its doctors, and lets a secretary take or
 * give back a draft. Each route first obtains the practice through `managedPracticeIn` with the
 * right it requires. The two lists differ only in the predicate they pass to `casesOf`, and share
 * one way of sorting, paging and describing.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import { texts } from "../../fields";
import { describePage } from "../../paging";
import type { Case } from "../../state/cases/Case";
import { CASE_RIGHTS, existingCase, isForSecretary, isSent, secretaryOf } from "../../state/cases/caseAccess";
import { describeCase } from "../../state/cases/caseRecord";
import { caseSteps, type Situation } from "../../state/cases/caseSteps";
import type { Organisation } from "../../state/people/organisations";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { managedPracticeIn, PRACTICE_PATH } from "../practices/practices";

/**
 * What a practice's secretaries complete for its clinicians, what it has taken over from a former system, and by whom its
 * files can be found.
 */
export function practiceCaseRoutes(app: FastifyInstance, state: State): void {
  app.get(`${PRACTICE_PATH}/historicalCases`, (request) => {
    const practice = managedPracticeIn(state, request, "canManageHistoricalCases");
    return describeCases(
      request,
      casesOf(practice, ({ type }) => type === "HISTORICAL"),
    );
  });

  app.get(`${PRACTICE_PATH}/drafts`, (request) => {
    const practice = managedPracticeIn(state, request, "canManageDraftCases");
    const { assigned, sent, mine, mineAssignedDrafts } = texts(
      request.query,
      ...(["assigned", "sent", "mine", "mineAssignedDrafts"] as const),
    );
    // Either parameter limits the list to the person's own cases, but only where `isTheirs` is
    // consulted.
    const isOwnOnly = [mine, mineAssignedDrafts].includes("true");
    const isTheirs = (secretary: Person | undefined) =>
      secretary !== undefined && (!isOwnOnly || secretary.id === request.session.person.id);
    const isListed = (each: Case) => {
      // `sent` is looked at first, so `assigned` has no effect beside it. A sent case without a
      // secretary in its review is left out.
      if (sent === "true") return isSent(each) && isTheirs(each.review.secretary);
      const secretary = secretaryOf(state, each);
      const isWaiting = each.stage === "draft" && isForSecretary(state, request.session.person, each);
      // With `assigned=true` the drafts that have a secretary are listed, and with `mine=true` as
      // well only the person's own. Without `assigned` only drafts that nobody has taken are
      // listed, whatever `mine` says.
      return isWaiting && (assigned === "true" ? isTheirs(secretary) : !secretary);
    };
    return describeCases(request, casesOf(practice, isListed));
  });

  app.get("/api/admin/practices/clinicians/:practiceId", (request) => {
    const practice = managedPracticeIn(state, request, ...CASE_RIGHTS);
    const clinicians = state.memberships.everAt(practice).filter(({ roles }) => roles.isDoctor);
    return clinicians.map(({ person: { id, fullname } }) => ({ id, fullname }));
  });

  // `addChange` is a function declaration and so can be called above its place. The steps are
  // passed as bare functions and run without a `this`.
  addChange("secretary", caseSteps.claimDraft, "This draft waits for no secretary.");
  addChange("undoSecretary", caseSteps.returnDraft, "This draft is not yours.");

  function addChange(name: string, take: (situation: Situation) => boolean, refusal: string): void {
    app.post(`${PRACTICE_PATH}/drafts/:id/${name}`, (request): { success: true; call: CaseRecord } => {
      const { person } = request.session;
      const practice = managedPracticeIn(state, request, "canManageDraftCases");
      const consultation = existingCase(state, texts(request.params, "id").id);
      // The right was checked for the practice in the path, so the case must belong to that
      // practice too; otherwise its id alone would open another practice's draft.
      if (consultation.patient.practice.id !== practice.id) throw new Refusal(404, "The practice has no such case.");
      if (!take({ state, person, consultation })) throw new Refusal(400, refusal);
      return { success: true, call: describeCase(state, person, consultation) };
    });
  }

  /** The latest first. */
  function casesOf({ id }: Organisation, isListed: (each: Case) => boolean): Case[] {
    // `filter` makes a new array, so sorting it leaves the state's own list in its order.
    const listed = state.cases.list().filter((each) => each.patient.practice.id === id && isListed(each));
    return listed.sort((a, b) => b.updated - a.updated);
  }

  function describeCases({ session: { person }, query }: FastifyRequest, cases: Case[]) {
    return describePage(query, cases, (each) => describeCase(state, person, each));
  }
}
