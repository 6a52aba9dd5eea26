/*
 * Asks the server whether the given addresses may be written to, and goes on only if it agrees. An
 * answer has three ways out: the callback, a notice for a refusal whose reason is known here, or
 * an error thrown inside `attempt`, after which nothing more happens.
 */
import { attempt } from "../../common/actions/attempt";
import { UIActions } from "../../common/actions/UIActions";
import type { ConfirmationOptions } from "../../common/records/dialogs";
import type { Id } from "../../common/records/people/UserRecord";
import { http } from "../../common/utils/server/http";
import { Refusal } from "../../common/utils/server/mustSucceed";
import { SECURE_EMAIL_ADDRESS } from "../../common/utils/server/settings";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { html } from "../../common/utils/texts/markup";

export type AddressCheck = {
  practiceId: Id;
  selectedPracticeId?: Id | null;
  emails: string[];
  /**
   * Taken out before the request is made; all other fields are sent to the server as they are.
   */
  callback: () => void;
};

const INVALID: ConfirmationOptions = {
  title: "Invalid email(s)",
  modalBsSize: "lg",
  message: html`<div class="text-left">One or more of the address you’ve entered are not from a secure NHS domain. Please refer to <a href="${SECURE_EMAIL_ADDRESS}" target="_blank" rel="noopener">${SECURE_EMAIL_ADDRESS}</a> for the complete list. Please go back and enter a valid email address. </div>`,
};

/** Calls back only when every address may get patient data. `noMailbox` is said when the practice itself has none. */
export async function verifySecureEmails(
  context: Pick<HandlerContext, "dispatch">,
  { callback, ...fields }: AddressCheck,
  noMailbox: string,
): Promise<void> {
  // Keyed by the exact message of the server. A refusal with another message, or none, finds no
  // entry and is thrown as a `Refusal`.
  const reasons: Record<string, ConfirmationOptions> = {
    "missing practice email": { message: noMailbox },
    "invalid email": INVALID,
  };
  const checked = await attempt(context, async () => {
    const answer = await http.query<{ success: boolean; message?: string }>("/consultation/verifySecureEmails", fields);
    const refusal = answer.success ? undefined : reasons[answer.message ?? ""];
    if (!answer.success && !refusal) throw new Refusal(answer);
    // Wrapped in an object, so that agreement, `{ refusal: undefined }`, can be told from an
    // attempt that failed and gave nothing.
    return { refusal };
  });
  if (!checked) return;
  const { refusal } = checked;
  if (!refusal) callback();
  else {
    // There is nothing to choose, so the confirmation is shown with its OK button alone.
    const notice = { ...refusal, hideCancel: true, okLabel: "OK", okStyle: "danger" } as const;
    await context.dispatch(UIActions.Actions.ShowConfirmation(notice));
  }
}
