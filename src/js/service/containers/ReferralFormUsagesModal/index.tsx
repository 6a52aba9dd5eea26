import type { ReactElement } from "react";
import type { FormUsages, ReferralForm } from "../../../common/records/ReferralForm";
import type { Dispatch } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";
import type { FormEntity } from "../../utils/formUsages";

type ReferralFormUsagesModalProps = FormEntity & {
  usages: Persistent<FormUsages>;
  form: Persistent<ReferralForm>;
  busy: boolean;
  dispatch: Dispatch;
};

/** The place for the dialog that changes who uses the open form for one purpose. */
export function ReferralFormUsagesModal(_props: ReferralFormUsagesModalProps): ReactElement | null {
  return null;
}
