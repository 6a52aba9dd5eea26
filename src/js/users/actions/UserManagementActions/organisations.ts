/*
 * Loads the tree of organisations and searches the users of the selected branch. Fetching the
 * groups selects the root, and selecting a branch starts a search from its first users. The search
 * takes branch, keyword and page size from the store, so these must be there before it is
 * dispatched. Answers arrive as further actions.
 */
import { attempt } from "../../../common/actions/attempt";
import { loader } from "../../../common/actions/loader";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import type { OrganisationStructure } from "../../../common/records/administration/OrganisationTree";
import type { UserSearchPage } from "../../../common/records/administration/OrganisationUser";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { mayLeave } from "../../../common/utils/typing/unsavedWork";
import type { SelectedOrganisation } from "../../reducers/userManagement";
import { managementState, organisationRoot } from "../../utils/managementState";
import { keyPath, ROOT_KEY, recursiveSearch } from "../../utils/organisationTree";
import { UNSAVED_USER } from "../../utils/unsavedUser";
import { claimEditor } from "../editor";
import { UserManagementActions } from ".";

const STRUCTURE = "/api/admin/users/structure";

/**
 * Used by `FetchOrganisations` through its loader and by `FetchOrganisationsAll` directly, since
 * both fill the same tree and an older answer must not replace a newer one.
 */
const claimTree = placeOnScreen();
const loadOrganisations = loader("organisations", { place: claimTree });
const loadUsers = loader("organisationUsers");

/** The tree of all organisations, and the search among the users of one of its branches. */
export const organisationHandlers = {
  /** The commissioning groups; what they hold may come later. */
  async FetchOrganisations(context: HandlerContext): Promise<void> {
    const { FetchedOrganisations, SelectOrganisation } = UserManagementActions.Actions;
    context.dispatchMe();
    await loadOrganisations(
      context,
      {},
      {
        request: () => http.get<OrganisationStructure>(STRUCTURE),
        async show(structure, _query, error) {
          // After an error the tree and the selection stay as they were.
          if (error) return;
          context.dispatch(FetchedOrganisations(structure));
          // Comes after the tree has been dispatched, because the key is looked up in the stored
          // tree.
          await context.dispatch(SelectOrganisation(ROOT_KEY));
        },
      },
    );
  },

  /** Tells whether they are there now. */
  async FetchOrganisationsByCcgId(context: HandlerContext<{ ccgId: Id }>, { ccgId }: { ccgId: Id }): Promise<boolean> {
    const root = organisationRoot(context);
    context.dispatchMe({ ccgId });
    // Children that are there are not fetched again. An empty list counts as not loaded, so a
    // group that holds nothing is asked for each time. Keys are text: the id 12 is compared as
    // "12".
    if (root?.children.find(({ key }) => key === String(ccgId))?.children?.length) return true;
    const answer = await attempt(context, () => http.get<OrganisationStructure>(STRUCTURE, { ccgId }));
    if (answer) await context.dispatch(UserManagementActions.Actions.FetchedOrganisationsByCcgId(answer));
    return answer !== undefined;
  },

  /** Whoever asks for it waits, and hears of a failure. */
  async FetchOrganisationsAll(context: HandlerContext): Promise<void> {
    const isLatest = claimTree();
    context.dispatchMe();
    // Called without `attempt`, so a rejection reaches the caller and the dispatch below is
    // skipped.
    const structure = await http.get<OrganisationStructure>(STRUCTURE, { isFetchAll: true });
    if (isLatest()) await context.dispatch(UserManagementActions.Actions.FetchedOrganisations(structure));
  },

  FetchedOrganisations: SimpleAction<OrganisationStructure>(),
  FetchedOrganisationsByCcgId: SimpleAction<OrganisationStructure>(),

  async SelectOrganisation(context: HandlerContext<SelectedOrganisation | null>, key: string): Promise<void> {
    // Asked before anything changes: if the user stays with their unsaved work, selection, search
    // and editor are left alone.
    if (!(await mayLeave(UNSAVED_USER))) return;
    const { SearchUsers, SelectUser } = UserManagementActions.Actions;
    // Joined before the search begins, so that the check after it can tell whether the editor has
    // been claimed in the meantime.
    const isStillOpen = claimEditor.join();
    const root = organisationRoot(context);
    // An unknown key, or a tree that is not loaded, selects null; the search below then ends
    // without a request.
    context.dispatchMe((root && recursiveSearch(root, key)) ?? null);
    // Reads the selection just dispatched. The offset returns to 0 because a position in the
    // former branch means nothing in this one.
    await context.dispatch(SearchUsers({ offset: 0 }));
    // Dispatched without a user, and skipped if the editor was claimed while the search ran, so a
    // user opened meanwhile is not replaced.
    if (isStillOpen()) await context.dispatch(SelectUser());
  },

  UpdateSearchKeyword: SimpleAction<string>(),

  async SearchUsers(
    context: HandlerContext<{ offset: number }>,
    { offset = 0 }: { offset?: number } = {},
  ): Promise<void> {
    const search = managementState(context);
    const organisation = search.get("selectedOrg")?.key;
    context.dispatchMe({ offset });
    // Only a missing selection ends the search here; the root has a key of its own and is searched
    // like any branch.
    if (organisation === undefined) return;
    const page = { offset, max: search.get("searchMax") };
    await loadUsers(
      context,
      { organisation, keyword: search.get("searchKeyword"), ...page },
      {
        // The key goes into the address and the rest into the query. For the root the address ends
        // after `organisations/`.
        request: ({ organisation: key, ...query }) =>
          http.query<UserSearchPage>(`/api/admin/users/organisations/${key === ROOT_KEY ? "" : keyPath(key)}`, query),
        // Later spreads win: the server's fields replace the defaults, and an answer without
        // `users` or `count` becomes an empty page that keeps the offset and size asked for.
        show: (found) =>
          context.dispatch(UserManagementActions.Actions.FetchedUsers({ users: [], count: 0, ...page, ...found })),
      },
    );
  },

  FetchedUsers: SimpleAction<UserSearchPage>(),
};
