/*
 * Shows one track as a unit menu, a number and a delete button, and reports edits as track text
 * again. The text is read anew at each render and nothing is kept here. Text without a known unit,
 * such as "auto", shows as 0 fractions but is not rewritten until somebody edits it.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { firstClick } from "../../../common/utils/screen/firstClick";
import { NumberBox } from "../../components/NumberBox";
import classes from "./FormSettingsPanel.module.css";
import { GRID_UNIT_LABELS, type GridUnit, readTrack, writeTrack } from "./tracks";

type GridDefinitionInputProps = {
  /** What the track is called: "Row 2". */
  name: string;
  /** Counted from 1. */
  index: number;
  numberOfItems: number;
  value: string;
  onChange: (track: string) => void;
  onDelete: () => void;
  insertButton?: ReactNode;
};

/**
 * Object.entries types its keys as plain strings, hence the cast.
 */
const UNITS = Object.entries(GRID_UNIT_LABELS).map(([value, label]) => ({ value: value as GridUnit, label }));

/** One column or row of a form. */
export function GridDefinitionInput(props: GridDefinitionInputProps): ReactElement {
  const { name, index, numberOfItems, value, onChange, onDelete, insertButton } = props;
  // "1.5fr" gives 1.5 and "fr". Choosing pixels then writes "1.5px", whereas typing a size goes
  // through writeTrack, which rounds it and keeps it from going below 0.
  const { size, unit } = readTrack(value);
  return (
    <li className={classes.track}>
      <span className={classes.number} aria-hidden="true">
        {index}
      </span>
      <PlainSelect
        aria-label={`Unit of ${name}`}
        options={UNITS}
        value={unit}
        // Its number stays as it was written.
        onChange={(chosen) => onChange(`${size}${chosen}`)}
      />
      <NumberBox
        aria-label={`Size of ${name}`}
        min={0}
        value={size}
        onChange={(typed) => onChange(writeTrack(Number(typed), unit))}
      />
      <Button
        type="text"
        size="small"
        title={`Delete ${name}`}
        aria-label={`Delete ${name}`}
        icon={<i className="fa fa-trash-o" aria-hidden="true" />}
        disabled={numberOfItems === 1}
        onClick={firstClick(onDelete)}
      />
      {insertButton}
    </li>
  );
}
