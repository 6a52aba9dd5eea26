/*
 * Lays out the fields of a form template that belong in reports, using the rows that suit the
 * current layout. Tick boxes are drawn empty beside their names, while other fields show the name
 * alone, as there are no values.
 */
import type { ReactElement } from "react";
import type { ReferralForm } from "../../records/forms/ReferralForm";
import { formRows, isInReports } from "../../utils/cases/formRows";
import { FieldName, FormGrid, isTickBox, onPhonesToo, TickBox, useFormLayout } from "./FormTemplateLayout";

/** A form as it was sent out: its questions, nothing answered. */
export function QuestionnaireFormTemplateLayout({ template }: { template: ReferralForm }): ReactElement {
  return (
    <FormGrid rows={formRows(onPhonesToo(template).fields.filter(isInReports), useFormLayout())}>
      {(field) => (
        <>
          <FieldName field={field} />
          {isTickBox(field) && <TickBox field={field} />}
        </>
      )}
    </FormGrid>
  );
}
