/*
 * Lists what a referrer has noted about their cases by category and keyword, and takes new notes.
 * The client sends a case back as a whole; reviewIn picks the category, the field values and the
 * answers from it, so that changes elsewhere in that body have no effect.
 */
import type { FastifyInstance } from "fastify";
import type { CaseListAnswer } from "../../../src/js/common/records/cases/CaseListAnswer";
import { texts } from "../../fields";
import { pageIn } from "../../paging";
import { readableCase } from "../../state/cases/caseAccess";
import { caseSteps } from "../../state/cases/caseSteps";
import { describeCpd, listCpds, UNASSIGNED } from "../../state/cases/cpdRecords";
import type { CaseReview } from "../../state/cases/Feedback";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

const CATEGORIES = [UNASSIGNED, "PUNSDENS", "CASESTUDY", "EMERGENCY"];

const TYPED_VALUES = ["textValue", "numericValue", "booleanValue", "dateValue"] as const;

/** What referrers learn from their cases. */
export function cpdRoutes(app: FastifyInstance, state: State): void {
  app.get("/consultation/cpds", ({ session: { person }, query }): CaseListAnswer => {
    const { state: category, keyword } = texts(query, "state", "keyword");
    // No category means the unassigned ones, as it does in reviewIn when a note is saved.
    const found = listCpds(state, person, category || UNASSIGNED, keyword);
    return { cases: pageIn(query)(found).map((each) => describeCpd(state, person, each)), count: found.length };
  });

  app.post("/consultation/cpd", ({ session: { person }, body }) => {
    const consultation = readableCase(state, person, texts(body, "id").id);
    return { success: caseSteps.review({ state, person, consultation }, reviewIn(body)) };
  });
}

/** The whole case comes back; only what the referrer could write is taken. */
function reviewIn(body: unknown): CaseReview {
  const category = texts(body, "cpdState").cpdState || UNASSIGNED;
  if (!CATEGORIES.includes(category)) throw new Refusal(400, "There is no such category.");
  return {
    category,
    fieldValues: listAt(body, "summary", "fieldValues").map((value) => {
      // Empty values are dropped, so a field with just a text becomes { textValue: "Read more" }.
      // A field without any stays as an empty object, which keeps the others at their positions.
      const given = Object.entries(texts(value, ...TYPED_VALUES)).filter(([, text]) => text);
      return Object.fromEntries(given);
    }),
    answers: listAt(body, "request", "question").map((question) => {
      // Only the first answer to a question is taken, and again a question without one keeps its
      // place in the list.
      const [answer] = listAt(question, "answer");
      return texts(answer, "answer").answer;
    }),
  };
}

function listAt(fields: unknown, ...steps: string[]): unknown[] {
  // Follows the steps into the body and ends with undefined where a branch is missing. The result
  // is a list in any case, so the callers can map it without a check.
  const found = steps.reduce<unknown>(
    (branch, step) => (branch as Record<string, unknown> | undefined)?.[step],
    fields,
  );
  return Array.isArray(found) ? found : [];
}
