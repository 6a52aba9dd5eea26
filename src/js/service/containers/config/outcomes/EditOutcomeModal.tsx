/*
 * Edits the name and category of an outcome in a form inside a dialog. The fields live in
 * `useOutcomeFields`, which also does the checking, and reach the outcome through
 * `useOutcomeChange` only when the form is submitted. Until then the edits are unsaved work, which
 * cancelling has to take into account.
 */
import { type FormEvent, type ReactElement, useId } from "react";
import { LabelledField } from "../../../../common/components/controls/LabelledField";
import { FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import { useUnsavedWork } from "../../../../common/utils/typing/useUnsavedWork";
import { ServiceActions } from "../../../actions/ServiceActions";
import { NameInput } from "../settings/NameInput";
import type { NodeProps } from "../settings/NodeProps";
import { SettingDialog } from "../settings/SettingDialog";
import classes from "./dialogs.module.css";
import { OutcomeCategorySelect } from "./SpecialistOutcomeSettings/OutcomeCategorySelect";
import { type Outcome, useOutcomeChange } from "./SpecialistOutcomeSettings/useOutcomeChange";
import { useOutcomeFields } from "./SpecialistOutcomeSettings/useOutcomeFields";

const { ToggleEditOutcomeModal } = ServiceActions.Actions;

type EditOutcomeModalProps = Pick<NodeProps, "dispatch" | "selected"> & { item: Outcome };

/** What an outcome is called, and what it counts as. */
export function EditOutcomeModal(props: EditOutcomeModalProps): ReactElement {
  const { dispatch, item } = props;
  // The dialog gets this id in place of an `onDone` handler, so its button and Enter in the name
  // field both end in the form's submit event and pass the same checks.
  const formId = useId();
  // A missing category is made null here because null is how the fields express it. Left
  // undefined, it would differ from null in `isChanged`, and an untouched dialog could count as
  // edited.
  const former = { name: item.get("name"), erocCategory: item.get("erocCategory") ?? null };
  const tooLong = "Name of the outcome must be less than 170 characters.";
  const { fields, change, isComplete } = useOutcomeFields(dispatch, former, tooLong);
  const { name, erocCategory, nameError, categoryError } = fields;
  const changeOutcome = useOutcomeChange(props);
  const close = (): void => void dispatch(ToggleEditOutcomeModal({ show: null }));
  // Compared exactly as typed, so an added blank is a change, and typing the old name again is
  // none.
  const isChanged = name !== former.name || erocCategory !== former.erocCategory;
  // Passing false when nothing has changed means there is no unsaved work to name, and cancelling
  // comes down to `close`.
  const cancel = useUnsavedWork(close, isChanged && { name: `outcome ${item.get("id")}` });

  function finish(event: FormEvent): void {
    event.preventDefault();
    // The order matters: fields that fail the check never reach the outcome, and a change that is
    // not accepted leaves the dialog open. The name is stored as typed, so "  Refused" keeps its
    // leading blanks.
    if (isComplete() && changeOutcome(item, { name, erocCategory: erocCategory ?? undefined })) close();
  }
  return (
    <SettingDialog title="Edit outcome" formId={formId} onCancel={cancel}>
      <form id={formId} noValidate className={classes.fields} onSubmit={finish}>
        <LabelledField label="Name of outcome" required>
          {(id) => (
            <NameInput
              id={id}
              required
              {...FOCUS_FIRST}
              hasError={nameError}
              value={name}
              onChange={({ target }) => change({ name: target.value })}
            />
          )}
        </LabelledField>
        <LabelledField label="NHS England EROC outcome" required>
          {(id) => (
            <OutcomeCategorySelect
              id={id}
              className={classes.wide}
              status={categoryError ? "error" : undefined}
              value={erocCategory}
              onChange={(code) => change({ erocCategory: code })}
            />
          )}
        </LabelledField>
      </form>
    </SettingDialog>
  );
}
