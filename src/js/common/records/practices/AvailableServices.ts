import type { Id } from "../people/UserRecord";

/** Takes a service from one clinician; with any of the last three, only a part of it. */
export type ServiceExclusion = {
  departmentId: Id;
  userId?: Id | null;
  pathwayId?: Id | null;
  triageHubId?: Id | null;
  roleId?: Id | null;
};

export type AvailableService = { id: Id; name: string; hospitalName: string };

/** The services that a practice's clinicians may send cases to, but for what is taken from each of them. */
export type AvailableServices = {
  departments: AvailableService[];
  exclusions: ServiceExclusion[];
};
