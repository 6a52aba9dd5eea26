import { notify } from "../../common/actions/notify";

/** For whoever has asked for the save; what is saved on the way to something else goes without a word. */
export const announceSaved = (): Promise<void> => notify("success", "Changes saved");
