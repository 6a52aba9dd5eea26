import { Map as ImmutableMap, is } from "immutable";
import { type CSSProperties, memo, type ReactElement } from "react";
import type { ReferralFormField } from "../../records/forms/ReferralForm";
import { type AnswerChange, type FormLayout, isPlaced, PLACEMENT_KEYS } from "../../utils/cases/referralForm";
import { classNames, styled } from "../../utils/screen/styled";
import { plain } from "../../utils/store/persistent";
import { FormField, type FormFieldProps } from "../controls/FormField";
import { type Field, narrowLayout } from "./arrangeFields";
import { DesignerLayer } from "./DesignerLayer";
import { FieldPicture } from "./FieldPicture";
import classes from "./ReferralFormGrid.module.css";

const FormFieldContainer = styled("div", classNames("vornalix-form-field", classes.field), {
  borderless: classes.borderless,
  selected: classes.selected,
  conflict: classes.conflict,
});

/** Fields without a place flow in this many columns. */
const UNPLACED_COLUMNS = { desktop: 2, mobile: 1 };

const BORDERLESS = new Set<string>(["StaticText", "FileUpload", "ThankPageText"]);

/** What the form tells each of its fields, beside the field's own record. */
type QuestionProps = Pick<
  FormFieldProps,
  "prefix" | "defaultValue" | "readonly" | "hideLabel" | "dispatch" | "disableSpeechRecognition" | "disableOcr"
>;

type FieldBoxProps = QuestionProps & {
  field: Field;
  layout: FormLayout;
  responsive: boolean;
  /** It stands on the grid, not among the fields without a place. */
  placed: boolean;
  optional: boolean;
  onFieldChange?: (change: AnswerChange) => void;
  /** The form is being designed: the field can be selected, not answered. */
  designing: boolean;
  selected: boolean;
  conflict: boolean;
  showLink: boolean;
  onSelectField?: (field: Field) => void;
};

/** One field in its box. Memoised: an answer draws its own field again and leaves the others alone. */
export const FieldBox = memo(Box, isSame);

/** By value: a place on phones that follows from the one at a desk is found anew with each answer. */
function isSame(one: FieldBoxProps, other: FieldBoxProps): boolean {
  return is(ImmutableMap(one), ImmutableMap(other));
}

function Box({
  field,
  layout,
  responsive,
  placed,
  optional,
  onFieldChange,
  designing,
  selected,
  conflict,
  showLink,
  onSelectField,
  ...question
}: FieldBoxProps): ReactElement {
  const record = plain<ReferralFormField>(field);
  const { id, componentType, valueField, thirdPartyDataKey } = record;
  // A kind that this client does not know yet shows its prompt.
  const Question = FormField[componentType] ?? FormField.StaticText;

  return (
    <FormFieldContainer
      style={placeOf(field, layout, narrowLayout(layout, designing), placed)}
      borderless={BORDERLESS.has(componentType)}
      selected={selected}
      conflict={conflict}
    >
      <div inert={designing}>
        <FieldPicture field={field} layout={layout} responsive={responsive} />
        <Question
          {...record}
          {...question}
          required={record.required && !optional}
          onChange={({ target }) => onFieldChange?.({ id, value: target.value, valueField })}
        />
      </div>
      {showLink && thirdPartyDataKey && (
        <div className={classes.link}>
          <i className="fa fa-link" /> Linked to EeRS field: {thirdPartyDataKey}
        </div>
      )}
      {designing && (
        <DesignerLayer field={field} selected={selected} conflict={conflict} onSelectField={onSelectField} />
      )}
    </FormFieldContainer>
  );
}

/** Where the box lies, for the sheet: in its layout, and in that of a narrow screen. */
function placeOf(field: Field, layout: FormLayout, narrow: FormLayout, placed: boolean): CSSProperties {
  const [row, column] = linesOf(field, layout, placed);
  const [narrowRow, narrowColumn] = linesOf(field, narrow, placed);
  return {
    "--row": row,
    "--column": column,
    "--narrow-row": narrowRow,
    "--narrow-column": narrowColumn,
  } as CSSProperties;
}

function linesOf(field: Field, layout: FormLayout, placed: boolean): [row: string, column: string] {
  const keys = PLACEMENT_KEYS[layout];
  const rowSpan = field.get(keys.rowSpan) || 1;
  const colSpan = field.get(keys.colSpan) || 1;
  if (!placed) return [`span ${rowSpan}`, `span ${Math.min(colSpan, UNPLACED_COLUMNS[layout])}`];
  if (!isPlaced(field, layout)) return [`span ${rowSpan}`, `span ${colSpan}`];
  return [`${field.get(keys.row)} / span ${rowSpan}`, `${field.get(keys.col)} / span ${colSpan}`];
}
