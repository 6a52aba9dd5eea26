import type { ReactElement, ReactNode } from "react";
import type { FieldAnswer, FieldValue, ReferralForm, ReferralFormField } from "../../records/ReferralForm";
import { isSameId } from "../../reducers/caseRows";
import { cleanHtml } from "../../utils/cleanHtml";
import { checkIfShowByDependentField } from "../../utils/dependentFieldUtil";
import { isPhone } from "../../utils/device";
import { openLinkOutside } from "../../utils/openLinkOutside";
import { persist } from "../../utils/persistent";
import { Html } from "../Html";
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
  const spans = isPhone() ? (["colSpanMobile", "rowSpanMobile"] as const) : (["colSpan", "rowSpan"] as const);
  return (
    <table className={borderless ? classes.plainAnswers : classes.answers}>
      <tbody>
        {rowsOf(template, fieldValues).map((row) => (
          <tr key={row[0]?.id}>
            {row.filter(hasCell).map((field) => (
              <td key={field.id} colSpan={field[spans[0]] ?? 1} rowSpan={field[spans[1]] ?? 1}>
                {(field.pictureDesktop || field.pictureMobile) && (
                  <FieldPicture field={persist<ReferralFormField>(field)} layout="desktop" responsive />
                )}
                <Html className={classes.question} message={cleanHtml(field.name ?? "")} onClick={openLinkOutside} />
                <Answer field={field} />
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

function rowsOf(template: ReferralForm | null | undefined, fieldValues: FieldValue[]): Answered[][] {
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
  const rows = new Map<number, Answered[]>();
  for (const field of fields.filter((one) => checkIfShowByDependentField(one, fields))) {
    const row = field.row ?? 0;
    rows.set(row, [...(rows.get(row) ?? []), field]);
  }
  return [...rows].sort(([a], [b]) => a - b).map(([, row]) => row.sort((a, b) => (a.col ?? 0) - (b.col ?? 0)));
}

/** A copied form's fields have ids of their own, and remember what they were copied from. */
function isSameField(one: ReferralFormField, other: ReferralFormField): boolean {
  const ids = [one.id, one.originalFieldId].filter((id) => id !== null && id !== undefined);
  return ids.some((id) => isSameId(id, other.id) || isSameId(id, other.originalFieldId));
}

const hasCell = ({ componentType, hideOnReport }: Answered): boolean =>
  componentType !== "FileUpload" &&
  componentType !== "ThankPageText" &&
  !(componentType === "StaticText" && hideOnReport);

function Answer({ field }: { field: Answered }): ReactNode {
  const { type, componentType, value, description, unit } = field;
  const isGiven = value !== undefined && value !== null && value !== "";
  if (type === "checkbox") {
    return (
      <label>
        <input type="checkbox" disabled checked={isGiven && value !== false && value !== "false"} readOnly />{" "}
        {description}
      </label>
    );
  }
  if (isGiven) {
    return (
      <div className={classes.value}>
        {String(value)} {type === "number" && unit}
      </div>
    );
  }
  return componentType === "StaticText" ? null : <i>Not entered</i>;
}
