import type { ReactElement, ReactNode } from "react";
import type { FieldAnswer, FieldValue, ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import { isSameField } from "../../utils/cases/isSameField";
import { checkIfShowByDependentField } from "../../utils/dependentFieldUtil";
import { openLinkOutside } from "../../utils/pages/openLinkOutside";
import { useIsPhone } from "../../utils/screen/useMediaQuery";
import { persist } from "../../utils/store/persistent";
import { cleanHtml } from "../../utils/texts/cleanHtml";
import { readDate } from "../controls/FormField/readDate";
import { Html } from "../controls/Html";
import { FieldPicture } from "../ReferralFormGrid/FieldPicture";
import classes from "./ReportPreview.module.css";

type Answered = ReferralFormField & { value?: FieldAnswer };

type FormTemplateLayoutProps = {
  template?: ReferralForm | null;
  fieldValues: FieldValue[];
  /** Within a box that has borders of its own. */
  borderless?: boolean;
};

/** A form's answers, on the form's grid or else one under the other. */
export function FormTemplateLayout({ template, fieldValues, borderless }: FormTemplateLayoutProps): ReactElement {
  return (
    <FormGrid rows={rowsOf(template, fieldValues, useIsPhone())} borderless={borderless}>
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

type FormGridProps<Field> = {
  rows: Field[][];
  borderless?: boolean;
  /** What stands in a field's cell. */
  children: (field: Field) => ReactNode;
};

/** A form as a table, without what reports leave out. */
export function FormGrid<Field extends ReferralFormField>(props: FormGridProps<Field>): ReactElement {
  const { rows, borderless, children } = props;
  const spans = useIsPhone() ? (["colSpanMobile", "rowSpanMobile"] as const) : (["colSpan", "rowSpan"] as const);
  return (
    <table className={borderless ? classes.plainAnswers : classes.answers}>
      <tbody>
        {rows.map((row) => (
          <tr key={row[0]?.id}>
            {row.filter(hasCell).map((field) => (
              <td key={field.id} colSpan={field[spans[0]] ?? 1} rowSpan={field[spans[1]] ?? 1}>
                {children(field)}
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

export function FieldName({ field }: { field: ReferralFormField }): ReactElement {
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

function rowsOf(template: ReferralForm | null | undefined, fieldValues: FieldValue[], isNarrow: boolean): Answered[][] {
  const matched = (template?.fields ?? []).map((field) => {
    const answer = fieldValues.find((one) => isSameField(one.field, field));
    return { isFound: answer !== undefined, field: { ...field, value: answer?.value } };
  });
  if (!matched.some(({ isFound }) => isFound)) {
    return fieldValues
      .filter((answer) => checkIfShowByDependentField(answer, fieldValues))
      .map(({ field, value }) => [{ ...field, value }]);
  }
  const fields = matched.map(({ field }) => field);
  return gridRows(
    fields.filter((one) => checkIfShowByDependentField(one, fields)),
    isNarrow,
  );
}

/** The fields as the form places them on a screen of this width, row by row. */
export function gridRows<Field extends ReferralFormField>(fields: Field[], isNarrow: boolean): Field[][] {
  const rowOf = ({ row, rowMobile }: Field): number => (isNarrow ? rowMobile : row) ?? row ?? 0;
  const colOf = ({ col, colMobile }: Field): number => (isNarrow ? colMobile : col) ?? col ?? 0;
  const rows = new Map<number, Field[]>();
  for (const field of fields) rows.set(rowOf(field), [...(rows.get(rowOf(field)) ?? []), field]);
  return [...rows].sort(([a], [b]) => a - b).map(([, row]) => row.sort((a, b) => colOf(a) - colOf(b)));
}

const hasCell = ({ componentType, hideOnReport }: ReferralFormField): boolean =>
  componentType !== "FileUpload" &&
  componentType !== "ThankPageText" &&
  !(componentType === "StaticText" && hideOnReport);

export const isTickBox = ({ type, componentType }: ReferralFormField): boolean =>
  type === "checkbox" || componentType === "Checkbox" || componentType === "Confirmation";

function Answer({ field }: { field: Answered }): ReactNode {
  const { type, componentType, value, unit } = field;
  const isGiven = value !== undefined && value !== null && value !== "";
  if (isTickBox(field)) {
    return <TickBox field={field} ticked={isGiven && value !== false && value !== "false"} />;
  }
  if (isGiven) {
    const date = componentType === "Date" ? readDate(value) : undefined;
    return (
      <div className={classes.value}>
        {date?.format("DD MMM YYYY") ?? String(value)} {type === "number" && unit}
      </div>
    );
  }
  return componentType === "StaticText" ? null : <i>Not entered</i>;
}
