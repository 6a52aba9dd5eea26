import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { ServiceExclusion } from "../../../src/js/common/records/practices/AvailableServices";
import type { Person } from "../people/people";
import type { Managing } from "./settings";

/** It closes only a part of a service. */
export const isPartial = ({ pathwayId, triageHubId, roleId }: ServiceExclusion): boolean =>
  Boolean(pathwayId || triageHubId || roleId);

/** What the practice has closed to all its clinicians is closed to those who join later, too. */
export function closeToNewcomer({ practice }: Managing, { id: userId }: Person): void {
  const { closedServices = [], exclusions = [] } = practice.settings ?? {};
  const isClosed = (id: Id) =>
    exclusions.some((each) => each.userId === userId && each.departmentId === id && !isPartial(each));
  const added = closedServices.filter((id) => !isClosed(id)).map((departmentId) => ({ departmentId, userId }));
  practice.settings = { ...practice.settings, exclusions: [...exclusions, ...added] };
}
