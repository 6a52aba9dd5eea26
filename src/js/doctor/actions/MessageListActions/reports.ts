import { attempt, reportFailure } from "../../../common/actions/attempt";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import { StatsActions } from "../../../common/actions/StatsActions";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { AlertOptions, ConfirmationOptions } from "../../../common/records/dialogs";
import type { Id } from "../../../common/records/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { failureOf, http } from "../../../common/utils/http";
import { html } from "../../../common/utils/markup";
import { mustSucceed } from "../../../common/utils/mustSucceed";
import { path } from "../../../common/utils/path";
import { type Persistent, persist } from "../../../common/utils/persistent";
import { SECURE_EMAIL_ADDRESS } from "../../../common/utils/settings";
import { MessageListActions } from ".";

type CaseAnswer = { call: CaseRecord };

type ReportMail = { id: Id; emailAddress: string };

type AddressCheck = { practiceId: Id; selectedPracticeId?: Id | null; emails: string[]; callback: () => void };

type AddressAnswer = { success: boolean; message?: string };

/** By the reason that the server gives. */
const REFUSED_ADDRESSES: Record<string, ConfirmationOptions> = {
  "missing practice email": {
    message:
      "Email can't be sent without report destination email. Please contact your system administrator to complete the setup.",
  },
  "invalid email": {
    title: "Invalid email(s)",
    modalBsSize: "lg",
    message: html`<div class="text-left">One or more of the address you’ve entered are not from a secure NHS domain. Please refer to <a href="${SECURE_EMAIL_ADDRESS}" target="_blank" rel="noopener">${SECURE_EMAIL_ADDRESS}</a> for the complete list. Please go back and enter a valid email address. </div>`,
  },
};

const claimReport = placeOnScreen();

/** The report of a case, over whatever else is shown. */
export const reportHandlers = {
  async FetchAndReadReport(context: HandlerContext, id: Id): Promise<void> {
    const { ReadReport } = MessageListActions.Actions;
    const isLatest = claimReport();
    context.dispatchMe();
    const answer = await attempt(context, () => http.get<CaseAnswer>("/consultation/call", { id }));
    if (answer && isLatest()) await context.dispatch(ReadReport(persist<CaseRecord>(answer.call)));
  },

  async OpenReport(context: HandlerContext<{ id: Id }>, id: Id): Promise<void> {
    const { ReadReport } = MessageListActions.Actions;
    const isLatest = claimReport();
    context.dispatchMe({ id });
    const answer = await attempt(
      context,
      () => http.get<CaseAnswer>(path`/consultation/case/${id}`),
      (error) => (isLatest() ? notOpened(id, error) : undefined),
    );
    if (answer && isLatest()) await context.dispatch(ReadReport(persist<CaseRecord>(answer.call)));
  },

  /** The report opens at once; the server hears of it when the case is the reader's own. */
  async ReadReport(
    { currentState, dispatch, dispatchMe }: HandlerContext<Persistent<CaseRecord>>,
    report: Persistent<CaseRecord>,
  ): Promise<void> {
    const { ShowAlert } = UIActions.Actions;
    claimReport();
    dispatchMe(report);
    const userId = currentState().getIn(["user", "id"]);
    const requesters = [report.getIn(["doctor", "id"]), report.getIn(["doctorAssistant", "id"])];
    if (!userId || !requesters.some((id) => isSameId(id, userId))) return;

    const id = report.get("id");
    try {
      if (report.get("summary")) mustSucceed(await http.post("/consultation/markAsRead", { id }));
    } catch (error) {
      reportFailure(error);
      await dispatch(ShowAlert(`Failed to change case ${id} status to read. Please try again.`));
      return;
    }
    if (currentState().getIn(["ui", "appId"]) === "doctor") {
      await dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
    }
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

  /** Calls back only when every address may get patient data. */
  async VerifyExternalSecureEmails(
    context: HandlerContext,
    { practiceId, selectedPracticeId, emails, callback }: AddressCheck,
  ): Promise<void> {
    const { ShowConfirmation } = UIActions.Actions;
    const checked = await attempt(context, async () => {
      const fields = { practiceId, selectedPracticeId, emails };
      const { success, message = "" } = await http.post<AddressAnswer>("/consultation/verifySecureEmails", fields);
      return { areSecure: success, refusal: REFUSED_ADDRESSES[message] };
    });
    if (checked?.areSecure) callback();
    else if (checked?.refusal) {
      await context.dispatch(
        ShowConfirmation({ ...checked.refusal, hideCancel: true, okLabel: "OK", okStyle: "danger" }),
      );
    }
  },
};

function notOpened(id: Id, error: unknown): AlertOptions {
  const reason =
    failureOf(error).status === 404
      ? `Unable to find case ${id}.`
      : "You do not have the permission to open this report.";
  return { title: "Open report", message: html`<div class="text-center">${reason}</div>` };
}
