/*
 * Handles the accounts, administrators and specialists of a service: creating, inviting, linking,
 * searching, retitling and removing them. Most changes run the same way: the handler builds the
 * address, dispatches its own action with what concerns the state, and gives `change` the request
 * together with the actions that are to follow. Creating and removing also pass `pastFailure` a
 * second look at the server, for a request that failed although it was carried out.
 * `ServiceActions.Actions` is read inside functions throughout, thus when a handler runs and not
 * while the module loads.
 */
import { isToldByThePage } from "../../../common/actions/attempt";
import { notSent } from "../../../common/actions/lostAnswers";
import { pastFailure } from "../../../common/actions/pastFailure";
import { accountsAt } from "../../../common/actions/people/accounts";
import { type NewTitle, notCompletedThen } from "../../../common/actions/people/jobTitle";
import { type FoundPeople, findPeople, type PeopleSearch, searching } from "../../../common/actions/people/search";
import { UIActions } from "../../../common/actions/UIActions";
import type { UserEntry } from "../../../common/records/people/UserEntry";
import type { Id } from "../../../common/records/people/UserRecord";
import { failureOf, http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { html } from "../../../common/utils/texts/markup";
import type { ServicePageState } from "../../store";
import { type Department, departmentAddress, ownServiceAddress } from "../../utils/managedService";
import { change } from "../change";
import { findCreated } from "../findCreated";
import { latestPeople } from "../latestPeople";
import { ServiceActions } from ".";

export type UserColumn = "surname" | "introduction";

/** An account that is about to be created. What a select has chosen is a text: "true", "false" or none yet. */
export type NewServiceUser = Department & {
  firstName: string;
  surname: string;
  /** Also the name that the user signs in with. */
  email: string;
  /** The job title. */
  introduction: string;
  /**
   * A caller may open the form with a real boolean, as in `CreatingServiceUser({ specialist: true
   * })`, whereas a select writes a text. Whoever reads these fields has to expect both, and
   * "false" is truthy.
   */
  specialist: boolean | string;
  administrative: boolean | string;
  reporting: boolean | string;
  /** Reports may name patients. */
  pid: boolean | string;
  /** The invitation goes out at once. */
  invitation: boolean | string;
};

type Colleague = Department & { userId: Id };
type Invitation = Department & { id: Id };
/**
 * What the action itself carries. The hospital is needed for the address alone and is added in the
 * handler's parameter.
 */
type Leaving = { departmentId: Id; doctorId: Id };

/** The service's specialists and administrators. */
export const peopleHandlers = {
  ...accountsAt(
    departmentAddress,
    (): DeferredAction<unknown> => ServiceActions.Actions.FetchService(),
    (context) => latestPeople(ownServiceAddress(context)),
  ),

  ToggleSort: SimpleAction<{ key: "admin" | "specialist"; column: UserColumn }>(),

  CreatingServiceUser: SimpleAction<Partial<NewServiceUser> | undefined>(),
  CancelCreatingServiceUser: SimpleAction(),
  UpdateCreatingServiceUserFields: SimpleAction<Partial<NewServiceUser> & { roles?: Iterable<Id> }>(),

  // Takes no arguments: the account is the draft in `newSpecialist`, which CreatingServiceUser and
  // UpdateCreatingServiceUserFields have filled before.
  async CreateServiceUser(context: HandlerContext): Promise<void> {
    const { CancelCreatingServiceUser, FetchRoster, FetchService } = ServiceActions.Actions;
    const user = context.currentState<ServicePageState>().get("service").get("newSpecialist");
    // Without a draft there is nothing to send, and no action is dispatched either.
    if (!user) return;
    // `toJSON` converts the outer level only, so `roles` can still be a collection. It is taken
    // out here and spread into an array for the body, while the two ids go into the address.
    const { hospitalId, departmentId, roles, ...fields } = user.toJSON();
    const address = departmentAddress({ hospitalId, departmentId });
    // The password is made within the request and is not among the fields that `findCreated`
    // compares with, so the look for the account can't depend on it.
    const create = (): Promise<unknown> =>
      http.post(`${address}/users`, { ...fields, roles: [...roles], password: throwAwayPassword() });
    context.dispatchMe();
    // The draft is cancelled as a follow-up of the request and not before it, so that a refused
    // account keeps what was typed.
    await change(
      context,
      () => pastFailure(create, () => findCreated(address, { ...fields, roles })),
      [CancelCreatingServiceUser(), FetchService(), FetchRoster()],
      notCreated,
    );
  },

  InvitingAdmin: SimpleAction(),
  CancelInvitingAdmin: SimpleAction(),
  SelectUserToInviteAsAdmin: SimpleAction<UserEntry | null | undefined>(),

  SearchForUsers: searching(
    "/api/admin/personnel/public",
    (found): DeferredAction<unknown> => ServiceActions.Actions.SearchedUsers(found),
  ),
  SearchedUsers: SimpleAction<FoundPeople>(),

  async AssociateAdminWithService(context: HandlerContext<Colleague>, colleague: Colleague): Promise<void> {
    const { CancelInvitingAdmin, FetchService } = ServiceActions.Actions;
    const address = departmentAddress(colleague) + path`/admins/${colleague.userId}`;
    context.dispatchMe(colleague);
    // The roster is not fetched here, unlike after the linking of a specialist below.
    await change(context, () => http.post(address), [CancelInvitingAdmin(), FetchService()]);
  },

  InvitingSpecialist: SimpleAction(),
  CancelInvitingSpecialist: SimpleAction(),
  SelectUserToInviteAsSpecialist: SimpleAction<UserEntry | null | undefined>(),

  // The result goes one of two ways: to the callback, as the options of the field that asked, or
  // into the state by SearchedSpecialists. With a callback the state never gets the people found.
  async SearchForSpecialists(context: HandlerContext<string>, { keyword, callback }: PeopleSearch): Promise<void> {
    context.dispatchMe(keyword);
    const found = await findPeople(context, "/api/admin/specialists/public", keyword);
    // Without a result neither the callback is called nor the state changed.
    if (!found) return;
    if (callback) callback({ options: found.items });
    else await context.dispatch(ServiceActions.Actions.SearchedSpecialists(found));
  },

  SearchedSpecialists: SimpleAction<FoundPeople>(),

  // The roles are split off because they belong in the body of the request; the action and the
  // address get by with the ids.
  async AssociateSpecialistWithService(
    context: HandlerContext<Colleague>,
    { roles, ...colleague }: Colleague & { roles: Id[] },
  ): Promise<void> {
    const { CancelInvitingSpecialist, FetchRoster, FetchService } = ServiceActions.Actions;
    const address = departmentAddress(colleague) + path`/specialists/${colleague.userId}`;
    context.dispatchMe(colleague);
    await change(context, () => http.post(address, { roles }), [
      CancelInvitingSpecialist(),
      FetchService(),
      FetchRoster(),
    ]);
  },

  // The e-mail address serves the message alone. The server gets the user's id in the address and
  // no body.
  async ResendUserInvitation(
    context: HandlerContext<Invitation>,
    { email, ...invitation }: Invitation & { email: string },
  ): Promise<void> {
    const address = departmentAddress(invitation) + path`/users/${invitation.id}/invitation`;
    const message = html`<p class="text-center">An e-mail invitation has been sent to the user's mailbox at ${email}.</p>`;
    context.dispatchMe(invitation);
    // The message is built now but handed over as a follow-up, so that it doesn't report an
    // invitation before the request has been answered.
    const followUps = [
      UIActions.Actions.ShowAlert({ message, numberMingling: false }),
      ServiceActions.Actions.FetchService(),
    ];
    await change(context, () => http.post(address), followUps, notSent);
  },

  /** The title that a specialist has in this service. */
  async UpdateSpecialistJobTitle(
    context: HandlerContext<{ specialistId: Id; introduction: string }>,
    { specialistId, introduction, onRefused }: { specialistId: Id } & NewTitle,
  ): Promise<void> {
    const { FetchRoster, FetchService } = ServiceActions.Actions;
    context.dispatchMe({ specialistId, introduction });
    // The address is that of the managed service, so callers pass no hospital or department.
    // `onRefused` lets the caller react when the title was not accepted.
    await change(
      context,
      () => http.post(ownServiceAddress(context) + path`/specialists/${specialistId}/title`, { introduction }),
      [FetchService(), FetchRoster()],
      notCompletedThen(onRefused),
    );
  },

  async UnlinkSpecialistFromService(
    context: HandlerContext<Leaving>,
    { hospitalId, departmentId, doctorId }: Leaving & Department,
  ): Promise<void> {
    const service = departmentAddress({ hospitalId, departmentId });
    const send = () => http.delete<unknown>(service + path`/specialists/${doctorId}`);
    // True once nobody in the latest list has this id, which holds for an empty list too: the last
    // specialist may have left. For doctor 12 a list of 12 and 15 gives `undefined`, which
    // confirms nothing, and a list of 15 alone gives true.
    const isGone = async () => (await latestPeople(service)).every(({ id }) => id !== doctorId) || undefined;
    context.dispatchMe({ departmentId, doctorId });
    await change(context, () => pastFailure(send, isGone));
  },

  /** The page's address names the tab. */
  async SelectAdminTab(context: HandlerContext<string>, tab: string): Promise<void> {
    // The order counts: the tab changes last, when the service has been asked for and the address
    // is updated. If one of these steps throws, the former tab stays.
    await context.dispatch(ServiceActions.Actions.FetchService());
    await context.updateHistory(path`/admin/${tab}`);
    await context.dispatchMe(tab);
  },
};

/** Nobody signs in with it: new users choose their own when they set up the account. */
function throwAwayPassword(): string {
  // 16 random bytes become 32 digits. The padding keeps two digits for each byte: 5 becomes "05",
  // and without it the length would vary.
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("");
}

/**
 * The text for an account that could not be created. `undefined` adds none where the page itself
 * has told of the failure. A 409 means that the e-mail address is taken; whatever else went wrong,
 * with or without a status, gets the general text.
 */
function notCreated(error: unknown): string | undefined {
  if (isToldByThePage(error)) return undefined;
  return failureOf(error).status === 409
    ? "There is already a user registered with the given e-mail address."
    : "There was an error creating a new account. Please try again later.";
}
