/*
 * Shows up to three selects that depend on each other: the chosen service brings the pathways, and
 * the chosen pathway brings the triage hubs. It keeps no state: a change goes to onChange as a new
 * target, and the selects follow once the caller passes that target back in.
 */
import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import type { ServiceTarget } from "../../../common/records/services/ServiceTarget";
import { type ItemGroup, ItemSelect } from "./ItemSelect";
import classes from "./TargetChoice.module.css";
import type { Target } from "./target";

type TargetChoiceProps = {
  label: string;
  services: ServiceTarget[];
  /** What else is chosen for the service stays until another one is chosen. */
  target: Target;
  /**
   * Gets a whole target that replaces the old one. A new service arrives alone, and a new pathway
   * arrives with triageHub undefined, so that no hub stays behind from a pathway it doesn't belong
   * to.
   */
  onChange: (target: Target) => void;
};

/** A service, one of its pathways and one of that pathway's triage hubs, as far as there are any. */
export function TargetChoice({ label, services, target, onChange }: TargetChoiceProps): ReactElement {
  const { service, pathway, triageHub } = target;
  return (
    <>
      <LabelledField label={label}>
        {(id) => (
          <ItemSelect
            {...FOCUS_FIRST}
            id={id}
            prompt="- Select -"
            groups={byOrganisation(services)}
            value={service}
            onChange={(chosen) => onChange({ service: chosen })}
          />
        )}
      </LabelledField>
      {service?.pathways && service.pathways.length > 0 && (
        <div className={classes.pathway}>
          <ItemSelect
            aria-label="Pathway"
            prompt="- Select Pathway-"
            groups={[{ label: service.name, items: service.pathways }]}
            value={pathway}
            onChange={(chosen) => onChange({ ...target, pathway: chosen, triageHub: undefined })}
          />
        </div>
      )}
      {pathway?.triageHubs && pathway.triageHubs.length > 0 && (
        <div className={classes.triageHub}>
          <ItemSelect
            aria-label="Triage hub"
            prompt="- Select Triage Hub -"
            groups={[{ label: pathway.name, items: pathway.triageHubs }]}
            value={triageHub}
            onChange={(chosen) => onChange({ ...target, triageHub: chosen })}
          />
        </div>
      )}
    </>
  );
}

/**
 * The Set keeps the order in which names first occur, so services of the hospitals A, B, A give
 * the group A with two items, then B with one. An empty list gives no groups.
 */
function byOrganisation(services: ServiceTarget[]): ItemGroup<ServiceTarget>[] {
  const names = new Set(services.map(({ hospitalName }) => hospitalName));
  return [...names].map((label) => ({ label, items: services.filter(({ hospitalName }) => hospitalName === label) }));
}
