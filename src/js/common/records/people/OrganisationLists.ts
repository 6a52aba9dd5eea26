import type { OrganisationEntry } from "./UserRecord";

/** The organisations that the user may switch to. */
export type OrganisationLists = {
  managingServices: OrganisationEntry[];
  managingPractices: OrganisationEntry[];
  managingCcgs: OrganisationEntry[];
};
