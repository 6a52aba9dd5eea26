/*
 * Leads the user through sending a report by e-mail, one awaited step after another: ask for the
 * address, check its form, let the caller verify it, have it confirmed, then dispatch the sending.
 * Each step can end the run, so nothing is dispatched before all have passed.
 */
import { confirmed } from "../../actions/confirmed";
import { notify } from "../../actions/notify";
import { prompted } from "../../actions/prompted";
import { UIActions } from "../../actions/UIActions";
import { UserActions } from "../../actions/UserActions";
import type { Id } from "../../records/people/UserRecord";
import type { Dispatch } from "../../utils/store/buildActions";
import { html, type Message } from "../../utils/texts/markup";
import { validEmail } from "../../utils/validate";

type ReportMail = {
  id: Id;
  message?: Message;
  /** Calls back only when the address may get the report. */
  verify?: (emailAddress: string, callback: () => void) => void;
};

const TITLE = "E-mail report";

/** Asks for an address, makes sure that it is meant, and sends the case's report there. */
export async function emailReport(dispatch: Dispatch, { id, message, verify }: ReportMail): Promise<void> {
  const question = message ?? "Please enter an e-mail address to receive the report.";
  const answer = await prompted({ dispatch }, { title: TITLE, message: question, text: true });
  // A missing answer and one of blanks alone both become an empty string, which ends the run
  // without an alert.
  const emailAddress = String(answer ?? "").trim();
  if (!emailAddress) return;
  if (!validEmail(emailAddress)) {
    dispatch(UIActions.Actions.ShowAlert("The e-mail address you have entered is not a valid NHS e-mail address."));
    return;
  }
  // The wait ends only through the callback. If `verify` does not call it, the steps below are not
  // reached and no mail is dispatched.
  if (verify) await new Promise<void>((callback) => verify(emailAddress, callback));
  if (!(await isMeant(dispatch, emailAddress))) return;
  // Travels with the action, so the success message appears when the callback is called and not at
  // dispatch.
  const callback = (): void => void notify("success", `The report has been sent to ${emailAddress}`);
  const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
  dispatch(MessageListActions.Actions.EmailReport({ id, emailAddress, callback }));
}

async function isMeant(dispatch: Dispatch, email: string): Promise<boolean> {
  // Wraps the action's callback in a promise, since the wording of the question depends on its
  // answer.
  const isOwn = await new Promise<boolean>((callback) => {
    dispatch(UserActions.Actions.IsOrganisationEmail({ email, callback }));
  });
  const question = html`Please confirm you want to send this report containing<br>patient identifiable information to <b>${email}</b>?`;
  const warning = html`The mailbox (<b>${email}</b>) belongs to someone<br>outside your organisation. <br><br> ${question}`;
  return Boolean(await confirmed({ dispatch }, { title: TITLE, message: isOwn ? question : warning }));
}
