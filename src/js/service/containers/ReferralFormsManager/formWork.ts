import type { ReferralForm } from "../../../common/records/ReferralForm";
import type { Persistent } from "../../../common/utils/persistent";
import type { WorkName } from "../../../common/utils/unsavedWork";

/** What the edits of a form are called among all that is unsaved. */
export const formWork = (form: Persistent<ReferralForm>): WorkName => `form ${form.get("id")}`;
