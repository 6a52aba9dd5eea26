/*
 * Tells the user, in one fixed wording, that changes were saved.
 */
import { notify } from "../../../common/actions/notify";

export const tellSaved = (): Promise<void> => notify("success", "Your changes have been saved.");
