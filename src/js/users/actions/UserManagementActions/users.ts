/*
 * Brings a user into the editor and saves what is typed there. Selecting claims the editor,
 * fetches the full record and hands it to the state; creating goes the same way with an entry
 * whose id is null. Saving checks the fields, merges them with what the server holds by now and
 * posts them through `saveUser`. As another user may be chosen during a wait, both look again
 * before they go on.
 */
import { attempt, onConflict } from "../../../common/actions/attempt";
import { overLatest } from "../../../common/actions/overLatest";
import { pastFailure } from "../../../common/actions/pastFailure";
import { UIActions } from "../../../common/actions/UIActions";
import type { OrganisationUserEntry } from "../../../common/records/administration/OrganisationUser";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { mapOf, plain } from "../../../common/utils/store/persistent";
import { centred } from "../../../common/utils/texts/markup";
import { validEmail, validMobilePhone } from "../../../common/utils/validate";
import type { UserFields } from "../../reducers/userManagement";
import { managementState, organisationRoot, selectedUser } from "../../utils/managementState";
import { claimEditor, fetchDetails, saveUser, type UserAnswer } from "../editor";
import { findSaved } from "../findSaved";
import { UserManagementActions } from ".";

const NEW_USER: OrganisationUserEntry = { id: null, isDoctor: false, isSpecialist: false, permissions: [] };

/** Who is in the editor, and what is typed there. */
export const userHandlers = {
  /** Nobody closes the editor. Tells whether the user is shown now. */
  async SelectUser(context: HandlerContext, user?: OrganisationUserEntry): Promise<boolean> {
    const { FetchOrganisationsAll, SelectedUser } = UserManagementActions.Actions;
    // Comes before the first wait, and also when the editor is only emptied: an older call that is
    // still fetching then finds itself outdated and shows nothing.
    const isLatest = claimEditor();
    context.dispatchMe();
    if (!user) {
      await context.dispatch(SelectedUser(null));
      return true;
    }
    const details = await attempt(context, async () => {
      // Roles and rights are given at any organisation.
      if (!organisationRoot(context)?.isFetchedAll) await context.dispatch(FetchOrganisationsAll());
      // A new user has no record to fetch yet.
      if (user.id === null) return user;
      return fetchDetails(user.id);
    });
    // Nothing came if the fetch failed, which `attempt` has told already.
    if (!details || !isLatest()) return false;
    await context.dispatch(SelectedUser(details));
    return true;
  },

  SelectedUser: SimpleAction<OrganisationUserEntry | null>(),

  async CreatingUser(context: HandlerContext): Promise<void> {
    const { EditingUser, SelectUser } = UserManagementActions.Actions;
    // After a failed fetch or another choice meanwhile, `SelectUser` gives false; editing would
    // then begin on the wrong user or on none.
    if (await context.dispatch(SelectUser(NEW_USER))) await context.dispatch(EditingUser());
  },

  EditingUser: SimpleAction(),
  CancelEditingUser: SimpleAction(),
  /** `before`: what these fields held when they were first touched, if that is not what they hold now. */
  UpdateUserField: SimpleAction<UserFields & { before?: UserFields }>(),

  async SaveUser(context: HandlerContext): Promise<void> {
    const user = selectedUser(context);
    if (!user) return;
    const username = user.get("username")?.trim();
    const phoneNumber = user.get("phoneNumber");
    const { ShowAlert } = UIActions.Actions;
    if (!validEmail(username)) return context.dispatch(ShowAlert(UNKNOWN_DOMAIN));
    // An empty number passes, since it may be left out.
    if (phoneNumber && !validMobilePhone(phoneNumber)) return context.dispatch(ShowAlert(INVALID_NUMBER));
    context.dispatchMe();
    const id = user.get("id");
    const typed = plain<OrganisationUserEntry>(user) as OrganisationUserEntry;
    // An existing user is merged from three versions: what the server has now, what the fields
    // held when first touched, and what is typed. Laying `typedOver` over the typed record gives
    // the second one, so a field nobody touched counts as unchanged.
    const fields =
      id === null
        ? fieldsOf(typed)
        : await overLatest(context, {
            fetch: async () => fieldsOf(await fetchDetails(id)),
            stored: fieldsOf({ ...typed, ...managementState(context).get("typedOver") }),
            edited: fieldsOf(typed),
            labels: LABELS,
          });
    // Somebody else may have been chosen meanwhile.
    if (!fields || selectedUser(context)?.get("id") !== id) return;
    // For a new user the id becomes "", and the address ends in "/users/".
    const save = () =>
      http.post<UserAnswer>(path`/api/admin/users/${id ?? ""}`, { ...fields.toJSON(), email: fields.get("username") });
    // A name may be in use because an earlier request of this very user did arrive and only its
    // answer was lost. `findSaved` finds that record, and the save counts as done.
    await saveUser(context, () => pastFailure(save, () => findSaved(id, fields.toJSON())), {
      failure: onConflict(NAME_IN_USE),
      // More may be typed until the server has it.
      sent: user,
    });
  },

  SavedUser: SimpleAction<UserAnswer>(),
};

const fieldsOf = ({ username, phoneNumber, firstName, surname, smartCardUuid }: UserFields) =>
  mapOf({ username: username?.trim(), phoneNumber, firstName, surname, smartCardUuid });

const LABELS = {
  username: "Username / E-mail Address",
  phoneNumber: "Mobile number",
  smartCardUuid: "NHS User UUID",
};

/**
 * These texts may stand below the handlers, as they are read only when `SaveUser` runs.
 */
const UNKNOWN_DOMAIN = centred("The e-mail address does not belong to one of the supported NHS mail domain.");
const INVALID_NUMBER = centred("The phone number is invalid. Please check the format again.");
const NAME_IN_USE = centred("The email/username has already been used by another user.");
