import type { ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import { type Arrangement, arrangeFields } from "./arrangeFields";
import { FormGrid, type FormGridProps } from "./FormGrid";
import classes from "./ReferralFormGrid.module.css";

type ReferralFormGridProps = FormGridProps & {
  /** Show one field at a time, without its label: the one at `itemIndex`. */
  singleStepMode?: boolean;
  itemIndex?: number;
  /** The grid may be wider than its place, and scroll. */
  editing?: boolean;
};

/**
 * A referral form: to be filled in, read or designed. Texts belong to the person who types them, so a form that goes on
 * to another case needs another `key`.
 */
export function ReferralFormGrid(grid: ReferralFormGridProps): ReactElement {
  const { singleStepMode = false, itemIndex, editing, className, ...form } = grid;
  const arrangement = arrangeFields(grid.form, { ...form, dependent: Boolean(grid.responsive) && !singleStepMode });
  const alone = singleStepMode && itemIndex !== undefined;
  return (
    <div className={classNames(classes.form, editing && classes.scrolling)}>
      <FormGrid
        {...form}
        className={className}
        arrangement={alone ? only(arrangement, itemIndex) : arrangement}
        alone={alone}
        hideLabel={singleStepMode}
        annotated
      />
    </div>
  );
}

function only(arrangement: Arrangement, index: number): Arrangement {
  const field = [...arrangement.placed, ...arrangement.unplaced][Number(index)];
  return { ...arrangement, placed: [], unplaced: field ? [field] : [], freeRow: { desktop: 1, mobile: 1 } };
}
