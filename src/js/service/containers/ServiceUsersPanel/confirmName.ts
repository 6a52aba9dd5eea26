/*
 * Asks the signed-in user to type their own name and resolves to whether it matched, so the caller
 * goes on only after true.
 */
import { prompted } from "../../../common/actions/prompted";
import { UIActions } from "../../../common/actions/UIActions";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Holding } from "../../../common/utils/store/holding";
import type { Message } from "../../../common/utils/texts/markup";
import { isSameName } from "../../../common/utils/texts/searchText";

const NO_MATCH = "The name you have entered did not match our record. Please try again.";

/** Whoever is about to remove somebody signs with their own name. */
export async function confirmName(
  question: Message,
  me: Holding<{ fullname?: string }>,
  dispatch: Dispatch,
): Promise<boolean> {
  const typed = await prompted({ dispatch }, { message: question, text: true });
  // Leaving the prompt empty or dismissing it is a plain no, without the alert that a wrong name
  // brings.
  if (!typed) return false;
  const isOwn = isSameName(String(typed), me.get("fullname") ?? "");
  if (!isOwn) dispatch(UIActions.Actions.ShowAlert(NO_MATCH));
  return isOwn;
}
