/*
 * Keeps two questions in the live call state, one about a case and one about an outcome that
 * passes it on, and closes each with or without a choice. A case's question opens once its
 * possible targets are loaded. Its answer either goes to the callback of whoever asked or is
 * posted to the server, after which the screen returns home. Every choice is compared with the
 * case of the question that is open. The closing actions take the callback out of the state before
 * they dispatch themselves, since the question is gone afterwards.
 */
import { attempt, quietly } from "../../../common/actions/attempt";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { fetchCase } from "../../../common/actions/whereabouts";
import type { CaseRecord, ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import type { ReassignmentRule } from "../../../common/records/services/ServiceTarget";
import { isSameId } from "../../../common/reducers/caseRows";
import { closeAddress } from "../../../common/utils/pages/history";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Holding } from "../../../common/utils/store/holding";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { SpecialistState } from "../../store";
import { goHome } from "../goHome";
import { watchScreen } from "../openCase";
import { LiveCallActions } from ".";

/**
 * Called without a choice when the question about a case is given up.
 */
type OnChoice = (choice?: Reassignment) => unknown;

/** `skipTip`: there are no answers that the redirection would clear. */
type Redirecting = { call: Persistent<CaseRecord>; skipTip?: boolean; callback?: OnChoice };

/**
 * Where a case goes on to. The dialog that asks belongs to its case: it closes when another one takes the screen, and
 * an answer that comes after that counts for nothing.
 */
export const handingOnHandlers = {
  async ReassigningCase(context: HandlerContext<Redirecting>, request: Redirecting): Promise<void> {
    const [hospital, service] = [request.call.get("hospitalId") ?? "", request.call.get("departmentId") ?? ""];
    // Taken before the request, so that a case which comes while the targets load is noticed.
    const isScreenKept = watchScreen(context);
    const address = path`/api/admin/hospitals/${hospital}/departments/${service}/reassignments/targets`;
    const answer = await quietly(context, () => http.get<{ rules: ReassignmentRule[] }>(address));
    if (!answer || !isScreenKept()) return;
    // The rules go first, so that they are there when the dialog opens.
    context.dispatch(LiveCallActions.Actions.FetchedReassignmentRules(answer));
    context.dispatchMe(request);
  },

  FetchedReassignmentRules: SimpleAction<{ rules: ReassignmentRule[] }>(),

  /** Whoever waits for the choice gets it; chosen from a list, the case goes there at once. */
  async ReassignCase(context: HandlerContext<Reassignment>, choice: Reassignment): Promise<void> {
    const { CancelReassigningCase } = LiveCallActions.Actions;
    const question = questionOf(context, "reassigningCase");
    // With the question about case 5, a choice for case 7 does nothing and leaves the dialog open.
    if (!question || !isSameId(question.get("case")?.get("id"), choice.id)) return;
    // The one who asked decides what becomes of the choice, so nothing is posted here.
    if (question.get("callback")) {
      await context.dispatch(CancelReassigningCase(choice));
      return;
    }
    const isScreenKept = watchScreen(context);
    context.dispatchMe(choice);
    await attempt(context, async () => {
      // The nulls must come after the spread to replace what the choice has under these two names;
      // its ids are still sent.
      const fields = { ...choice, department: null, specialist: null };
      await pastFailure(
        () => http.post<unknown>("/consultation/reassignDepartment", fields),
        ifLost(() => hasGoneTo(choice)),
      );
      // Stands before the check of the screen, so it also happens when another case has come
      // meanwhile.
      if (choice.id) closeAddress(path`/cases/${choice.id}`);
      if (!isScreenKept()) return;
      // Not reached when the request fails, so the dialog stays and the choice can be made again.
      goHome();
      context.dispatch(CancelReassigningCase());
    });
  },

  async CancelReassigningCase(context: HandlerContext, choice: Reassignment | undefined): Promise<void> {
    // Must be read before `dispatchMe`, which closes the question.
    const callback = questionOf(context, "reassigningCase")?.get("callback");
    context.dispatchMe();
    await callback?.(choice);
  },

  ReassigningOutcome: SimpleAction<{
    call: Persistent<CaseRecord>;
    outcome: Persistent<ReportOutcome>;
    /** Whether the form that it takes away is empty, where the case doesn't tell. */
    skipTip?: boolean;
    callback?: OnChoice;
  }>(),

  async ConfirmReassignOutcome(context: HandlerContext, choice: Reassignment | null): Promise<void> {
    await context.dispatch(LiveCallActions.Actions.CancelReassigningOutcome(choice));
  },

  async CancelReassigningOutcome(context: HandlerContext, choice: Reassignment | null | undefined): Promise<void> {
    const question = questionOf(context, "reassigningOutcome");
    context.dispatchMe();
    // Unlike a question about a case, this one closes without a word to its callback when there is
    // no choice or when it names another case.
    if (choice && isSameId(question?.get("case")?.get("id"), choice.id)) await question?.get("callback")?.(choice);
  },

  ReassignOutcome: SimpleAction<Reassignment | null>(),
};

/**
 * Tells after a lost answer whether the redirection went through. A specialist that is missing,
 * null or 0 counts as none on both sides: a choice of department 8 without a specialist matches a
 * case in department 8 that has none.
 */
async function hasGoneTo({ id = "", departmentId, specialistId }: Reassignment): Promise<boolean> {
  const call = await fetchCase(id);
  return isSameId(call?.departmentId, departmentId) && isSameId(call?.specialistId || "", specialistId || "");
}

type Question = Holding<{ case: Persistent<CaseRecord> | null; callback?: OnChoice }>;

function questionOf(
  { currentState }: Pick<HandlerContext, "currentState">,
  name: "reassigningCase" | "reassigningOutcome",
): Question | undefined {
  const question: Question | undefined = currentState<SpecialistState>().get("livecall").get(name);
  // A closed question can remain in the state with a null case, which counts as no question.
  return question?.get("case") ? question : undefined;
}
