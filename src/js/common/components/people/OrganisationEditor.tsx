import type { FormEvent, ReactElement, ReactNode } from "react";
import { handleFormValidation } from "../../utils/typing/handleFormValidation";
import type { WorkName } from "../../utils/typing/unsavedWork";
import { useUnsavedWork } from "../../utils/typing/useUnsavedWork";
import { FormButtons } from "../controls/FormButtons";
import { DashboardPanel } from "../DashboardPanel";
import classes from "./OrganisationEditor.module.css";

type OrganisationEditorProps = {
  /** Of the organisation, as it is stored. */
  name: string;
  work: WorkName;
  /** Of `useTypedOver`. */
  form: { isTyped: boolean; discard: () => void };
  /** The browser has found every field in order. */
  onSave: () => void;
  /** The fields. One of class "wide" has a line for itself, as the first one has. */
  children: ReactNode;
};

/** The form for the organisation that is selected in a list. */
export function OrganisationEditor({ name, work, form, onSave, children }: OrganisationEditorProps): ReactElement {
  useUnsavedWork(form.discard, form.isTyped && { name: work, loss: `The changes to ${name} have not been saved.` });

  function save(event: FormEvent): void {
    if (handleFormValidation(event)) onSave();
  }
  return (
    <DashboardPanel title={name}>
      <form className={classes.form} noValidate onSubmit={save}>
        {children}
        <FormButtons onDiscard={form.discard} />
      </form>
    </DashboardPanel>
  );
}
