/*
 * Offers the titles of all columns as checkboxes in a popover and reports the new choice to its
 * owner, which keeps it.
 */
import type { ReactElement } from "react";
import { PopoverButton } from "../../../../common/components/controls/PopoverButton";
import { CheckboxList } from "../../../../practice/containers/PracticeInbox";
import classes from "./ClickableTable.module.css";

type ColumnChooserProps = { titles: string[]; chosen: string[]; onChoose: (titles: string[]) => void };

export function ColumnChooser({ titles, chosen, onChoose }: ColumnChooserProps): ReactElement {
  // An empty choice is dropped without a call to onChoose. As chosen then stays the same, the last
  // box remains ticked and the table never loses all its columns.
  const keepOne = (ticked: string[]): void => {
    if (ticked.length > 0) onChoose(ticked);
  };
  return (
    <div className={classes.chooser}>
      <PopoverButton
        type="link"
        placement="bottomRight"
        panel={() => (
          <>
            <h4>Select columns to display</h4>
            <CheckboxList
              items={titles.map((title) => ({ label: title, value: title }))}
              selectItems={chosen}
              onUpdateTypeFilter={keepOne}
            />
          </>
        )}
      >
        Table columns
      </PopoverButton>
    </div>
  );
}
