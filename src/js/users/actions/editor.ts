import { attempt, type FailureText } from "../../common/actions/attempt";
import { refreshOwn } from "../../common/actions/people/rights";
import { placeOnScreen } from "../../common/actions/placeOnScreen";
import type { OrganisationUserEntry } from "../../common/records/OrganisationUser";
import type { HandlerContext } from "../../common/utils/buildActions";
import type { AdminPageState } from "../../vornalixAdmin/store";
import { UserManagementActions } from "./UserManagementActions";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

export type UserAnswer = { user: OrganisationUserEntry };

/** One user is looked after at a time. */
export const claimEditor = placeOnScreen();

export const selectedUser = ({ currentState }: Pick<Context, "currentState">) =>
  currentState<AdminPageState>().get("userManagement").get("selectedUser");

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
export async function changeUser<Answer>(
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

/** The list of users shows some of it, too. */
export async function saveUser(
  context: Context,
  request: () => Promise<UserAnswer>,
  failure?: FailureText,
): Promise<void> {
  const { SavedUser, SearchUsers } = UserManagementActions.Actions;
  if (await changeUser(context, request, (answer) => context.dispatch(SavedUser(answer)), failure)) {
    await context.dispatch(SearchUsers());
  }
}
