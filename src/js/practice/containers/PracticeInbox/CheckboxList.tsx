/*
 * Draws one checkbox for each item and reports the whole new selection, not just the box that was
 * clicked. It keeps no state: a box changes only when the parent passes new selectItems.
 */
import { Checkbox } from "antd";
import type { ReactElement } from "react";
import type { Id } from "../../../common/records/people/UserRecord";
import { toggled } from "../../../common/utils/store/toggled";
import classes from "./checkboxes.module.css";
import type { Selection } from "./selection";

export type CheckboxItem<Value extends Id = Id> = { label: string; value: Value };

/**
 * Values double as React keys, so they have to be unique within a list.
 */
type CheckboxListProps<Value extends Id> = Selection<Value> & { items?: Iterable<CheckboxItem<Value>> };

export function CheckboxList<Value extends Id>(props: CheckboxListProps<Value>): ReactElement {
  // Missing items count as an empty list, which leaves an empty column.
  const { items = [], selectItems, onUpdateTypeFilter } = props;
  return (
    <div className={classes.column}>
      {Array.from(items, ({ label, value }) => (
        <Checkbox
          key={value}
          checked={selectItems.includes(value)}
          onChange={() => onUpdateTypeFilter(toggled(selectItems, value))}
        >
          {label}
        </Checkbox>
      ))}
    </div>
  );
}
