import type { OrganisationTreeNode } from "../../common/records/OrganisationTree";
import type { OrganisationUserEntry, UserSearchPage } from "../../common/records/OrganisationUser";
import { createReducer } from "../../common/utils/createReducer";
import { mapOf, type Persistent } from "../../common/utils/persistent";

/** The root of all organisations, with what is known of them so far. */
export type OrganisationRoot = OrganisationTreeNode & { isFetchedAll?: boolean };

/** With the nodes on the way from the root down to it. */
export type SelectedOrganisation = OrganisationTreeNode & { path: OrganisationTreeNode[] };

export type UserManagementState = {
  /** As it came: there may be thousands of them. */
  structure: OrganisationRoot[] | null;
  selectedOrg: SelectedOrganisation | null;
  searchKeyword: string;
  searchMax: number;
  result: Persistent<UserSearchPage> | null;
  selectedUser: Persistent<OrganisationUserEntry> | null;
  editing: boolean;
};

export const INITIAL_USER_MANAGEMENT_STATE = mapOf<UserManagementState>({
  structure: null,
  selectedOrg: null,
  searchKeyword: "",
  searchMax: 5,
  result: null,
  selectedUser: null,
  editing: false,
});

/** The system's users, and the one whose account is looked after. */
export const userManagement = createReducer(INITIAL_USER_MANAGEMENT_STATE).build();
