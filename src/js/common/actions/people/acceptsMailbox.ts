import type { Dispatch } from "../../utils/store/buildActions";
import { centred } from "../../utils/texts/markup";
import { validEmail } from "../../utils/validate";
import { UIActions } from "../UIActions";

/** Whether somebody's account may have this address; the user is told why not. */
export function acceptsMailbox(dispatch: Dispatch, email: string): boolean {
  const isValid = validEmail(email.trim());
  const fault = "The e-mail address you have entered is not a valid NHS mailbox.";
  if (!isValid) dispatch(UIActions.Actions.ShowAlert(centred(fault)));
  return isValid;
}
