import type { OrganisationTreeNode } from "../../common/records/administration/OrganisationTree";
import type { OrganisationUserEntry, UserSearchPage } from "../../common/records/administration/OrganisationUser";
import { createReducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../common/utils/store/persistent";
import type { UserManagementActions } from "../actions/UserManagementActions";
import { ROOT_KEY } from "../utils/organisationTree";

/** The root of all organisations, with what is known of them so far. */
export type OrganisationRoot = OrganisationTreeNode & { children: OrganisationTreeNode[]; isFetchedAll?: boolean };

/** With the nodes on the way from the root down to it. */
export type SelectedOrganisation = OrganisationTreeNode & { path: OrganisationTreeNode[] };

/** `changed`: something has been typed since the last save. */
export type EditedUser = Persistent<OrganisationUserEntry & { changed?: boolean }>;

/** What can be typed. */
export type UserFields = Partial<
  Pick<OrganisationUserEntry, "firstName" | "surname" | "username" | "email" | "phoneNumber" | "smartCardUuid">
>;

export type UserManagementState = {
  /** As it came: there may be thousands of them. */
  structure: OrganisationRoot[] | null;
  selectedOrg: SelectedOrganisation | null;
  searchKeyword: string;
  searchMax: number;
  result: Persistent<UserSearchPage> | null;
  selectedUser: EditedUser | null;
  editing: boolean;
  /** What the user's record held under a field when it was first touched. */
  typedOver: UserFields;
};

export const INITIAL_USER_MANAGEMENT_STATE = mapOf<UserManagementState>({
  structure: null,
  selectedOrg: null,
  searchKeyword: "",
  searchMax: 5,
  result: null,
  selectedUser: null,
  editing: false,
  typedOver: {},
});

/** The system's users, and the one whose account is looked after. */
export const userManagement = createReducer(INITIAL_USER_MANAGEMENT_STATE)
  .reactTo<typeof UserManagementActions>({
    FetchedOrganisations: (state, { ccgs = [], isFetchedAll = false }) =>
      patch(state, { structure: [{ key: ROOT_KEY, title: "Vornalix", children: ccgs, isFetchedAll }] }),
    FetchedOrganisationsByCcgId: (state, { ccgId, children }) => {
      const withChildren = (node: OrganisationTreeNode): OrganisationTreeNode =>
        node.key === String(ccgId) ? { ...node, children } : node;
      const structure = state.get("structure");
      if (!structure || ccgId === undefined) return state;
      return patch(state, {
        structure: structure.map((root) => ({ ...root, children: root.children.map(withChildren) })),
      });
    },
    SelectOrganisation: (state, selectedOrg) => patch(state, { selectedOrg }),
    FetchedUsers: (state, page) => patch(state, { result: persist(page) }),

    SelectedUser: (state, user) => patch(state, { selectedUser: user && persist(user), typedOver: {} }),
    EditingUser: (state) => patch(state, { editing: true }),
    CancelEditingUser: (state) => {
      const user = state.get("selectedUser");
      return patch(state, { editing: false, selectedUser: user?.get("id") ? user : null });
    },
    UpdateUserField: (state, { before, ...fields }) => {
      const user = state.get("selectedUser");
      if (!user) return state;
      const touched = Object.keys(fields).map((name) => [name, user.get(name as keyof UserFields)]);
      return patch(state, {
        selectedUser: user.merge({ ...fields, changed: true }) as EditedUser,
        typedOver: { ...Object.fromEntries(touched), ...state.get("typedOver"), ...before },
      });
    },
    SavedUser: (state, { user }) =>
      patch(state, { selectedUser: persist({ ...user, changed: false }), editing: false, typedOver: {} }),
  })
  // Practices are searched, too.
  .reactOnlyTo<typeof UserManagementActions>("UserManagement", {
    UpdateSearchKeyword: (state, searchKeyword) => patch(state, { searchKeyword }),
  })
  .build();
