import { buildActions } from "../../utils/store/buildActions";
import { designHandlers } from "./design";
import { fileHandlers } from "./files";
import { formHandlers } from "./forms";
import { savingHandlers } from "./saving";
import { useHandlers } from "./uses";

export type { UploadedFile } from "./files";
export type { FormUserIds } from "./uses";

/** The forms that services and practices ask for information with, and their designer. */
export const ReferralFormActions = buildActions(
  { ...formHandlers, ...designHandlers, ...savingHandlers, ...useHandlers, ...fileHandlers },
  "ReferralForm",
);
