/*
 * Fetches the signed-in user and marks the window as logged out on logout. FetchUser hands the
 * record it receives to UserFetched; a failed request is written to the console and leaves
 * UserFetched undispatched.
 */
import type { UserRecord } from "../records/UserRecord";
import { buildActions, type HandlerContext, SimpleAction } from "../utils/buildActions";
import { http } from "../utils/http";
import { whileBusy } from "./whileBusy";

type UserSet = typeof UserActions.Actions;

/** The signed-in user and the server session. */
export const UserActions = buildActions({
  async FetchUser(context: HandlerContext): Promise<void> {
    const { UserFetched }: UserSet = context.Actions;
    const app = context.currentState().getIn(["ui", "appId"]);
    context.dispatchMe();
    await whileBusy(context, async () => {
      try {
        const record = await http.get<UserRecord>("/user/current", app ? { app } : {});
        await context.dispatch(UserFetched(record));
      } catch (error) {
        console.error("the signed-in user could not be fetched", error);
      }
    });
  },

  UserFetched: SimpleAction<UserRecord>(),

  async Logout({ dispatchMe }: HandlerContext): Promise<void> {
    // Set before dispatchMe, so that whatever reacts to the action already finds the flag.
    window.alreadyLoggedOut = true;
    dispatchMe();
  },
});
