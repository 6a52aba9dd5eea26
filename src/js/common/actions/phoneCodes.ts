/*
 * Asks the server to send a code to a phone number and words the notice of how it will arrive. A
 * request passes on the challenge from the answer as the payload of the calling action, while a
 * refused number shows an alert and passes on undefined.
 */
import { failureOf, http } from "../utils/server/http";
import type { HandlerContext } from "../utils/store/buildActions";
import { centred } from "../utils/texts/markup";
import { PIN_JUST_SENT } from "../utils/texts/phoneNumbers";
import { attempt, faultOf } from "./attempt";
import { notify } from "./notify";
import { UIActions } from "./UIActions";

const INVALID_NUMBER = centred("The mobile phone number is invalid!");
export const WRONG_CODE = centred("The verification code is incorrect or expired. Please try again.");

/**
 * Inner blanks go too: "07 12 3" becomes "07123".
 */
export const withoutBlanks = (text: string): string => text.replace(/\s/g, "");

type Context = HandlerContext<string | undefined>;

type CodeRequest = {
  address: string;
  fields: { phoneNumber: string; patientRecordId?: string | number };
  /** What the dialog shows of the number; nothing once it is closed. */
  numberShown: () => string | undefined;
};

export function refuseNumber({ dispatch, dispatchMe }: Context): void {
  dispatch(UIActions.Actions.ShowAlert(INVALID_NUMBER));
  dispatchMe(undefined);
}

/** True when a code is on its way to the number that the dialog still shows. */
export async function requestCode(context: Context, { address, fields, numberShown }: CodeRequest): Promise<boolean> {
  // Kept from before the wait, since the dialog may change or close meanwhile.
  const askedFor = numberShown();
  const phoneNumber = withoutBlanks(fields.phoneNumber);
  // `phoneNumber` comes after the spread so that the stripped number replaces the typed one.
  const answer = await attempt(
    context,
    () => http.get<{ challenge?: string }>(address, { ...fields, phoneNumber }, { repeatable: false }),
    (error) => (failureOf(error).status === 409 ? PIN_JUST_SENT : faultOf(error)),
  );
  // A late answer dispatches nothing, so its challenge can't be stored for a different number.
  if (!answer || numberShown() !== askedFor) return false;
  context.dispatchMe(answer.challenge);
  // Without a challenge, undefined has still been dispatched.
  return Boolean(answer.challenge);
}

/** A landline cannot be sent a text message. */
export async function announceCode(number: string): Promise<void> {
  await notify(
    "info",
    number.startsWith("07")
      ? "A PIN has been sent by text to the above number"
      : "The above number will be called shortly, listen for the PIN",
  );
}
