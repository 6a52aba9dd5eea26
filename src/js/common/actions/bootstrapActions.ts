import type { Id } from "../records/people/UserRecord";
import { changeTopics, openLiveChannel, type Topics, userTopic } from "../utils/server/liveChannel";
import { isInOtherTab } from "../utils/session/oneTab";
import { buildActions, type HandlerContext } from "../utils/store/buildActions";
import { saveNamed, saveWork } from "../utils/typing/unsavedWork";
import { reportFailure } from "./attempt";
import { allTexts } from "./TextState";
import { UserActions } from "./UserActions";
import { fetchCurrentUser } from "./UserActions/currentUser";
import { persistence } from "./untilAnswered";
import { wholeBehind } from "./whileBusy";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** That somebody has lost their place, or a right, is told once. */
const untilAnswered = persistence();

type PageLife = {
  /** What is written here is held from the start: a page opens its view also when its user could not be fetched yet. */
  hold?(context: Context): void;
  /** Before what is unsaved goes to the server: its writer may have gone on at another computer meanwhile. */
  reread?(context: Context): Promise<void>;
  /** Once the user is known, and again when they have opened the lock. What is unsaved waits for what comes back. */
  begin?(context: Context): Promise<void> | void;
  /** The user's name, settings or rights may have changed. */
  followAccount?(context: Context): unknown;
  /** What the page does with each type of message that the server pushes to the user, beside those about the account. */
  messages?(context: Context): Topics;
  /** Its other topics, by their address. */
  topics?(context: Context, userId: Id): Topics;
  /**
   * Asks for what the live channel would have told while it was down. `isStart`: the view that the address names was
   * asked for just now, and stays on the screen.
   */
  catchUp?(context: Context, isStart: boolean): Promise<unknown>;
};

/** How a page keeps up with the server from the moment that its user is known. Nothing waits for the live channel. */
export function bootstrapActions(page: PageLife = {}) {
  const { hold, reread, begin, messages, topics, catchUp } = page;
  const followAccount = (context: Context): Promise<void> =>
    untilAnswered(async () => {
      await (page.followAccount ?? refreshUser)(wholeBehind(context));
      const isThere = !context.currentState().get("user").get("lostAccess")?.place;
      // What was told on a new topic until now has passed the page by.
      if (changeTopics(topicsOf(context)) && isThere) await context.dispatch(Actions.CatchUp());
    }).catch(reportFailure);
  function topicsOf(context: Context): Topics {
    const userId = context.currentState().getIn(["user", "id"]);
    const heard = {
      settings: () => followAccount(context),
      smartcard_token_response: ({ token }: { token: string }) =>
        context.dispatch(UserActions.Actions.ObtainedSmartCardToken(token)),
      ...messages?.(context),
    };
    return { ...userTopic(userId, heard), ...(userId && topics?.(context, userId)) };
  }
  let isStart = true;
  let isCatchUpDue = false;

  const { Actions, Keys } = buildActions({
    Bootstrapped(context: HandlerContext): void {
      const { currentState, dispatch, dispatchMe } = context;
      const userId = currentState().getIn(["user", "id"]);
      dispatchMe();
      hold?.(context);
      if (!userId) return;
      const isReread = reread?.(context);
      const hasBegun = begin?.(context);
      // What the former session did not take any more.
      Promise.all([isReread, hasBegun]).catch(reportFailure).finally(saveWork);
      const missed = Actions.CatchUp(isStart);
      isStart = false;
      isCatchUpDue = true;
      const askForUser = () => fetchCurrentUser(currentState().getIn(["ui", "appId"]), false);
      openLiveChannel(dispatch, topicsOf(context), askForUser)
        .then(() => {
          isCatchUpDue = false;
          return dispatch(missed);
        })
        .catch(reportFailure);
    },

    /** The live channel was cut for a while. */
    async Reconnected(context: HandlerContext): Promise<void> {
      context.dispatchMe();
      if (reread) saveCases();
      await Promise.all([followAccount(context), context.dispatch(Actions.CatchUp())]);
    },

    async CatchUp(context: HandlerContext, starting: boolean | undefined): Promise<void> {
      context.dispatchMe();
      // A patient may have come into the waiting room.
      void context.dispatch(UserActions.Actions.RefetchPatientVideoCall());
      await catchUp?.(starting ? context : wholeBehind(context), starting === true);
    },
  });
  return {
    Actions,
    Keys,
    /** The live channel is on its way: what can wait for it need not be asked for now, and then again. */
    isCatchUpDue: () => isCatchUpDue,
  };
}

/**
 * What was typed last may not have arrived, and its writer types no more. An older text than another computer's is refused
 * by the server, but not one than another tab's.
 */
function saveCases(): void {
  for (const { name } of allTexts()) if (name.startsWith("case ") && !isInOtherTab(name)) void saveNamed(name);
}

function refreshUser({ dispatch }: Context): unknown {
  return dispatch(UserActions.Actions.RefreshUser());
}
