/*
 * Turns a form's template and the given values into a read-only table. rowsOf joins the two, drops
 * what should not be shown and arranges the rest in rows of cells; FormGrid draws those cells and
 * asks its caller what to put in for each field. Here that is a picture if there is one, the
 * question and its answer. The screen's width chooses between the desktop and mobile places.
 */
import { Fragment, type ReactElement, type ReactNode } from "react";
import type { FieldValue, ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import { answeredFields } from "../../utils/cases/answeredFields";
import { type FormCell, formRows, isInReports, oneByOne } from "../../utils/cases/formRows";
import type { FormLayout } from "../../utils/cases/referralForm";
import { withPhonePlaces } from "../../utils/cases/withPhonePlaces";
import { checkIfShowByDependentField } from "../../utils/dependentFieldUtil";
import { openLinkOutside } from "../../utils/pages/openLinkOutside";
import { PHONE_WIDTH } from "../../utils/screen/device";
import { useMediaQuery } from "../../utils/screen/useMediaQuery";
import { persist, plain } from "../../utils/store/persistent";
import { cleanHtml } from "../../utils/texts/cleanHtml";
import { withBreaks } from "../../utils/texts/withBreaks";
import { readDate } from "../controls/FormField/readDate";
import { Html } from "../controls/Html";
import { FieldPicture } from "../ReferralFormGrid/FieldPicture";
import classes from "./ReportPreview.module.css";

type FormTemplateLayoutProps = {
  template?: ReferralForm | null;
  fieldValues: FieldValue[];
  /** Within a box that has borders of its own. */
  borderless?: boolean;
};

/** A form's answers, on the form's grid or else one under the other. */
export function FormTemplateLayout({ template, fieldValues, borderless }: FormTemplateLayoutProps): ReactElement {
  // The layout comes from a hook, so this call must stay unconditional.
  return (
    <FormGrid rows={rowsOf(template, fieldValues, useFormLayout())} borderless={borderless}>
      {(field) => (
        <>
          {(field.pictureDesktop || field.pictureMobile) && (
            <FieldPicture field={persist<ReferralFormField>(field)} layout="desktop" responsive />
          )}
          <FieldName field={field} />
          <Answer field={field} />
        </>
      )}
    </FormGrid>
  );
}

/** With a place for each question, whatever screen it is read on. */
export const onPhonesToo = (template: ReferralForm): ReferralForm => plain(withPhonePlaces(persist(template)));

/** Whose places hold where a form is read. A sheet of paper is no wider than a phone's screen, and has the room all the same. */
export const useFormLayout = (): FormLayout => (useMediaQuery(`screen and ${PHONE_WIDTH}`) ? "mobile" : "desktop");

type FormGridProps<Field> = {
  rows: FormCell<Field>[][];
  borderless?: boolean;
  /** What stands there for a field. */
  children: (field: Field) => ReactNode;
};

/** A form as a table. */
export function FormGrid<Field extends ReferralFormField>(props: FormGridProps<Field>): ReactElement {
  const { rows, borderless, children } = props;
  // A cell can hold several fields, one after the other. A row takes its key from the first field
  // in any of its cells, so the field ids have to differ within a form.
  return (
    <table className={`${borderless ? classes.plainAnswers : classes.answers} selectable-text`}>
      <tbody>
        {rows.map((row) => (
          <tr key={row.flatMap(({ fields }) => fields)[0]?.id}>
            {row.map(({ column, colSpan, rowSpan, fields }) => (
              <td key={column} colSpan={colSpan} rowSpan={rowSpan}>
                {fields.map((field) => (
                  <Fragment key={field.id}>{children(field)}</Fragment>
                ))}
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

export function FieldName({ field }: { field: ReferralFormField }): ReactElement {
  // The name is rendered as markup, which is why it passes through cleanHtml first; a field
  // without a name gives an empty question.
  return <Html className={classes.question} message={cleanHtml(field.name ?? "")} onClick={openLinkOutside} />;
}

/** Copied text has no boxes: there a mark that is not seen on the screen says whether it was ticked. */
export function TickBox({ field, ticked = false }: { field: ReferralFormField; ticked?: boolean }): ReactElement {
  return (
    <label>
      <input type="checkbox" disabled checked={ticked} readOnly />
      <span style={{ fontSize: 0 }} aria-hidden="true">
        {ticked ? "[x]" : "[ ]"}
      </span>{" "}
      {field.description}
    </label>
  );
}

/**
 * Uses the template's grid if at least one of its joined fields has an answer, and otherwise lists
 * the values by themselves.
 */
function rowsOf(
  template: ReferralForm | null | undefined,
  fieldValues: FieldValue[],
  layout: FormLayout,
): FormCell<ReferralFormField>[][] {
  const fields = answeredFields(template && onPhonesToo(template), fieldValues);
  if (!fields.some(({ answer }) => answer)) {
    // The dependency check needs the values in their original shape, so it runs before they are
    // folded into their fields.
    const shown = fieldValues.filter((answer) => checkIfShowByDependentField(answer, fieldValues));
    // Answer reads the value from the field itself, so it is copied there.
    return oneByOne(shown.map(({ field, value }) => ({ ...field, value })).filter(isInReports));
  }
  // Each field is checked against the full list, not the filtered one: a question may depend on an
  // answer that is itself left out of reports.
  return formRows(
    fields.filter((one) => isInReports(one) && checkIfShowByDependentField(one, fields)),
    layout,
  );
}

/**
 * Either property is enough, so a field of type "checkbox" counts whatever its component is.
 */
export const isTickBox = ({ type, componentType }: ReferralFormField): boolean =>
  type === "checkbox" || componentType === "Checkbox" || componentType === "Confirmation";

function Answer({ field }: { field: ReferralFormField }): ReactNode {
  const { type, componentType, value, unit } = field;
  // Zero and false count as given, so a number field with the value 0 and the unit "kg" reads "0
  // kg" and not "Not entered".
  const isGiven = value !== undefined && value !== null && value !== "";
  if (isTickBox(field)) {
    // Both the boolean and the text "false" leave the box empty, as does a missing value; anything
    // else that is given ticks it. This comes before the general case, so an unanswered box never
    // reads "Not entered".
    return <TickBox field={field} ticked={isGiven && value !== false && value !== "false"} />;
  }
  if (isGiven) {
    // Only date fields are parsed. If readDate gives nothing, the value is shown as it was typed,
    // with its line breaks.
    const date = componentType === "Date" ? readDate(value) : undefined;
    return (
      <div className={classes.value}>
        {date?.format("DD MMM YYYY") ?? withBreaks(String(value))} {type === "number" && unit}
      </div>
    );
  }
  // Static text asks nothing, so a missing value there is no gap to point out.
  return componentType === "StaticText" ? null : <i>Not entered</i>;
}
