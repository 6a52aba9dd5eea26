/*
 * Asks which intermediate service an outcome's cases go on to, and saves the answer in one of two
 * ways. For an outcome that is already saved it dispatches an action of its own; for one that is
 * still unsaved it writes the redirect into the edited settings, to go along with them. What to
 * edit arrives in `editModal`, which is put in the store when the dialog is opened.
 */
import { Select } from "antd";
import { type ReactElement, useState } from "react";
import { FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import type { Id } from "../../../../common/records/people/UserRecord";
import { ServiceActions } from "../../../actions/ServiceActions";
import type { OutcomeRedirect } from "../../../reducers/service/configuration";
import type { NodeProps } from "../settings/NodeProps";
import { SettingDialog } from "../settings/SettingDialog";
import classes from "./dialogs.module.css";
import { isUnsaved } from "./SpecialistOutcomeSettings/isUnsaved";
import { useOutcomeChange } from "./SpecialistOutcomeSettings/useOutcomeChange";

const { CancelEditOutcomeIntermediateService, SaveIntermediateOutcome } = ServiceActions.Actions;

type EditOutcomeIntermediateModalProps = Pick<NodeProps, "dispatch" | "selected" | "service"> & {
  editModal: OutcomeRedirect;
};

/** The toolkit takes null for a choice that is still to be made. */
const NONE = "";

/** Which service the cases with an outcome go on to. */
export function EditOutcomeIntermediateModal(props: EditOutcomeIntermediateModalProps): ReactElement {
  const { dispatch, service, editModal } = props;
  const { outcomeId, id, departmentId, item } = editModal;
  const changeOutcome = useOutcomeChange(props);
  // An outcome without a redirect has no `departmentId` and starts at NONE.
  const [chosen, setChosen] = useState<Id>(departmentId ?? NONE);
  const close = (): void => void dispatch(CancelEditOutcomeIntermediateService());
  // Gives one group of options for each hospital name. Where the service has no intermediate
  // services this is undefined, and the list holds just the NONE entry.
  const hospitals = service.get("intermediateServices")?.groupBy((one) => one.get("hospitalName"));

  function save(): void {
    // Service 8 chosen for the outcome "newOutcome1" gives serviceId 8, outcomeId "newOutcome1"
    // and an undefined `id`, as there is no earlier redirect to replace.
    const redirect = { serviceId: chosen === NONE ? null : chosen, id, outcomeId };
    // The request names the outcome by its id, so it only suits an outcome that is already saved.
    // This branch doesn't close the dialog itself; the other one does, and only if the change was
    // accepted.
    if (!isUnsaved(item)) dispatch(SaveIntermediateOutcome(redirect));
    else if (changeOutcome(item, { intermediateOutcome: redirect })) close();
  }
  return (
    <SettingDialog title="Outcome Designated as Intermediate" doneLabel="Save" onDone={save} onCancel={close}>
      <p>When a specialist select this outcome, the report will be forwarded to the service selected below:</p>
      <Select<Id>
        className={classes.wide}
        aria-label="Service"
        {...FOCUS_FIRST}
        options={[
          { value: NONE, label: "-- Select a service --" },
          ...[...(hospitals?.entries() ?? [])].map(([label, services]) => ({
            label,
            options: [...services].map((one) => ({ value: one.get("id"), label: one.get("name") })),
          })),
        ]}
        value={chosen}
        onChange={setChosen}
      />
      <p className={classes.after}>
        Also a PEM will not be sent until the report is completed by the final service. Please confirm you would like to
        apply this.
      </p>
    </SettingDialog>
  );
}
