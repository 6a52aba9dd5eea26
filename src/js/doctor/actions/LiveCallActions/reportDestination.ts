/*
 * Stores where the report is to go, checks typed addresses and sends referral e-mails again.
 * Storing the choice is also a step on the way to the consultation: it first makes sure that the
 * clinician is known, then writes the choice and starts the way of contact picked earlier. The
 * other two each put one request to the server and leave the choice as it is.
 */
import { attempt } from "../../../common/actions/attempt";
import { notify } from "../../../common/actions/notify";
import type { ReportDestination, SummaryDecision } from "../../../common/records/cases/ReportDestination";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { DoctorState } from "../../store";
import { type AddressCheck, verifySecureEmails } from "../verifySecureEmails";
import { LiveCallActions } from ".";
import { askForClinician } from "./askForClinician";

/**
 * Both fields may be null or left out. ReportDestinationChoice drops the record's own two fields
 * and takes these looser ones instead.
 */
type Mailbox = { mailbox?: string | null; decision?: SummaryDecision | null };

/** What the referrer chose in the report-destination form. */
export type ReportDestinationChoice = Mailbox & Omit<ReportDestination, "summaryMailbox" | "summaryDecision">;

/** Where the specialist's report is to go. */
export const reportDestinationHandlers = {
  UpdateSummaryMailbox: SimpleAction<Mailbox & Pick<ReportDestination, "optionalSummaryDecisions">>(),

  /** Then the way of contact starts that was chosen before. */
  async UpdateSummaryMailboxWithSelectOption(
    context: HandlerContext<ReportDestinationChoice>,
    choice: ReportDestinationChoice,
  ): Promise<void> {
    const { SelectConsultationOption } = LiveCallActions.Actions;
    // While the clinician still has to be asked for, nothing is stored and no contact starts; the
    // choice has to be dispatched again afterwards.
    if (askForClinician(context)) return;
    // Read before the choice is stored, so what starts is the option as it stood when the form was
    // sent.
    const option = context.currentState<DoctorState>().getIn(["livecall", "newCall", "preOption"]);
    context.dispatchMe(choice);
    // Comes after the choice is dispatched, so that the way of contact starts with the destination
    // already in the state. Without an earlier option the choice is just stored.
    if (option) await context.dispatch(SelectConsultationOption(option));
  },

  async VerifySecureEmails(context: HandlerContext, check: AddressCheck): Promise<void> {
    context.dispatchMe();
    await verifySecureEmails(
      context,
      check,
      "Email referral can't be created without report destination email. Please contact your system administrator to complete the setup.",
    );
  },

  /** For a case whose e-mails did not reach the service. */
  async ResendExternalCaseEmails(context: HandlerContext, { id }: { id: Id }): Promise<void> {
    context.dispatchMe();
    const answer = await attempt(context, () => http.post("/consultation/resendExternalCaseEmails", { id }));
    // Undefined means that the request failed, and then no success may be announced.
    if (answer === undefined) return;
    const text = "Referral email has been resent. If the email is undelivered, you will receive an email notification.";
    await notify("success", text, { key: "resend-external-case-emails", corner: "topRight" });
  },
};
