import { buildActions } from "../../utils/store/buildActions";
import { handOffHandlers } from "./handOffs";
import { libraryHandlers } from "./library";
import { selectionHandlers } from "./selection";
import { singleFileHandlers } from "./singleFile";

/** The library "My Files", and what can be done with a patient's files wherever they are shown. */
export const ImageActions = buildActions({
  ...libraryHandlers,
  ...selectionHandlers,
  ...singleFileHandlers,
  ...handOffHandlers,
});
