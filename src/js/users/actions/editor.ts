import { attempt, type FailureText } from "../../common/actions/attempt";
import { isRefusal } from "../../common/actions/changesTo";
import { refreshOwn } from "../../common/actions/people/rights";
import { placeOnScreen } from "../../common/actions/placeOnScreen";
import type { OrganisationUserEntry } from "../../common/records/administration/OrganisationUser";
import type { Id } from "../../common/records/people/UserRecord";
import { http } from "../../common/utils/server/http";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { EditedUser } from "../reducers/userManagement";
import { managementState, selectedUser } from "../utils/managementState";
import { UserManagementActions } from "./UserManagementActions";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

export type UserAnswer = { user: OrganisationUserEntry };

/** As the user is by now. */
export const fetchDetails = (userId: Id) => http.query<OrganisationUserEntry>("/api/admin/users/details", { userId });

/** One user is looked after at a time. */
export const claimEditor = placeOnScreen();

/** Somebody else may have been chosen by the time the server answers. */
function inEditor(context: Context): () => boolean {
  const isLatest = claimEditor.join();
  const id = selectedUser(context)?.get("id");
  return () => isLatest() && selectedUser(context)?.get("id") === id;
}

let isChanging = false;

type ChangeOptions = {
  failure?: FailureText;
  /** The fields that the request saves; of what is being typed only the rest has to be kept. */
  sent?: EditedUser | null;
};

/**
 * One change at a time: a list of roles is made from what the former answer has brought, and by keyboard the next one
 * could be chosen before. `show` gets the answer as long as its user is still in the editor. What the server refuses,
 * somebody else may have changed before: the user is shown as they are by now.
 */
export async function changeUser<Answer>(
  context: Context,
  request: () => Promise<Answer>,
  show: (answer: Answer) => unknown,
  { failure, sent }: ChangeOptions = {},
): Promise<boolean> {
  if (isChanging) return false;
  isChanging = true;
  try {
    const isShown = inEditor(context);
    const id = selectedUser(context)?.get("id");
    let isRefused = false;
    const noteRefusal = (error: unknown): never => {
      isRefused = isRefusal(error);
      throw error;
    };
    const answer = await attempt(context, () => request().catch(noteRefusal), failure);
    if (answer && isShown()) await keepTyped(context, () => show(answer), sent);
    if (isRefused && id && isShown()) {
      await keepTyped(context, () => context.dispatch(UserManagementActions.Actions.SelectUser({ id })));
    }
    if (answer && id) await context.dispatch(refreshOwn(context, id));
    return answer !== undefined;
  } finally {
    isChanging = false;
  }
}

/** What is being typed stays in its fields while the record around it is replaced. */
async function keepTyped(context: Context, replace: () => unknown, sent?: EditedUser | null): Promise<void> {
  const { EditingUser, UpdateUserField } = UserManagementActions.Actions;
  const [user, typedOver] = [selectedUser(context), managementState(context).get("typedOver")];
  const typed = user?.filter((text, name) => name in typedOver && text !== sent?.get(name));
  await replace();
  const newId = selectedUser(context)?.get("id");
  // A new user has just got theirs.
  if (!typed?.size || (user?.get("id") ?? newId) !== newId) return;
  context.dispatch(EditingUser());
  // What has just been saved was typed over itself by now.
  context.dispatch(UpdateUserField({ ...typed.toObject(), before: sent ? undefined : typedOver }));
}

/** Such a change, which the list of users shows, too. Tells whether it was made. */
export async function saveUser(
  context: Context,
  request: () => Promise<UserAnswer>,
  options?: ChangeOptions,
): Promise<boolean> {
  const { SavedUser, SearchUsers } = UserManagementActions.Actions;
  const isSaved = await changeUser(context, request, (answer) => context.dispatch(SavedUser(answer)), options);
  if (isSaved) await context.dispatch(SearchUsers());
  return isSaved;
}
