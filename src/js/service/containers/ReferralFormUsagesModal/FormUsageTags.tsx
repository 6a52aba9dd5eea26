/*
 * Shows one tag for each purpose for which the given user, be it a service, one of its parts or a
 * practice, uses the form.
 */
import { Tag } from "antd";
import type { ReactElement } from "react";
import type { FormType, ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { Persistent } from "../../../common/utils/store/persistent";
import { type FormUser, usesFormAs } from "../../utils/formUsages";
import classes from "./FormUsageBlock.module.css";
import { FORM_PURPOSES } from "./formPurposes";

/** For what somebody uses the form. */
export function FormUsageTags({ item, form }: { item: FormUser; form: Persistent<ReferralForm> }): ReactElement {
  // Filtering the keys of `FORM_PURPOSES` keeps the tags in the same order as the menu, whoever
  // the user is.
  const purposes = (Object.keys(FORM_PURPOSES) as FormType[]).filter((purpose) => usesFormAs(item, form, purpose));
  return (
    <span className={classes.tags}>
      {purposes.map((purpose) => (
        <Tag key={purpose}>{FORM_PURPOSES[purpose].tag}</Tag>
      ))}
    </span>
  );
}
