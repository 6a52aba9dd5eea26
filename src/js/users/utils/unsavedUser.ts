import type { WorkName } from "../../common/utils/typing/unsavedWork";

/** All that is typed or chosen about the user in the editor. Other tabs of the page keep theirs. */
export const UNSAVED_USER: WorkName = "user 0";
