import { Checkbox } from "antd";
import type { ReactElement } from "react";
import type { Id } from "../../../common/records/UserRecord";
import classes from "./checkboxes.module.css";
import { type Selection, toggled } from "./selection";

export type CheckboxItem = { label: string; value: Id };

type CheckboxListProps = Selection & { items?: Iterable<CheckboxItem> };

export function CheckboxList({ items = [], selectItems, onUpdateTypeFilter }: CheckboxListProps): ReactElement {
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
