/*
 * Carries out what administrators change about how one user signs in. The handlers build a request
 * that answers with the user and hand it to `saveUser` or `changeUser`, which run it. Switches
 * pass through `turned` first, because their requests do not name the wanted position: it gives
 * `switchTo` a way to read the present one as well as a way to turn it.
 */
import { faultOf } from "../../../common/actions/attempt";
import { notify } from "../../../common/actions/notify";
import { switchTo } from "../../../common/actions/switchTo";
import type { OrganisationUserEntry } from "../../../common/records/administration/OrganisationUser";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { selectedUser } from "../../utils/managementState";
import { changeUser, fetchDetails, saveUser, type UserAnswer } from "../editor";
import { UserManagementActions } from ".";

type Person = { id: Id };

/**
 * Each name serves twice: as the field read from the fetched user and, in the actions, as the
 * property with the wanted position.
 */
type Switch = "enabled" | "canSmartCardAuthentication" | "sendOnBoardingReminder";

/** The user with the switch as it is wanted, or as it is by now. */
async function turned(id: Id, name: Switch, isWanted: boolean, turn: () => Promise<UserAnswer>): Promise<UserAnswer> {
  // Holds only the id until one of the callbacks below replaces it, so the result is the user from
  // whichever answered last.
  let user: OrganisationUserEntry = { id };
  await switchTo(isWanted, {
    async isOn() {
      // Asks the server rather than the store, which may be behind. A missing field counts as off.
      user = await fetchDetails(id);
      return Boolean(user[name]);
    },
    async turn() {
      ({ user } = await turn());
    },
  });
  return { user };
}

/** The address of the user's own turns the switch of this name. */
const switching =
  <Name extends Switch>(name: Name, address: string) =>
  async (context: HandlerContext<Person>, { id, [name]: isWanted }: Person & Record<Name, boolean>): Promise<void> => {
    // The action is dispatched before the request and carries the id alone, not the wanted
    // position.
    context.dispatchMe({ id });
    // Nothing but the id and the address is sent, so repeating this request could turn the switch
    // back.
    const turn = () => http.post<UserAnswer>(path`/api/admin/users/${id}/${address}`);
    await saveUser(context, () => turned(id, name, isWanted, turn), { failure: faultOf });
  };

/** Whether, and how, somebody can sign in. */
export const accountHandlers = {
  async ResendUserInvitation(context: HandlerContext<Person>, { id }: Person): Promise<void> {
    context.dispatchMe({ id });
    await saveUser(context, () => http.post<UserAnswer>(path`/api/admin/users/${id}/invitations`));
  },

  /** Turned off, the account is closed to its user. */
  ToggleAccount: switching("enabled", "status"),
  ToggleSmartCardAuthentication: switching("canSmartCardAuthentication", "smartcard"),

  async ChangeAccountType(
    context: HandlerContext<Pick<OrganisationUserEntry, "type">>,
    { type }: Pick<OrganisationUserEntry, "type">,
  ): Promise<void> {
    // The action brings only the type, so the id is that of the user selected in the store, read
    // before the action is dispatched.
    const id = selectedUser(context)?.get("id") ?? "";
    context.dispatchMe({ type });
    await saveUser(context, () => http.post<UserAnswer>(path`/api/admin/users/${id}/type`, { type }));
  },

  async SetSendOnBoardingReminder(
    context: HandlerContext,
    { id, sendOnBoardingReminder }: Person & { sendOnBoardingReminder: boolean },
  ): Promise<void> {
    // A GET that changes something on the server, hence marked as not repeatable.
    const turn = () =>
      http.get<UserAnswer>(path`/user/${id}/updateSendOnBoardingReminder`, undefined, { repeatable: false });
    // Unlike the switches above, this one selects the user from the answer itself, through the
    // callback.
    await changeUser(
      context,
      () => turned(id, "sendOnBoardingReminder", sendOnBoardingReminder, turn),
      ({ user }) => context.dispatch(UserManagementActions.Actions.SelectUser(user)),
    );
  },

  async UnlockUserAccount(context: HandlerContext<{ userId: Id }>, { userId }: { userId: Id }): Promise<void> {
    context.dispatchMe({ userId });
    // The result tells whether the change went through; without this check a failed attempt would
    // also announce an unlocked account.
    const isUnlocked = await changeUser(
      context,
      () => http.delete<UserAnswer>(path`/api/admin/unlockSystemUser/${userId}`),
      ({ user }) => context.dispatch(UserManagementActions.Actions.SelectUser(user)),
      { failure: faultOf },
    );
    if (!isUnlocked) return;
    await notify("success", "The account has now been unlocked.", { seconds: 10 });
  },
};
