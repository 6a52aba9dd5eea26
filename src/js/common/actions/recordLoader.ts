import type { Id } from "../records/people/UserRecord";
import type { HandlerContext } from "../utils/store/buildActions";
import { isToldByThePage } from "./attempt";
import { loader } from "./loader";
import { UIActions } from "./UIActions";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

type Handlers<Answer> = {
  request: () => Promise<Answer>;
  /** Puts the record into its slice, and starts what follows it; false when the answer holds none. */
  show: (answer: Partial<Answer>) => Promise<boolean>;
  /** The same was shown before. */
  isShown: () => boolean;
};

export const NO_ANSWER = "Unexpected error returned from server, please try again later.";

/**
 * For the record of the organisation that a page works for, on which all its views stand. Of overlapping requests one
 * answer is shown; all who asked go on from there.
 */
export function recordLoader(name: string) {
  const load = loader(name, { isVital: true });
  let afterwards: (() => void)[] = [];

  return async function loadRecord<Answer extends object>(
    context: Context,
    ids: Record<string, Id>,
    { request, show, isShown }: Handlers<Answer>,
    callback?: () => void,
  ): Promise<void> {
    /** Without a record the place of the view says so. Why a change was not made is the better answer, and stays. */
    const tellFailure = (error?: unknown): void => {
      afterwards = [];
      const isTold = isToldByThePage(error) || context.currentState().get("ui").get("showErrorModal");
      if (isShown() && !isTold) context.dispatch(UIActions.Actions.ShowAlert(NO_ANSWER));
    };
    if (callback) afterwards.push(callback);
    await load(context, ids, {
      request,
      async show(answer) {
        if (!(await show(answer))) return tellFailure();
        const callbacks = afterwards;
        afterwards = [];
        for (const each of callbacks) each();
      },
      onOutdated: tellFailure,
    });
  };
}
