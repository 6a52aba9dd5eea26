import type { LoadNews } from "../reducers/loads";
import { buildActions, SimpleAction } from "../utils/store/buildActions";

export const LoadActions = buildActions({
  /** Loaders tell with it how far they are. */
  NoteLoad: SimpleAction<LoadNews>(),
  /** For whoever takes the rows away, as another patient's. */
  ForgetLoad: SimpleAction<string>(),
});
