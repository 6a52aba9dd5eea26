import { attempt, onConflict } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import type { OrganisationUserEntry } from "../../../common/records/administration/OrganisationUser";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { html } from "../../../common/utils/texts/markup";
import { validEmail, validMobilePhone } from "../../../common/utils/validate";
import { organisationRoot, selectedUser } from "../../utils/managementState";
import { claimEditor, fetchDetails, saveFields, type UserAnswer } from "../editor";
import { UserManagementActions } from ".";

const NEW_USER: OrganisationUserEntry = { id: null, isDoctor: false, isSpecialist: false, permissions: [] };

/** Who is in the editor, and what is typed there. */
export const userHandlers = {
  /** Nobody closes the editor. Tells whether the user is shown now. */
  async SelectUser(context: HandlerContext, user?: OrganisationUserEntry): Promise<boolean> {
    const { FetchOrganisationsAll, SelectedUser } = UserManagementActions.Actions;
    const isLatest = claimEditor();
    context.dispatchMe();
    if (!user) {
      await context.dispatch(SelectedUser(null));
      return true;
    }
    const details = await attempt(context, async () => {
      // Roles and rights are given at any organisation.
      if (!organisationRoot(context)?.isFetchedAll) await context.dispatch(FetchOrganisationsAll());
      if (user.id === null) return user;
      return fetchDetails(user.id);
    });
    if (!details || !isLatest()) return false;
    await context.dispatch(SelectedUser(details));
    return true;
  },

  SelectedUser: SimpleAction<OrganisationUserEntry | null>(),

  async CreatingUser(context: HandlerContext): Promise<void> {
    const { EditingUser, SelectUser } = UserManagementActions.Actions;
    if (await context.dispatch(SelectUser(NEW_USER))) await context.dispatch(EditingUser());
  },

  EditingUser: SimpleAction(),
  CancelEditingUser: SimpleAction(),
  UpdateUserField: SimpleAction<Partial<OrganisationUserEntry>>(),

  async SaveUser(context: HandlerContext): Promise<void> {
    const user = selectedUser(context);
    if (!user) return;
    const username = user.get("username")?.trim();
    const phoneNumber = user.get("phoneNumber");
    const { ShowAlert } = UIActions.Actions;
    if (!validEmail(username)) return context.dispatch(ShowAlert(UNKNOWN_DOMAIN));
    if (phoneNumber && !validMobilePhone(phoneNumber)) return context.dispatch(ShowAlert(INVALID_NUMBER));
    context.dispatchMe();
    await saveFields(
      context,
      () =>
        http.post<UserAnswer>(path`/api/admin/users/${user.get("id") ?? ""}`, {
          username,
          email: username,
          phoneNumber,
          firstName: user.get("firstName"),
          surname: user.get("surname"),
          smartCardUuid: user.get("smartCardUuid"),
        }),
      onConflict(NAME_IN_USE),
    );
  },

  SavedUser: SimpleAction<UserAnswer>(),
};

const UNKNOWN_DOMAIN = html`<div class="text-center">The e-mail address does not belong to one of the supported NHS mail domain.</div>`;
const INVALID_NUMBER = html`<div class="text-center">The phone number is invalid. Please check the format again.</div>`;
const NAME_IN_USE = html`<div class="text-center">The email/username has already been used by another user.</div>`;
