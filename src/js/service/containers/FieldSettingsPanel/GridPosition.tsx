/*
 * Shows four stepped number boxes for a field's column, row and spans, and reports each change
 * under the property name of the layout in use. `PLACEMENT_KEYS` supplies those names, so the same
 * boxes serve both layouts. The limits come from the grid's size and, for the spans, from the
 * position as well. `SteppedNumber` keeps each value between 1 and its limit.
 */
import { memo, type ReactElement } from "react";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import type { ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { type FormLayout, PLACEMENT_KEYS } from "../../../common/utils/cases/referralForm";
import classes from "./FieldSettingsPanel.module.css";
import { SteppedNumber } from "./SteppedNumber";

/**
 * Unset for a field that hasn't been placed; the column and row boxes then stay empty until they
 * get the focus.
 */
type Place = number | null | undefined;

type GridPositionProps = {
  layout: FormLayout;
  /**
   * Also limits the width: in 4 columns, a field in column 3 can span 4 - 3 + 1 = 2. Rows and
   * height work the same way.
   */
  columns: number;
  rows: number;
  col: Place;
  row: Place;
  colSpan: Place;
  rowSpan: Place;
  /**
   * Gets one property at a time, so moving a field leaves its stored spans as they are.
   */
  onChange: (changes: Partial<ReferralFormField>) => void;
};

/** Where a field lies in one of the two layouts. Memoised: typing elsewhere in the panel leaves it alone. */
export const GridPosition = memo(function GridPosition(props: GridPositionProps): ReactElement {
  const { layout, columns, rows, col, row, colSpan, rowSpan, onChange } = props;
  const keys = PLACEMENT_KEYS[layout];
  return (
    <FieldGroup label="Grid position" className={classes.position}>
      <SteppedNumber
        label="Column"
        startsEmpty
        value={col}
        highest={columns}
        less={{ name: "Previous column", icon: "chevron-left" }}
        more={{ name: "Next column", icon: "chevron-right" }}
        onChange={(value) => onChange({ [keys.col]: value })}
      />
      <SteppedNumber
        label="Row"
        startsEmpty
        value={row}
        highest={rows}
        less={{ name: "Previous row", icon: "chevron-up" }}
        more={{ name: "Next row", icon: "chevron-down" }}
        onChange={(value) => onChange({ [keys.row]: value })}
      />
      <SteppedNumber
        label="Horizontal spans"
        value={colSpan}
        highest={columns - (col ?? 0) + 1}
        less={{ name: "One column less", icon: "minus" }}
        more={{ name: "One column more", icon: "plus" }}
        onChange={(value) => onChange({ [keys.colSpan]: value })}
      />
      <SteppedNumber
        label="Vertical spans"
        value={rowSpan}
        highest={rows - (row ?? 0) + 1}
        less={{ name: "One row less", icon: "minus" }}
        more={{ name: "One row more", icon: "plus" }}
        onChange={(value) => onChange({ [keys.rowSpan]: value })}
      />
    </FieldGroup>
  );
});
