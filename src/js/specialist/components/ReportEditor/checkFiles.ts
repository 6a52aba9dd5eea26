/*
 * Raises the alert about unopened files; it examines no files itself, so the caller decides when
 * it applies.
 */
import { UIActions } from "../../../common/actions/UIActions";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { centred } from "../../../common/utils/texts/markup";

/** Nobody answers without having seen what the referrer sent. */
export function refuseUnopenedFiles(dispatch: Dispatch, openAttachmentsOnDesktop = false): void {
  // The leading space belongs to the insert, so the sentence closes properly without it.
  const where = openAttachmentsOnDesktop ? " on a desktop computer" : "";
  const message = `To send the report, you must first open all the files shared with you${where}.`;
  dispatch(UIActions.Actions.ShowAlert(centred(message)));
}
