import { isToldByThePage, NOT_COMPLETED, reportFailure } from "../../../common/actions/attempt";
import { Finding } from "../../../common/actions/Finding";
import { closeNotice, notify } from "../../../common/actions/notify";
import { pastFailure } from "../../../common/actions/pastFailure";
import { UIActions } from "../../../common/actions/UIActions";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { isReported } from "../../../common/utils/cases/isReported";
import { followLink } from "../../../common/utils/pages/history";
import { http, isLost } from "../../../common/utils/server/http";
import { mustBeConfirmed } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { centred } from "../../../common/utils/texts/markup";
import type { SpecialistState } from "../../store";
import { goHome } from "../goHome";
import { isLive, isOpen, watchScreen } from "../openCase";
import { prepareSubmissionData } from "../prepareSubmissionData";
import { SpecialistDashboardActions } from "../SpecialistDashboardActions";
import { EMPTY_VALUE_ERROR, OUTCOME_ERROR, submitText } from "../submitText";
import { LiveCallActions } from ".";

/** `isErs`: the report makes a referral in the e-Referral Service. The addresses get a copy of it. */
type Sending = { isErs?: boolean; emailAddresses?: string[] };

const NOTICE_SECONDS = 10;

const DELIVERED = "The summary has already been delivered. It's too late to undo the action.";

type Context = Pick<HandlerContext, "currentState">;

/** The specialist's first report is sent, and can be taken back for a while. */
export const submittingHandlers = {
  async SubmitSummary(context: HandlerContext<string[]>, { isErs, emailAddresses = [] }: Sending): Promise<void> {
    const fields = prepareSubmissionData(context.currentState<SpecialistState>(), emailAddresses);
    context.dispatchMe(emailAddresses);
    if (!fields) return;
    const error = (!fields.emptyCheckResult && EMPTY_VALUE_ERROR) || (!fields.outcomeCheckResult && OUTCOME_ERROR);
    if (error) {
      await context.dispatch(UIActions.Actions.ShowAlert(error));
      return;
    }
    await submitText(context, {
      address: "/consultation/summary",
      fields,
      isErs,
      submitted: LiveCallActions.Actions.SubmittedSummary(fields.id),
      leave: () => goOn(context),
    });
  },

  SubmittedSummary: SimpleAction<Id>(),

  /**
   * The callback hears whether the report could be taken back, and goes on from there, unless another case has taken the
   * screen meanwhile.
   */
  async CancelSubmittedSummary(
    context: HandlerContext,
    { id, callback }: { id: Id; callback?: (isCancelled: boolean) => void },
  ): Promise<void> {
    const isScreenKept = watchScreen(context);
    // Under the overlay from the start: a second press would be told that it comes too late.
    await whileBusy(context, () => closeNotice(`undo${id}`));
    context.dispatchMe();
    const refusal = await whileBusy(context, () => takeBack(context, id));
    // Over another patient's call nobody would know which report is meant.
    const name = isLive(context) && !isOpen(context, id) ? `Case ${id}` : undefined;
    if (!refusal) {
      const text = "The queued submission of this report is cancelled. You may edit this report and submit it again.";
      await notify("success", text, { corner: "topRight", seconds: NOTICE_SECONDS, description: name });
    }
    // The report's own screen closes by itself. During a call the case waits in the worklist.
    const isFree = !isLive(context) && (isScreenKept() || isOpen(context, id));
    if (callback && isFree) {
      callback(!refusal);
    } else if (refusal) {
      await context.dispatch(UIActions.Actions.ShowAlert({ title: name, message: centred(refusal) }));
    } else if (isFree) {
      followLink(path`/cases/${id}`);
    }
  },
};

/** Gives back why the report could not be taken back, and nothing once it was. */
async function takeBack(context: Context, id: Id): Promise<string | undefined> {
  const undo = async () => mustBeConfirmed(await http.post(path`/consultation/undoSummary/${id}`));
  try {
    await pastFailure(undo, (error) => findTakenBack(context, id, error));
    return undefined;
  } catch (error) {
    reportFailure(error);
    if (error instanceof Finding) return error.message;
    return isToldByThePage(error) ? NOT_COMPLETED : DELIVERED;
  }
}

/** Only a report that has been delivered can't be taken back any more: no answer doesn't say that. */
async function findTakenBack(context: Context, id: Id, error: unknown): Promise<unknown> {
  const { call } = await http.get<{ call: CaseRecord }>("/consultation/call", { id }, { tellsRefusal: true });
  if (call.summaryQueued && isLost(error)) throw new Finding(NOT_COMPLETED);
  const isOwn = isSameId(call.specialistId, context.currentState().get("user").get("id"));
  return isOwn && !call.summaryQueued && !isReported(call) ? call : undefined;
}

/** Back to the dashboard; on the phone that leads through the cases, to the next one. */
async function goOn(context: HandlerContext<string[]>): Promise<void> {
  if (!context.currentState<SpecialistState>().get("livecall").get("cardMode")) return goHome();
  const { FetchIncompleteCases } = SpecialistDashboardActions.Actions;
  await context.dispatch(FetchIncompleteCases((next) => next || goHome()));
}
