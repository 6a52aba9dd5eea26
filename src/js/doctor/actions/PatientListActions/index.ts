import { buildActions } from "../../../common/utils/store/buildActions";
import { listHandlers } from "./list";
import { recordHandlers } from "./record";
import { searchHandlers } from "./search";

/** The patients of the referrer's practice. */
export const PatientListActions = buildActions({
  ...listHandlers,
  ...recordHandlers,
  ...searchHandlers,
});
