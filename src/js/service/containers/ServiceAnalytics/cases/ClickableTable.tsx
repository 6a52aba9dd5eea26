/*
 * Draws rows under the columns a user has chosen and opens the call history from a row of type
 * CALL. The choice of columns and the opened row are state of this component, so they last as long
 * as it stays mounted. ColumnChooser changes the first, a click or Enter on a row sets the second,
 * and hiding the dialog clears it.
 */
import { type KeyboardEvent, type ReactElement, type SyntheticEvent, useState } from "react";
import { ResponsiveTable } from "../../../../common/components/lists/ResponsiveTable";
import { firstClick } from "../../../../common/utils/screen/firstClick";
import { CallHistoryModal } from "./CallHistoryModal";
import classes from "./ClickableTable.module.css";
import { ColumnChooser } from "./ColumnChooser";
import type { CaseColumn, Row } from "./caseColumns";
import type { CasesOwner } from "./casesOwner";

type ClickableTableProps = { columns: CaseColumn[]; rows: Iterable<Row>; owner: CasesOwner };

/** A wide table, of which everybody chooses the columns. A call's row leads to its history. */
export function ClickableTable({ columns, rows, owner }: ClickableTableProps): ReactElement {
  // Read from the columns at the first render only. Later changes of isHidden or of a title do not
  // alter the choice, so another set of columns needs a newly mounted table.
  const [chosen, setChosen] = useState(() => columns.filter(({ isHidden }) => !isHidden).map(({ title }) => title));
  // Holds the row itself, so an open history stays as it was when the rows are fetched again.
  const [opened, setOpened] = useState<Row>();
  // Filtering the columns keeps their defined order, in whatever order they were ticked.
  const shown = columns.filter(({ title }) => chosen.includes(title));

  const openWithEnter = (event: KeyboardEvent, row: Row): void => {
    // Enter on a button inside the row bubbles up here as well; then the target is the button, and
    // the row must not open.
    if (event.key === "Enter" && event.target === event.currentTarget) setOpened(row);
  };
  return (
    <>
      <ColumnChooser titles={columns.map(({ title }) => title)} chosen={chosen} onChoose={setChosen} />
      <ResponsiveTable className={classes.table}>
        <thead>
          <tr>
            {shown.map(({ title }) => (
              <th key={title}>{title}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {Array.from(rows, (row) => (
            <tr
              key={row.get("id")}
              {...(row.get("type") === "CALL" && {
                className: classes.clickable,
                tabIndex: 0,
                // The second press of a double click may have been meant for the menu that lay above the row.
                onClick: firstClick(() => setOpened(row)),
                onKeyDown: (event) => openWithEnter(event, row),
              })}
            >
              {shown.map(({ title, cell, isControl }) => (
                <td key={title} {...(isControl && { onClick: keepFromRow })}>
                  {cell(row)}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </ResponsiveTable>
      {opened && <CallHistoryModal call={opened} owner={owner} onHide={() => setOpened(undefined)} />}
    </>
  );
}

/**
 * React passes events up the component tree, so this also holds back clicks in a panel that a cell
 * renders through a portal.
 */
const keepFromRow = (event: SyntheticEvent): void => event.stopPropagation();
