/*
 * Edits the column or row sizes of one form layout as a numbered list, with one input to a track.
 * It keeps no copy of the sizes: a change builds a new list from defs and hands the whole of it to
 * onChange as one string, and the new sizes come back through the props. Where dispatch is given,
 * inserting and removing also report the row, so that the form's fields can follow.
 */
import { Button } from "antd";
import { type ReactElement, useRef } from "react";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import { NEW_TRACK, type TRACK_KEYS } from "../../../common/utils/cases/referralForm";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import classes from "./FormSettingsPanel.module.css";
import { GridDefinitionInput } from "./GridDefinitionInput";

const { InsertRow, RemoveRow } = ReferralFormActions.Actions;

type Layouts = typeof TRACK_KEYS;
type TrackKey = Layouts[keyof Layouts]["rows" | "columns"];

type GridDefinitionFieldProps = {
  label: "Columns" | "Rows";
  definitionKey: TrackKey;
  defs: string[];
  onChange: (change: Partial<ReferralForm>) => void;
  showInsertButton?: boolean;
  isMobile?: boolean;
  /** For rows, whose fields move with them. */
  dispatch?: Dispatch;
};

/** The columns or rows of one of a form's layouts. */
export function GridDefinitionField(props: GridDefinitionFieldProps): ReactElement {
  const { label, definitionKey, defs, onChange, showInsertButton, isMobile, dispatch } = props;
  const addButton = useRef<HTMLButtonElement>(null);
  const rowName = isMobile ? "rowMobile" : "row";
  // The tracks are joined by spaces under the form's own key: 1fr and 20px are stored as "1fr
  // 20px".
  const write = (tracks: string[]): void => onChange({ [definitionKey]: tracks.join(" ") });

  function remove(index: number): void {
    // The pressed button is about to go, or can't be pressed any more.
    if (index === defs.length || defs.length === 2) addButton.current?.focus();
    // Index counts from 1 and position from 0, so deleting row 2 leaves out position 1.
    write(defs.filter((_, position) => position !== index - 1));
    dispatch?.(RemoveRow({ rowName, insertRow: index }));
  }

  const replace = (index: number, track: string): void => {
    write(defs.map((former, position) => (position === index - 1 ? track : former)));
  };

  function insertAfter(index: number): void {
    // Counted from 1, index is also the array position just after that track: with three tracks,
    // index 1 gives the first, the new one, then the other two.
    write([...defs.slice(0, index), NEW_TRACK, ...defs.slice(index)]);
    // Rows below the new one move down by one, so their fields have to be told. Add More appends
    // after the last row, moves nothing and only writes.
    dispatch?.(InsertRow({ rowName, insertRow: index }));
  }

  return (
    <FieldGroup label={label} className={classes.tracks}>
      <ol>
        {defs.map((track, position) => {
          const index = position + 1;
          // "Rows" at position 0 gives "row 1".
          const name = `${label.slice(0, -1).toLowerCase()} ${index}`;
          return (
            <GridDefinitionInput
              key={index}
              name={name}
              index={index}
              numberOfItems={defs.length}
              value={track}
              onChange={(changed) => replace(index, changed)}
              onDelete={() => remove(index)}
              insertButton={
                showInsertButton && (
                  <Button
                    type="text"
                    size="small"
                    title={`Insert a row after ${name}`}
                    aria-label={`Insert a row after ${name}`}
                    icon={<i className="fa fa-level-down" aria-hidden="true" />}
                    onClick={() => insertAfter(index)}
                  />
                )
              }
            />
          );
        })}
      </ol>
      <Button
        ref={addButton}
        type="link"
        size="small"
        className={classes.add}
        onClick={() => write([...defs, NEW_TRACK])}
      >
        Add More
      </Button>
    </FieldGroup>
  );
}
