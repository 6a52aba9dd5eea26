import { attempt, quietly, reportFailure } from "../../../common/actions/attempt";
import { fetchReport } from "../../../common/actions/fetchReport";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { claimReport } from "../../../common/actions/placeOnScreen";
import { StatsActions } from "../../../common/actions/StatsActions";
import { UIActions } from "../../../common/actions/UIActions";
import { fetchCase } from "../../../common/actions/whereabouts";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { hasNewReport, isSameId } from "../../../common/reducers/caseRows";
import { pageHas } from "../../../common/utils/pages/abilities";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import { typedReplies } from "../../utils/typedReplies";
import { type AddressCheck, verifySecureEmails } from "../verifySecureEmails";
import { MessageListActions } from ".";
import { findNewReport, sendMark, showNewReport, shownOf, tellNewReport, tellReader } from "./newReports";

type ReportMail = { id: Id; emailAddress: string };

/** The report of a case, over whatever else is shown. */
export const reportHandlers = {
  async FetchAndReadReport(context: HandlerContext, id: Id): Promise<void> {
    const { ReadReport } = MessageListActions.Actions;
    const isLatest = claimReport();
    context.dispatchMe();
    const answer = await quietly(context, () => http.get<{ call: CaseRecord }>("/consultation/call", { id }));
    if (answer && isLatest()) await context.dispatch(ReadReport(persist<CaseRecord>(answer.call)));
  },

  async OpenReport(context: HandlerContext<{ id: Id }>, id: Id): Promise<void> {
    context.dispatchMe({ id });
    const report = await fetchReport(context, id, path`/consultation/case/${id}`);
    if (report) await context.dispatch(MessageListActions.Actions.ReadReport(report));
  },

  ReadReport({ dispatchMe }: HandlerContext<Persistent<CaseRecord>>, report: Persistent<CaseRecord>): void {
    claimReport();
    dispatchMe(report);
  },

  /**
   * For the report's dialog, once the report is drawn. What only a colleague has seen stays unread, but they get the
   * latest one, too.
   */
  async MarkReportAsRead(context: HandlerContext<Id>, report: Persistent<CaseRecord>): Promise<void> {
    const { currentState, dispatch, dispatchMe } = context;
    const { ShowAlert } = UIActions.Actions;
    const userId = currentState().getIn(["user", "id"]);
    const requesters = [report.getIn(["doctor", "id"]), report.getIn(["doctorAssistant", "id"])];
    if (!userId) return;

    const id = report.get("id");
    const isReferrer = isSameId(report.getIn(["doctor", "id"]), userId);
    // An assistant's mark is shown nowhere, and made again with a reply.
    const look = ifLost(async () => !isReferrer || Boolean((await fetchCase(id))?.summary?.readByRequester));
    const showLatest = async (): Promise<boolean> => {
      const latest = report.get("summary") && (await findNewReport(report));
      // On a slow line it may have been opened meanwhile.
      const isUnseen = latest && shownOf(context, id).some((shown) => shown && hasNewReport(persist(latest), shown));
      if (isUnseen && typedReplies()[id]?.trim()) await tellNewReport(context, latest);
      else if (isUnseen) showNewReport(context, latest);
      return Boolean(latest);
    };
    // It may come from a list that is older than the case's latest report, which nobody has seen then.
    if (await showLatest().catch(reportFailure)) return;
    // What an administrator opens in their name is still for them to read.
    const isActedFor = currentState().getIn(["user", "switchFromUser"]);
    if (isActedFor || !requesters.some((requester) => isSameId(requester, userId))) return;
    try {
      if (report.get("summary")) await pastFailure(() => sendMark(report), look);
      // What their assistant has seen is still for the referrer to read.
      if (isReferrer) dispatchMe(id);
    } catch (error) {
      reportFailure(error);
      if (await showLatest().catch(reportFailure)) return;
      await dispatch(ShowAlert(`Failed to change case ${id} status to read. Please try again.`));
      return;
    }
    if (pageHas("ownCases")) await dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
  },

  /** After any news of the user's cases. */
  async LookForNewReport(context: HandlerContext): Promise<void> {
    await tellReader(context).catch(reportFailure);
  },

  HideReport: SimpleAction(),

  async EmailReport(
    context: HandlerContext<ReportMail>,
    { id, emailAddress, callback, fromDelete }: ReportMail & { callback?: () => void; fromDelete?: boolean },
  ): Promise<void> {
    context.dispatchMe({ id, emailAddress });
    const answer = await attempt(
      context,
      () => http.post("/consultation/emailReport", { id, emailAddress, fromDelete }),
      "There was an e-mail sending the report via e-mail. Please contact your system administrator.",
    );
    if (answer !== undefined) callback?.();
  },

  /** For a sent case that goes on by e-mail. */
  async VerifyExternalSecureEmails(context: HandlerContext, check: AddressCheck): Promise<void> {
    await verifySecureEmails(
      context,
      check,
      "Email can't be sent without report destination email. Please contact your system administrator to complete the setup.",
    );
  },
};
