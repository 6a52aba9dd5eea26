import { attempt, type FailureText } from "../../common/actions/attempt";
import { refreshOwn } from "../../common/actions/people/rights";
import { placeOnScreen } from "../../common/actions/placeOnScreen";
import type { OrganisationUserEntry } from "../../common/records/OrganisationUser";
import type { HandlerContext } from "../../common/utils/buildActions";
import { plain } from "../../common/utils/persistent";
import { managementState, selectedUser } from "../utils/managementState";
import { UserManagementActions } from "./UserManagementActions";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

export type UserAnswer = { user: OrganisationUserEntry };

/** One user is looked after at a time. */
export const claimEditor = placeOnScreen();

/** Somebody else may have been chosen by the time the server answers. */
function inEditor(context: Context): () => boolean {
  const isLatest = claimEditor.join();
  const id = selectedUser(context)?.get("id");
  return () => isLatest() && selectedUser(context)?.get("id") === id;
}

let isChanging = false;

/**
 * One change at a time: a list of roles is made from what the former answer has brought, and by keyboard the next one
 * could be chosen before. `show` gets the answer as long as its user is still in the editor.
 */
async function change<Answer>(
  context: Context,
  request: () => Promise<Answer>,
  show: (answer: Answer) => unknown,
  failure?: FailureText,
): Promise<boolean> {
  if (isChanging) return false;
  isChanging = true;
  try {
    const isShown = inEditor(context);
    const id = selectedUser(context)?.get("id");
    const answer = await attempt(context, request, failure);
    if (answer && isShown()) await show(answer);
    if (answer && id) await context.dispatch(refreshOwn(context, id));
    return answer !== undefined;
  } finally {
    isChanging = false;
  }
}

/** Of the account, its roles or rights, which change by a press: what is being typed meanwhile stays in its fields. */
export function changeUser<Answer>(
  context: Context,
  request: () => Promise<Answer>,
  show: (answer: Answer) => unknown,
): Promise<boolean> {
  const { EditingUser, UpdateUserField } = UserManagementActions.Actions;
  return change(context, request, async (answer) => {
    const [id, typed] = [selectedUser(context)?.get("id"), typedFields(context)];
    await show(answer);
    if (!typed || selectedUser(context)?.get("id") !== id) return;
    context.dispatch(EditingUser());
    context.dispatch(UpdateUserField(typed));
  });
}

function typedFields(context: Context): Partial<OrganisationUserEntry> | undefined {
  const isEditing = managementState(context).get("editing");
  const user = selectedUser(context);
  if (!isEditing || !user?.get("changed")) return undefined;
  const { firstName, surname, username, email, phoneNumber, smartCardUuid } = plain<OrganisationUserEntry>(user);
  // The card's own number comes with the card.
  const card = user.get("canSmartCardAuthentication") && { smartCardUuid };
  return { firstName, surname, username, email, phoneNumber, ...card };
}

/** Such a change, which the list of users shows, too. */
export async function saveUser(context: Context, request: () => Promise<UserAnswer>): Promise<void> {
  const { SavedUser, SearchUsers } = UserManagementActions.Actions;
  if (await changeUser(context, request, (answer) => context.dispatch(SavedUser(answer)))) {
    await context.dispatch(SearchUsers());
  }
}

/** What was typed itself. */
export async function saveFields(
  context: Context,
  request: () => Promise<UserAnswer>,
  failure: FailureText,
): Promise<void> {
  const { SavedUser, SearchUsers } = UserManagementActions.Actions;
  if (await change(context, request, (answer) => context.dispatch(SavedUser(answer)), failure)) {
    await context.dispatch(SearchUsers());
  }
}
