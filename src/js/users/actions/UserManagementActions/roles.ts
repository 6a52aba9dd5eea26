import { faultOf } from "../../../common/actions/attempt";
import { pastFailure } from "../../../common/actions/pastFailure";
import type { OrganisationUserEntry } from "../../../common/records/administration/OrganisationUser";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { withChoices } from "../../../common/utils/store/withChoices";
import { clinicalEntityAt, clinicalRolesAt } from "../../utils/clinicalRoles";
import { selectedUser } from "../../utils/managementState";
import { keyPath } from "../../utils/organisationTree";
import { nameInSystem } from "../../utils/permissions";
import { rightsAt, systemRights, withoutLooseRights } from "../../utils/rights";
import { changeUser, fetchDetails, saveUser, type UserAnswer } from "../editor";
import { UserManagementActions } from ".";

/** By its key in the tree of organisations. */
type Organisation = { key: string };
type RolesThere = Organisation & { roles: string[] };
type SystemPermissions = { type: "system"; permissions: string[] };

type Part = "associations" | "roles" | "admin";

const addressOf = (context: Pick<HandlerContext, "currentState">, part: Part, key: string): string =>
  path`/api/admin/users/${selectedUser(context)?.get("id") ?? ""}/${part}/` + keyPath(key);

/**
 * The server takes a list for all that the user has from now on. What was given or taken away here is put over the one
 * that holds by now; `listIn` finds it in a record.
 */
function latestList(context: Pick<HandlerContext, "currentState">, listIn: (user: OrganisationUserEntry) => string[]) {
  const user = plain<OrganisationUserEntry>(selectedUser(context));
  return async (chosen: string[]): Promise<string[]> => {
    if (!user?.id) return chosen;
    return withChoices(listIn(await fetchDetails(user.id)), listIn(user), chosen);
  };
}

/** Tells whether it was given. `settle` also hears what was on the screen before. */
const giving =
  (
    part: Part,
    listAt: (user: OrganisationUserEntry, key: string) => string[],
    settle = (roles: string[], _former: string[]) => roles,
  ) =>
  async (context: HandlerContext<RolesThere>, given: RolesThere): Promise<boolean> => {
    const { key, roles } = given;
    const address = addressOf(context, part, key);
    const user = plain<OrganisationUserEntry>(selectedUser(context));
    const former = user ? listAt(user, key) : [];
    const latestWith = latestList(context, (latest) => listAt(latest, key));
    context.dispatchMe(given);
    const give = async () => http.post<UserAnswer>(address, { roles: settle(await latestWith(roles), former) });
    return saveUser(context, give, { failure: faultOf });
  };

/** The user, if they belong to the organisation by now, or no longer do: whichever is wanted. */
function whoBelongs(context: Pick<HandlerContext, "currentState">, key: string, isWanted: boolean) {
  const id = selectedUser(context)?.get("id") ?? "";
  return async (): Promise<UserAnswer | undefined> => {
    const user = await fetchDetails(id);
    return Boolean(clinicalEntityAt(user, key)) === isWanted ? { user } : undefined;
  };
}

/** What the user in the editor is for organisations, and may do there. */
export const roleHandlers = {
  /** Tells whether the user belongs there now. */
  async AddToClinicalEntity(context: HandlerContext<Organisation>, { key }: Organisation): Promise<boolean> {
    const address = addressOf(context, "associations", key);
    context.dispatchMe({ key });
    return saveUser(context, () => pastFailure(() => http.post<UserAnswer>(address), whoBelongs(context, key, true)));
  },

  async RemoveFromClinicalEntity(context: HandlerContext<Organisation>, { key }: Organisation): Promise<void> {
    const address = addressOf(context, "associations", key);
    context.dispatchMe({ key });
    await saveUser(context, () => pastFailure(() => http.delete<UserAnswer>(address), whoBelongs(context, key, false)));
  },

  UpdateRolesOfClinicalEntity: giving("roles", clinicalRolesAt),
  AddToAdministrativeEntity: giving("admin", rightsAt),
  /** Without any, the user administers nothing there any more. */
  UpdateRolesOfAdministrativeEntity: giving("admin", rightsAt, withoutLooseRights),

  async GrantSystemPermission(context: HandlerContext<SystemPermissions>, given: SystemPermissions): Promise<void> {
    const { SearchUsers, SelectUser } = UserManagementActions.Actions;
    const address = path`/api/admin/admins/${selectedUser(context)?.get("id") ?? ""}/systemPermissions`;
    const latestWith = latestList(context, (user) => systemRights(user).map(nameInSystem));
    context.dispatchMe(given);
    await changeUser(
      context,
      async () => {
        const permissions = await latestWith(given.permissions);
        return http.postJson<UserAnswer>(address, { ...given, permissions });
      },
      ({ user }) => context.dispatch(SelectUser(user)),
      { failure: faultOf },
    );
    await context.dispatch(SearchUsers());
  },
};
