/*
 * Checks one field against the desktop and the mobile layout and shows an icon whose tooltip and
 * spoken label carry the same warning; a conflict is told before a missing place.
 */
import type { ReactElement } from "react";
import { isPlaced } from "../../utils/cases/referralForm";
import { classNames } from "../../utils/screen/styled";
import { CustomTooltip } from "../controls/CustomTooltip";
import type { Field } from "./arrangeFields";
import classes from "./ReferralFormGrid.module.css";

type UnconfiguredIconProps = { field: Field; conflict?: boolean };

/** Warns the designer of a form of a field that has no place of its own in each layout. */
export function UnconfiguredIcon({ field, conflict }: UnconfiguredIconProps): ReactElement | null {
  const missing = (["desktop", "mobile"] as const).filter((layout) => !isPlaced(field, layout));
  // A field with a place in both layouts gets no icon unless it is in conflict.
  if (!conflict && missing.length === 0) return null;

  const nowhere = missing.length === 2;
  // The last case has exactly one layout missing, so a field placed only on the desktop gives
  // "Please configure the mobile layout for this field."
  const warning = conflict
    ? "Layout of this field is in conflict with the other field."
    : nowhere
      ? "Please configure both the desktop and mobile layout of this field."
      : `Please configure the ${missing[0]} layout for this field.`;
  return (
    <CustomTooltip title={warning}>
      <i
        className={classNames("fa fa-exclamation-circle", classes.warning, nowhere && classes.severe)}
        role="img"
        aria-label={warning}
      />
    </CustomTooltip>
  );
}
