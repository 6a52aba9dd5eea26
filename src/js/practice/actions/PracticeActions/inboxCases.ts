/*
 * Acts on single cases of the practice's inbox: lets reports into a GP system, tries that again,
 * resends questionnaires and retracts waiting cases. Approving and retrying share release, which
 * posts the change, marks the row in the store and then fetches the inbox. Changes to the answered
 * and the waiting cases go through changeAnswered and changeWaiting, each tied to the list it
 * fetches when a change fails. The other two actions end by fetching the list that their case
 * belongs to.
 */
import { changesTo } from "../../../common/actions/changesTo";
import { confirmedResend } from "../../../common/actions/confirmedResend";
import { notSent } from "../../../common/actions/lostAnswers";
import { notify } from "../../../common/actions/notify";
import type { PracticeInboxEntry, PracticeInboxList } from "../../../common/records/cases/PracticeInbox";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { dispatchToLists } from "../../../common/utils/store/dispatchToLists";
import type { Persistent } from "../../../common/utils/store/persistent";
import { PracticeActions } from ".";

type Context = Pick<HandlerContext, "dispatch">;
type Row = Persistent<PracticeInboxEntry>;
/**
 * Two pairs of fields, one for each GP system. An action sets those of the system it deals with
 * and leaves the rest out.
 */
type SyncStatus = Pick<
  PracticeInboxEntry,
  "emisReportApproved" | "emisSyncStatus" | "systemOneReportApproved" | "systemOneSyncStatus"
>;

const NOTICE_SECONDS = 5;

/** Somebody else may have done it before: the row then shows that. */
const changeIn = (list: PracticeInboxList) =>
  changesTo((): DeferredAction<unknown> => PracticeActions.Actions.FetchPracticeConsultations([list])).attemptChange;
/**
 * Answered cases are in the inbox list, cases that still wait in the awaiting list; a failed
 * change has to fetch the one that shows its row.
 */
const [changeAnswered, changeWaiting] = [changeIn("inbox"), changeIn("awaiting")];

/** What is done with single cases of the practice's inbox. */
export const inboxCaseHandlers = {
  /** Lets a report into the GP system that its case was started from. */
  async ApproveReport(
    context: HandlerContext<{ call: Row }>,
    { call, isEmisCase }: { call: Row; isEmisCase: boolean },
  ): Promise<void> {
    context.dispatchMe({ call });
    const id = call.get("id");
    // Both ways end at NotSynced: the approval is given, but the report has yet to arrive in the
    // GP system.
    await (isEmisCase
      ? release(context, id, path`/consultation/approveEmisReport/${id}`, {
          emisReportApproved: true,
          emisSyncStatus: "NotSynced",
        })
      : release(context, id, path`/consultation/approveSystemReport/${id}`, {
          systemOneReportApproved: true,
          systemOneSyncStatus: "NotSynced",
        }));
  },

  /** The report has been let into the GP system, and did not get there. */
  async RetrySync(context: HandlerContext<{ call: Row }>, { call }: { call: Row }): Promise<void> {
    context.dispatchMe({ call });
    const id = call.get("id");
    // Only a status of Parked goes back to NotSynced. With emisSyncStatus Parked and
    // systemOneSyncStatus Synced, just the first is reset and the second stays untouched.
    await release(context, id, path`/consultation/RetrySyncCase/${id}`, {
      ...(call.get("emisSyncStatus") === "Parked" && { emisSyncStatus: "NotSynced" }),
      ...(call.get("systemOneSyncStatus") === "Parked" && { systemOneSyncStatus: "NotSynced" }),
    });
  },

  UpdateConsultationsSyncStatus: SimpleAction<{ id: Id } & SyncStatus>(),

  async ResendExpiredPatientQuestionnaire(context: HandlerContext, { id }: { id: Id }): Promise<void> {
    // Nothing is sent to the patient unless the user confirms it.
    if (!(await confirmedResend(context))) return;
    const resend = () => http.post<{ caseId: Id }>(path`/patients/interactions/resend/${id}`);
    // notSent is there for a request that gets no answer: the questionnaire may have gone out all
    // the same, so the message must not say that it hasn't.
    const sent = await changeWaiting(context, resend, notSent);
    if (!sent) return;
    // Names the case id from the answer, not the id that the action was called with.
    const text = `Patient questionnaire (Case ID:${sent.caseId}) has been sent!`;
    await notify("success", text, { seconds: NOTICE_SECONDS });
    await context.dispatch(PracticeActions.Actions.FetchPracticeConsultations(["awaiting"]));
  },

  /** Gives a case that waits for its answer back to its referrer's drafts. */
  async RetractPracticeConsultation(context: HandlerContext<Id>, id: Id): Promise<void> {
    context.dispatchMe(id);
    const { FetchPracticeAnalyticsBasedOnTab, FetchPracticeConsultations, FetchPracticeDraftCases } =
      PracticeActions.Actions;
    await dispatchToLists(context.dispatch, (lists) => lists.RetractConsultation(id));
    // Read only after the retraction, because the user may have changed the view while it was
    // under way. What is fetched is the list they see now.
    const view = context.currentState().get("ui").get("view");
    if (view === "analytics") await context.dispatch(FetchPracticeAnalyticsBasedOnTab());
    else if (view === "draftCases") await context.dispatch(FetchPracticeDraftCases());
    else await context.dispatch(FetchPracticeConsultations(["awaiting"]));
  },
};

/** What was done is seen, also when the rows can't be fetched anew. */
async function release(context: Context, id: Id, address: string, status: SyncStatus): Promise<void> {
  const { FetchPracticeConsultations, UpdateConsultationsSyncStatus } = PracticeActions.Actions;
  // Only undefined stands for a failed change; any other answer counts as done. After a failure
  // the row must not be marked.
  if ((await changeAnswered(context, () => http.post(address))) === undefined) return;
  // Marked before the fetch, so the row has its new status even if the fetch fails. If it
  // succeeds, the server's rows take over.
  context.dispatch(UpdateConsultationsSyncStatus({ id, ...status }));
  await context.dispatch(FetchPracticeConsultations(["inbox"]));
}
