import type { ClipboardEvent, ReactElement } from "react";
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
            onPaste={pasteRows}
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

/** Spreadsheets break the line behind the last row, too: at the end of a line that would be one more option. */
function pasteRows(event: ClipboardEvent<HTMLTextAreaElement>): void {
  const { value, selectionEnd } = event.currentTarget;
  const copied = event.clipboardData.getData("text/plain");
  const rows = copied.replace(/[\r\n]+$/, "");
  if (rows === copied || /^[^\n]/.test(value.slice(selectionEnd))) return;
  event.preventDefault();
  // Nothing else leaves it to the browser's "Undo".
  document.execCommand("insertText", false, rows);
}
