import type { ReactElement } from "react";
import type { ReferralForm } from "../../records/forms/ReferralForm";
import { useIsPhone } from "../../utils/screen/useMediaQuery";
import { FieldName, FormGrid, gridRows, isTickBox, TickBox } from "./FormTemplateLayout";

/** A form as it was sent out: its questions, nothing answered. */
export function QuestionnaireFormTemplateLayout({ template }: { template: ReferralForm }): ReactElement {
  return (
    <FormGrid rows={gridRows(template.fields, useIsPhone())}>
      {(field) => (
        <>
          <FieldName field={field} />
          {isTickBox(field) && <TickBox field={field} />}
        </>
      )}
    </FormGrid>
  );
}
