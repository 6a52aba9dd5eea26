import { notify } from "../../../common/actions/notify";
import type { OrganisationUserEntry } from "../../../common/records/administration/OrganisationUser";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { selectedUser } from "../../utils/managementState";
import { changeUser, saveUser, type UserAnswer } from "../editor";
import { UserManagementActions } from ".";

type Person = { id: Id };

/** The address of the user's own that turns a switch, or does something about the account. */
const posting =
  (address: string) =>
  async (context: HandlerContext<Person>, { id }: Person): Promise<void> => {
    context.dispatchMe({ id });
    await saveUser(context, () => http.post<UserAnswer>(path`/api/admin/users/${id}/${address}`));
  };

/** Whether, and how, somebody can sign in. */
export const accountHandlers = {
  ResendUserInvitation: posting("invitations"),
  /** Turned off, the account is closed to its user. */
  ToggleAccount: posting("status"),
  ToggleSmartCardAuthentication: posting("smartcard"),

  async ChangeAccountType(
    context: HandlerContext<Pick<OrganisationUserEntry, "type">>,
    { type }: Pick<OrganisationUserEntry, "type">,
  ): Promise<void> {
    const id = selectedUser(context)?.get("id") ?? "";
    context.dispatchMe({ type });
    await saveUser(context, () => http.post<UserAnswer>(path`/api/admin/users/${id}/type`, { type }));
  },

  /** Turns the reminder on when it is off, and off when it is on. */
  async SetSendOnBoardingReminder(context: HandlerContext, { id }: Person): Promise<void> {
    await changeUser(
      context,
      () => http.get<UserAnswer>(path`/user/${id}/updateSendOnBoardingReminder`),
      ({ user }) => context.dispatch(UserManagementActions.Actions.SelectUser(user)),
    );
  },

  async UnlockUserAccount(context: HandlerContext<{ userId: Id }>, { userId }: { userId: Id }): Promise<void> {
    context.dispatchMe({ userId });
    const isUnlocked = await changeUser(
      context,
      () => http.delete<UserAnswer>(path`/api/admin/unlockSystemUser/${userId}`),
      ({ user }) => context.dispatch(UserManagementActions.Actions.SelectUser(user)),
    );
    if (!isUnlocked) return;
    await notify("success", "The account has now been unlocked.", { seconds: 10 });
  },
};
