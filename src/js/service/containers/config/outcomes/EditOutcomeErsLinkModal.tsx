/*
 * Shows a dialog in which an outcome gets no eRS link, the default one or a particular one. The
 * choice is held as a single id in local state and is only turned into the outcome's two fields,
 * `ersServiceLink` and `isErs`, on finishing. The dialog closes once `useOutcomeChange` has
 * accepted the change.
 */
import { Select } from "antd";
import { type ReactElement, useState } from "react";
import { LabelledField } from "../../../../common/components/controls/LabelledField";
import { FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import type { Id } from "../../../../common/records/people/UserRecord";
import { SEARCHED_BY_LABEL } from "../../../../common/utils/texts/searchText";
import { ServiceActions } from "../../../actions/ServiceActions";
import type { NodeProps } from "../settings/NodeProps";
import { SettingDialog } from "../settings/SettingDialog";
import classes from "./dialogs.module.css";
import { type Outcome, useOutcomeChange } from "./SpecialistOutcomeSettings/useOutcomeChange";

const { ToggleEditOutcomeErsLinkModal } = ServiceActions.Actions;

type EditOutcomeErsLinkModalProps = Pick<NodeProps, "dispatch" | "selected" | "service"> & { item: Outcome };

/**
 * Shares the value space with the ids of links, and is itself stored as the link's id when chosen.
 */
const DEFAULT = "ifDefault";
/** The toolkit takes null for a choice that is still to be made. */
const NONE = "";

/** The service of the e-Referral Service that cases with the outcome are referred to. */
export function EditOutcomeErsLinkModal(props: EditOutcomeErsLinkModalProps): ReactElement {
  const { dispatch, service, item } = props;
  const changeOutcome = useOutcomeChange(props);
  // One that goes with the next save can't be chosen any more.
  const kept = [...(service.get("ersServiceLinks") ?? [])].filter((link) => !link.get("ifDelete"));
  // An id on the outcome wins: a link with id 5 gives 5, even if that link is gone from the list.
  // Without an id, `isErs` decides between DEFAULT and NONE.
  const [selectedId, setSelectedId] = useState<Id>(
    () => item.get("ersServiceLink")?.get("id") ?? (item.get("isErs") ? DEFAULT : NONE),
  );
  const close = (): void => void dispatch(ToggleEditOutcomeErsLinkModal({ show: null }));
  const links = kept.flatMap((link) => {
    const [value, serviceId] = [link.get("id"), link.get("serviceId")];
    // Service id 99 labelled Clinic reads "Clinic (99)"; without a service id the brackets are
    // left out as well.
    const label = `${link.get("serviceLabel") ?? ""}${serviceId ? ` (${serviceId})` : ""}`;
    // A link that has no id yet is left out, since the outcome could not refer to it.
    return value ? [{ value, label }] : [];
  });
  const options = [{ value: NONE, label: "- None -" }, { value: DEFAULT, label: "- Use Default -" }, ...links];

  function finish(): void {
    // NONE becomes a null id with `isErs` false; DEFAULT and link ids are kept as they are, with
    // `isErs` true. A deleted link that shows as the placeholder is still in `selectedId`, so
    // finishing without a choice writes the same id back.
    const id = selectedId === NONE ? null : selectedId;
    if (changeOutcome(item, { ersServiceLink: { id }, isErs: id !== null })) close();
  }
  return (
    <SettingDialog title="Select linked eRS service" onDone={finish} onCancel={close}>
      <LabelledField label="Service">
        {(id) => (
          <Select<Id>
            id={id}
            {...FOCUS_FIRST}
            className={classes.wide}
            showSearch={SEARCHED_BY_LABEL}
            placeholder="- Please select -"
            options={options}
            // The outcome keeps a link that was deleted until its manager decides.
            value={options.some(({ value }) => value === selectedId) ? selectedId : null}
            onChange={setSelectedId}
          />
        )}
      </LabelledField>
    </SettingDialog>
  );
}
