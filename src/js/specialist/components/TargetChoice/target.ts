import type { Reassignment } from "../../../common/records/cases/Reassignment";
import type { ServiceTarget } from "../../../common/records/services/ServiceTarget";

type Pathway = NonNullable<ServiceTarget["pathways"]>[number];
type TriageHub = NonNullable<Pathway["triageHubs"]>[number];

/** Where a case can go on to, as far as it is chosen. */
export type Target = { service?: ServiceTarget; pathway?: Pathway; triageHub?: TriageHub };

/** A service with pathways takes a case only into one of them, and so does a pathway with triage hubs. */
export function isComplete({ service, pathway, triageHub }: Target): boolean {
  const needsPathway = Boolean(service?.pathways?.length);
  const needsTriageHub = Boolean(pathway?.triageHubs?.length);
  return Boolean(service) && (!needsPathway || Boolean(pathway)) && (!needsTriageHub || Boolean(triageHub));
}

/** As the server takes it: 0 where there is nothing to choose. */
export function idsOf(target: Target): Pick<Reassignment, "departmentId" | "pathwayId" | "triageHubId"> {
  return {
    departmentId: target.service?.id ?? 0,
    pathwayId: target.pathway?.id ?? 0,
    triageHubId: target.triageHub?.id ?? 0,
  };
}
