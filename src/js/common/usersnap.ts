/*
 * Loads the feedback widget if an address for it is configured, and tells the store once it is
 * there. A failed load is only logged, so whoever awaits this need not handle it.
 */
import { feedbackWidget } from "../platform/feedbackWidget";
import { UIActions } from "./actions/UIActions";
import type { User } from "./records/people/UserRecord";
import { FEEDBACK_LOADER_ADDRESS } from "./utils/server/settings";
import type { DeferredAction } from "./utils/store/buildActions";

/** Puts the feedback service's widget on the page, its form filled with the user's name and address. */
export async function setupUsersnap(
  user: Pick<User, "fullname" | "email">,
  dispatch: (action: DeferredAction<unknown>) => unknown,
): Promise<void> {
  if (!FEEDBACK_LOADER_ADDRESS) return;
  const { UsersnapLoaded } = UIActions.Actions;
  try {
    // A user without a name or address gets an empty field, which is still marked as required.
    await feedbackWidget().load(FEEDBACK_LOADER_ADDRESS, {
      title: { value: user.fullname ?? "", label: "Full Name", required: true },
      email: { value: user.email ?? "", label: "E-Mail", required: true },
    });
    console.log("usersnap loaded");
    dispatch(UsersnapLoaded());
  } catch (error) {
    console.error("no feedback widget:", error);
  }
}
