import { caseText, type UnsavedText } from "../../common/actions/unsavedTexts";
import type { FieldAnswer } from "../../common/records/forms/ReferralForm";
import type { Id } from "../../common/records/people/UserRecord";

/** The specialist's answer to a further question, or an addendum, as the server takes it. */
export type AnswerSubmission = {
  /** The case's. */
  id: Id;
  /** "reassign": the case is redirected. */
  outcomeId?: Id | null;
  /** One for each field of the outcome's form, by the field's id. */
  [field: `fields_${string}`]: FieldAnswer | undefined;

  /** To be sent: where the case goes on to. */
  isErs?: boolean;
  reassignmentDepartmentId?: Id | null;
  reassignmentPathwayId?: Id | null;
  reassignmentTriageHubId?: Id | null;
  reassignmentSpecialistId?: Id | null;
  isIntermediateCase?: boolean;

  /** To be saved: the same, as it is remembered. */
  draftDepartmentId?: Id | null;
  draftPathwayId?: Id | null;
  draftTriageHubId?: Id | null;
};

/** Its editor holds the answer, and hands it over with each edit: the page isn't rendered anew for every key. */
let edited: AnswerSubmission | null = null;

export function noteAnswer(answer: AnswerSubmission): UnsavedText {
  edited = answer;
  return {
    // The server expects a field of this name, and nothing in it.
    ...caseText("/consultation/draftanswer", { ...answer, callback: "" }),
    onSaved: () => {
      if (edited === answer) edited = null;
    },
  };
}

export function unsavedAnswer(): UnsavedText | null {
  return edited && noteAnswer(edited);
}

export function forgetAnswer(): void {
  edited = null;
}
