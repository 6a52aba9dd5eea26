/*
 * Shows a switch whose position is derived from the outcome and not held here. Switching it on
 * merely opens the dialog that asks for the service, so it stays off until a choice has been
 * stored. Switching it off asks for confirmation and then clears the redirect, in the edited
 * settings or by a request.
 */
import type { ReactElement, ReactNode } from "react";
import { confirmed } from "../../../../common/actions/confirmed";
import { ServiceActions } from "../../../actions/ServiceActions";
import { ItemSwitch } from "../settings/ItemSwitch";
import type { NodeProps } from "../settings/NodeProps";
import { isUnsaved } from "./SpecialistOutcomeSettings/isUnsaved";
import { type Outcome, useOutcomeChange } from "./SpecialistOutcomeSettings/useOutcomeChange";

const { EditOutcomeIntermediateService, SaveIntermediateOutcome } = ServiceActions.Actions;

type OutcomeRedirectServiceSettingProps = Pick<NodeProps, "dispatch" | "selected"> & {
  item: Outcome;
  title: string;
  icon: ReactNode;
  disabled?: boolean;
};

/** Whether cases with the outcome go on to another service; which one is asked when it is switched on. */
export function OutcomeRedirectServiceSetting(props: OutcomeRedirectServiceSettingProps): ReactElement {
  const { dispatch, item, title, icon, disabled } = props;
  const change = useOutcomeChange(props);
  const redirect = item.get("redirectService");
  // `checked` looks here first and then at `intermediateOutcome`, where the choice for an unsaved
  // outcome is kept.
  const departmentId = redirect?.get("department")?.get("id");
  const ids = { outcomeId: item.get("id"), id: redirect?.get("id") };

  async function switchOff(): Promise<void> {
    // Declining leaves the outcome as it is, and so the switch stays on.
    if (!(await confirmed({ dispatch }, { message: "Are you sure you want to disable this option?" }))) return;
    // An unsaved outcome is changed in the edited settings alone; a saved one is named by `ids` in
    // a request.
    if (isUnsaved(item)) change(item, { intermediateOutcome: null });
    else dispatch(SaveIntermediateOutcome({ ...ids, serviceId: "" }));
  }
  return (
    <ItemSwitch
      title={title}
      icon={icon}
      disabled={disabled}
      checked={Boolean(departmentId ?? item.get("intermediateOutcome")?.get("serviceId"))}
      onChange={(on) => (on ? dispatch(EditOutcomeIntermediateService({ ...ids, departmentId, item })) : switchOff())}
    >
      Intermediate
    </ItemSwitch>
  );
}
