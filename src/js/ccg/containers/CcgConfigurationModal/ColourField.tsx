import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextBox } from "../../../common/components/controls/TextBox";
import classes from "./ColourField.module.css";

type ColourFieldProps = {
  label: string;
  /** Six hexadecimal digits. */
  colour: string;
  onChange: (colour: string) => void;
};

const DIGITS = 6;

/** A colour as its digits, with a sample of it. */
export function ColourField({ label, colour, onChange }: ColourFieldProps): ReactElement {
  return (
    <LabelledField label={label} required>
      {(id) => (
        <div className={classes.colour}>
          <span aria-hidden="true">#</span>
          <TextBox
            id={id}
            value={colour}
            // Colours are mostly copied with the sign that stands before the field.
            onChange={({ target }) => onChange(target.value.replace("#", "").slice(0, DIGITS))}
          />
          <span className={classes.sample} style={{ backgroundColor: colour ? `#${colour}` : "white" }} />
        </div>
      )}
    </LabelledField>
  );
}
