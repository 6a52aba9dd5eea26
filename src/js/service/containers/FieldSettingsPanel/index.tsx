import type { ReactElement } from "react";
import type { ReferralForm, ReferralFormField } from "../../../common/records/ReferralForm";
import type { Dispatch } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";
import type { FormLayout } from "../../../common/utils/referralForm";
import type { FormEntity } from "../../utils/formUsages";

export type FieldSettingsPanelProps = FormEntity & {
  field: Persistent<ReferralFormField> | undefined;
  form: Persistent<ReferralForm>;
  formLayout: FormLayout;
  /** The keys of an e-RS referral's data that fields may take their first answers from. */
  templateKeys: Iterable<string>;
  dispatch: Dispatch;
};

/** The place for what is set for the selected field. */
export function FieldSettingsPanel(_props: FieldSettingsPanelProps): ReactElement | null {
  return null;
}
