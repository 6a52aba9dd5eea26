import type { ReactElement } from "react";
import type { ReferralForm } from "../../../common/records/ReferralForm";
import type { Dispatch } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";
import type { FormEntity } from "../../utils/formUsages";

type FormUsageBlockProps = FormEntity & { form: Persistent<ReferralForm>; dispatch: Dispatch };

/** The place for who uses the open form, and for what it can be used. */
export function FormUsageBlock(_props: FormUsageBlockProps): ReactElement | null {
  return null;
}
