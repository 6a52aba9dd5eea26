import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { selectedUser } from "../../utils/managementState";
import { keyPath } from "../../utils/organisationTree";
import { changeUser, saveUser, type UserAnswer } from "../editor";
import { UserManagementActions } from ".";

/** By its key in the tree of organisations. */
type Organisation = { key: string };
type RolesThere = Organisation & { roles: string[] };
type SystemPermissions = { type: "system"; permissions: string[] };

type Part = "associations" | "roles" | "admin";

const addressOf = (context: Pick<HandlerContext, "currentState">, part: Part, key: string): string =>
  path`/api/admin/users/${selectedUser(context)?.get("id") ?? ""}/${part}/` + keyPath(key);

/** All that the user has there from now on. Tells whether it was given. */
const giving =
  (part: Part) =>
  async (context: HandlerContext<RolesThere>, given: RolesThere): Promise<boolean> => {
    const { key, roles } = given;
    const address = addressOf(context, part, key);
    context.dispatchMe(given);
    return saveUser(context, () => http.post<UserAnswer>(address, { roles }));
  };

/** What the user in the editor is for organisations, and may do there. */
export const roleHandlers = {
  /** Tells whether the user belongs there now. */
  async AddToClinicalEntity(context: HandlerContext<Organisation>, { key }: Organisation): Promise<boolean> {
    const address = addressOf(context, "associations", key);
    context.dispatchMe({ key });
    return saveUser(context, () => http.post<UserAnswer>(address));
  },

  async RemoveFromClinicalEntity(context: HandlerContext<Organisation>, { key }: Organisation): Promise<void> {
    const address = addressOf(context, "associations", key);
    context.dispatchMe({ key });
    await saveUser(context, () => http.delete<UserAnswer>(address));
  },

  UpdateRolesOfClinicalEntity: giving("roles"),
  AddToAdministrativeEntity: giving("admin"),
  /** Without any, the user administers nothing there any more. */
  UpdateRolesOfAdministrativeEntity: giving("admin"),

  async GrantSystemPermission(context: HandlerContext<SystemPermissions>, given: SystemPermissions): Promise<void> {
    const { SearchUsers, SelectUser } = UserManagementActions.Actions;
    const address = path`/api/admin/admins/${selectedUser(context)?.get("id") ?? ""}/systemPermissions`;
    context.dispatchMe(given);
    await changeUser(
      context,
      () => http.postJson<UserAnswer>(address, given),
      ({ user }) => context.dispatch(SelectUser(user)),
    );
    await context.dispatch(SearchUsers());
  },
};
