/*
 * Lets the user prove, save and remove phone numbers. What is being typed lives in the user state
 * under the dialog's name, and both dialogs share the helpers at the end, which differ only by
 * that name and the address. Asking for a code takes the number as an argument, while saving reads
 * number, code and verification from the open dialog. After a successful change the user is
 * fetched again, so the number shown comes from the server.
 */
import type { NumberEntry } from "../../reducers/numberEntry";
import { http } from "../../utils/server/http";
import { mustSucceed, Refusal } from "../../utils/server/mustSucceed";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import type { Persistent } from "../../utils/store/persistent";
import { centred } from "../../utils/texts/markup";
import { mobileAndLandlinePhoneValid, mobilePhoneValid } from "../../utils/texts/phoneNumbers";
import { attempt, notCompleted } from "../attempt";
import { confirmed } from "../confirmed";
import { announceCode, refuseNumber, requestCode, WRONG_CODE, withoutBlanks } from "../phoneCodes";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

/** The dialog that a number is typed into, by its name in the state. */
type NumberDialog = "changingMobileNumber" | "addingMobileNumber";

const CHANGED = centred("Your mobile phone number has been successfully updated!");
/**
 * Tested once the blanks are out: "123 456" passes as 123456, while "123 4__" does not.
 */
const WHOLE_CODE = /^\d{6}$/;

/** The user's main mobile number and the further ones, each proven by a code that the server sends to it. */
export const phoneNumberHandlers = {
  /** A forced change cannot be put off: the user has no number yet. */
  ChangingMobileNumber: SimpleAction<boolean>(),
  CancelChangingMobileNumber: SimpleAction(),
  UpdateNewPhoneNumber: SimpleAction<string>(),
  UpdateNewPhoneNumberVerificationCode: SimpleAction<string>(),
  ClearNewPhoneVerification: SimpleAction(),

  AddingMobileNumber: SimpleAction(),
  CancelAddingMobileNumber: SimpleAction(),
  UpdateAddPhoneNumber: SimpleAction<string>(),
  UpdateAddPhoneNumberVerificationCode: SimpleAction<string>(),
  ClearAddPhoneVerification: SimpleAction(),

  // The main number must be a mobile one, so 01 234 567 890 is refused here although the further
  // numbers accept it.
  async RequestNewPhoneNumberVerification(context: HandlerContext<string | undefined>, number: string): Promise<void> {
    if (mobilePhoneValid(number)) await requestOwnCode(context, "changingMobileNumber", number);
    else refuseNumber(context);
  },

  async RequestAddPhoneNumberVerification(context: HandlerContext<string | undefined>, number: string): Promise<void> {
    // The notice follows only when a code was really obtained; a failed request or an answer
    // without a challenge gives none.
    if (!mobileAndLandlinePhoneValid(number)) refuseNumber(context);
    else if (await requestOwnCode(context, "addingMobileNumber", number)) await announceCode(number);
  },

  async ChangePhoneNumber(context: HandlerContext): Promise<void> {
    const { CancelChangingMobileNumber, FetchUser } = UserActions.Actions;
    const { ShowAlert } = UIActions.Actions;
    // On false the dialog stays open with what was typed, and the user is not fetched.
    if (await saveNumber(context, "changingMobileNumber", "/user/updateMobilePhoneNumber")) {
      context.dispatch(ShowAlert(CHANGED));
      context.dispatch(CancelChangingMobileNumber());
      await context.dispatch(FetchUser());
    }
  },

  async AddPhoneNumber(context: HandlerContext): Promise<void> {
    const { CancelAddingMobileNumber, FetchUser } = UserActions.Actions;
    if (await saveNumber(context, "addingMobileNumber", "/user/addMobilePhoneNumber")) {
      context.dispatch(CancelAddingMobileNumber());
      await context.dispatch(FetchUser());
    }
  },

  async RemoveMobileNumber(context: HandlerContext, phoneNumber: string): Promise<void> {
    const { FetchUser } = UserActions.Actions;
    // A no ends here, before anything is sent.
    if (!(await confirmed(context, { message: "Are you sure you want to remove this number?" }))) return;
    await attempt(context, async () => {
      // Checked inside the attempt, so that an error thrown here is handled there and the fetch
      // below is skipped.
      mustSucceed(await http.post("/user/removeMobilePhoneNumber", { phoneNumber }));
      await context.dispatch(FetchUser());
    });
  },
};

function requestOwnCode(
  context: HandlerContext<string | undefined>,
  dialog: NumberDialog,
  phoneNumber: string,
): Promise<boolean> {
  return requestCode(context, {
    address: "/user/requestPhoneVerificationCode",
    fields: { phoneNumber },
    // A function and not a value, because the number is compared when the answer arrives. If it
    // has been edited by then, the code belongs to another number and must not be kept.
    numberShown: () => context.currentState().getIn(["user", dialog, "phoneNumber"]),
  });
}

/** True when the server has taken the number; a refused code can be corrected. */
async function saveNumber(context: HandlerContext, dialog: NumberDialog, address: string): Promise<boolean> {
  const { ShowAlert } = UIActions.Actions;
  const entry: Persistent<NumberEntry> | null | undefined = context.currentState().getIn(["user", dialog]);
  // Without an open dialog there is nothing to save, and nothing is told.
  if (!entry) return false;
  const verificationCode = withoutBlanks(entry.get("verificationCode"));
  // Checked before the request, so an incomplete code never reaches the server.
  if (!WHOLE_CODE.test(verificationCode)) {
    context.dispatch(ShowAlert(WRONG_CODE));
    return false;
  }
  // Number and code are typed with blanks, but the server gets "07 700 900 123" as 07700900123.
  const fields = {
    phoneNumber: withoutBlanks(entry.get("phoneNumber")),
    verificationCode,
    verification: entry.get("verification"),
  };
  const answer = await attempt(
    context,
    () => http.post<{ success: boolean }>(address, fields),
    // A code that was never judged is not a wrong one.
    (error) => (error instanceof Refusal ? WRONG_CODE : notCompleted(error)),
  );
  // A failed attempt leaves no answer, and anything but a plain true counts as not saved, which
  // keeps the dialog open.
  return answer?.success === true;
}
