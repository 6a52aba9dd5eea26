import { memo, type ReactElement } from "react";
import { openLinkOutside } from "../../../utils/pages/openLinkOutside";
import { classNames } from "../../../utils/screen/styled";
import { cleanHtml } from "../../../utils/texts/cleanHtml";
import { Html } from "../Html";
import classes from "./FormField.module.css";
import { useNhsClasses } from "./nhsLook";
import { RequiredFlag } from "./RequiredFlag";

/** What the rich-text editor leaves of an emptied text. */
const EMPTY_RICH_TEXT = "<p><br></p>";

type FormFieldLabelProps = {
  /** HTML. */
  text?: string | null;
  underline?: boolean;
  required?: boolean;
  id?: string;
  /** Not shown, but still what a screen reader calls the field. */
  hidden?: boolean;
};

/** Memoised: cleaning the HTML takes longer than the rest of a field, and the answer changes with every key. */
export const FormFieldLabel = memo(function FormFieldLabel(label: FormFieldLabelProps): ReactElement | null {
  const { text, underline, required, id, hidden } = label;
  const nhs = useNhsClasses();
  if (!text?.trim() || text === EMPTY_RICH_TEXT) return null;
  return (
    <div
      id={id}
      hidden={hidden}
      className={classNames(
        "vornalix-form-field-label",
        classes.label,
        underline && classes.underlined,
        nhs("nhsuk-label"),
      )}
    >
      <div className={classes.prompt} title={required ? "This field is required" : undefined}>
        <Html message={cleanHtml(text)} onClick={openLinkOutside} />
        {required && <RequiredFlag />}
      </div>
    </div>
  );
});
