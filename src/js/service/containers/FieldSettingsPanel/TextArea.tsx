import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import classes from "./FieldSettingsPanel.module.css";

type TextAreaProps = {
  label: string;
  note?: string;
  value: string | null | undefined;
  onChange: (text: string) => void;
  onLeave?: () => void;
};

/** For a text of several lines. */
export function TextArea({ label, note, value, onChange, onLeave }: TextAreaProps): ReactElement {
  return (
    <LabelledField label={label}>
      {(id) => (
        <>
          <textarea
            id={id}
            rows={5}
            className={classes.text}
            aria-describedby={note && `${id}-note`}
            value={value ?? ""}
            onChange={({ target }) => onChange(target.value)}
            // Whoever looks something up in another window writes on here.
            onBlur={({ target }) => target !== document.activeElement && onLeave?.()}
          />
          {note && (
            <p id={`${id}-note`} className={classes.note}>
              {note}
            </p>
          )}
        </>
      )}
    </LabelledField>
  );
}
