import type { Id } from "../people/UserRecord";

/**
 * A commissioning group, one of its two groups "<id>/practices" and "<id>/hospitals", or what these hold. Keys below a
 * group begin with its key; those of practices contain "practices", those of services "departments".
 */
export type OrganisationTreeNode = {
  key: string;
  title: string;
  /** Absent or empty until they are fetched. */
  children?: OrganisationTreeNode[];
};

export type OrganisationStructure = {
  ccgs?: OrganisationTreeNode[];
  /** Every group came with all that it holds. */
  isFetchedAll?: boolean;
  /** What one group holds, when that was asked for. */
  ccgId?: Id;
  children?: OrganisationTreeNode[];
};
