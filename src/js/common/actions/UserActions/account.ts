/*
 * Sends the changes a user makes to the account and brings the store up to date afterwards. The
 * handlers that change something do their requests inside attempt and then dispatch FetchUser, so
 * the new values come from the server and are not worked out here. UserActions is read when a
 * handler runs, not when the module loads, so this module can be loaded before that object is
 * complete.
 */
import type { Id } from "../../records/people/UserRecord";
import { failureOf, http } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { path } from "../../utils/server/path";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { attempt, quietly } from "../attempt";
import { claimMainView } from "../placeOnScreen";
import { StatsActions } from "../StatsActions";
import { switchTo } from "../switchTo";
import { UIActions } from "../UIActions";
import { UserActions } from ".";
import { fetchCurrentUser } from "./currentUser";

const PASSWORD_MAIL = {
  sent: "Instruction for changing your password has been sent to your mailbox.",
  tooSoon:
    "You have recently requested to reset your password. Please check your mailbox for instruction or try again in 5 minutes.",
  failed: "The instruction for changing your password could not be sent. Please try again later.",
};

/** The user's account: settings, password, trusted devices, terms and rights. */
export const accountHandlers = {
  /** The dialog opens at once and takes over the fetched record when it arrives. */
  async ShowPersonalSettings({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const { FetchUser } = UserActions.Actions;
    // The promise is kept and awaited last, so a caller that waits for this action also waits for
    // the record.
    const fetched = dispatch(FetchUser());
    dispatchMe();
    await fetched;
  },

  HidePersonalSettings: SimpleAction(),

  async RequestPasswordChange(context: HandlerContext, username: string): Promise<void> {
    const { ShowAlert } = UIActions.Actions;
    const answer = await attempt(
      context,
      () => http.get<{ success: boolean }>(path`/login/password/${username}`),
      (error) => (failureOf(error).status === 409 ? PASSWORD_MAIL.tooSoon : PASSWORD_MAIL.failed),
    );
    // After a failure attempt has already shown its text, and the empty result keeps this alert
    // from replacing it.
    if (answer) context.dispatch(ShowAlert(PASSWORD_MAIL.sent));
  },

  async ForgetAllDevices(context: HandlerContext): Promise<void> {
    const { FetchUser } = UserActions.Actions;
    await attempt(context, async () => {
      // The return value is not used, so a refused request can hold back the fetch below only by
      // an error thrown here, inside attempt.
      mustSucceed(await http.post("/user/forgetAllDevices"));
      await context.dispatch(FetchUser());
    });
  },

  async ToggleTrainingMode(context: HandlerContext): Promise<void> {
    const { FetchUser } = UserActions.Actions;
    // The wanted mode is fixed before the first wait. A user without the field counts as being out
    // of training mode, so the wish is then true.
    const isWanted = !context.currentState().get("user").get("trainingMode");
    const app = context.currentState().get("ui").get("appId");
    const { AskToCancel, Cancel } = (await import("../../../doctor/actions/LiveCallActions")).LiveCallActions.Actions;
    // Asked before anything is sent; a no leaves the mode and the case as they are.
    if (!(await context.dispatch(AskToCancel()))) return;
    await attempt(context, async () => {
      // The address flips the mode and cannot be told which one is wanted, so the server's mode is
      // looked up first. If true is wanted and another tab has already set it, a toggle would
      // switch it off again; none is sent then.
      const isDone = await switchTo(isWanted, {
        isOn: async () => Boolean((await fetchCurrentUser(app, false)).user.trainingMode),
        turn: () => http.post("/user/toggleTrainingMode"),
      });
      if (isDone) await context.dispatch(Cancel(true));
      // The counts depend on the mode, so they are requested in the callback, after the user has
      // been fetched.
      await context.dispatch(FetchUser(() => context.dispatch(StatsActions.Actions.FetchStats())));
    });
  },

  async AcceptTermsAndConditions(context: HandlerContext): Promise<void> {
    const { FetchUser } = UserActions.Actions;
    await attempt(context, async () => {
      // userId is called within the callback, so its error about a missing user reaches attempt
      // like a failed request.
      mustSucceed(await http.post(path`/user/${userId(context)}/updateUserAcceptTerms`));
      await context.dispatch(FetchUser());
    });
  },

  async updateUserInviteTemps(context: HandlerContext, temps: string): Promise<void> {
    const { FetchUser } = UserActions.Actions;
    await attempt(context, async () => {
      mustSucceed(await http.post(path`/user/${userId(context)}/updateUserInviteTemps`, { temps }));
      await context.dispatch(FetchUser());
    });
  },

  async IsOrganisationEmail(
    context: HandlerContext<{ email: string }>,
    { email, callback }: { email: string; callback: (isOrganisationEmail: boolean) => void },
  ): Promise<void> {
    context.dispatchMe({ email });
    const answered = await quietly(context, async () => {
      await http.query("/user/isOrganisationEmail", { email });
      return true;
    });
    // The body of the answer is ignored: an answered request means yes. The callback cannot tell
    // an unknown address from a failed lookup, as both give false.
    callback(answered === true);
  },

  async FetchUserPermissions(context: HandlerContext): Promise<void> {
    const { FetchedUserPermissions } = UserActions.Actions;
    context.dispatchMe();
    const answer = await attempt(
      context,
      () => http.get<{ permissions: unknown[] }>("/user/permissions"),
      "Your permissions could not be read. Please try again later.",
    );
    if (answer) context.dispatch(FetchedUserPermissions(answer));
  },

  FetchedUserPermissions: SimpleAction<{ permissions: unknown[] }>(),

  async ShowLearningZone({ dispatchMe, updateHistory }: HandlerContext<string>, zone: string): Promise<void> {
    claimMainView();
    dispatchMe(zone);
    await updateHistory(path`/learningzone/${zone}`);
  },
};

/**
 * For addresses that contain the user's id. It throws on a missing id, so that no request goes out
 * with "undefined" in its path.
 */
function userId({ currentState }: HandlerContext): Id {
  const id = currentState().getIn(["user", "id"]);
  if (!id) throw new Error("There is no signed-in user");
  return id;
}
