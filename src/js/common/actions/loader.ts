import dayjs from "dayjs";
import type { Load } from "../reducers/loads";
import { failureOf, isAway } from "../utils/server/http";
import { mustSucceed } from "../utils/server/mustSucceed";
import type { HandlerContext } from "../utils/store/buildActions";
import { ISO_DATE } from "../utils/times/dates";
import { quietly, reportFailure } from "./attempt";
import { LoadActions } from "./LoadActions";
import { latestAnswer } from "./latestAnswer";
import { claimMainView, placeOnScreen } from "./placeOnScreen";
import { untilBack } from "./repeatLater";
import { behind, type Waiter } from "./whileBusy";

type Context = Waiter & Pick<HandlerContext, "currentState">;

type Options = {
  /** For a list that shares its place on the screen with others. */
  place?: ReturnType<typeof placeOnScreen>;
  repetition?: Repetition;
  /** Other lists come with it. */
  isVital?: boolean;
};

/** After which failures the same is asked for again by itself. */
export type Repetition = { statuses: number[]; pause: number; requests: number };

const CONFLICT = 409;

/** The server is still at work on something that stands in the way. */
const PAST_CONFLICTS: Repetition = { statuses: [CONFLICT], pause: 500, requests: Number.POSITIVE_INFINITY };

type Handlers<Query, Answer> = {
  request: (query: Query) => Promise<Answer>;
  /**
   * Puts the answer into its slice. It is an empty one when the request has failed: the rows of a former search must
   * not stand under the words of this one.
   */
  show: (answer: Partial<Answer>, query: Query, error?: unknown) => unknown;
  /**
   * The same was asked for again and did not come: what is shown stays, but may be out of date. Where nobody is told, or
   * `isVital`, it is asked for until the server is back.
   */
  onOutdated?: (error: unknown) => unknown;
  /** Only for a refresh of what is on the screen, which takes nothing from whatever else was asked for. */
  isStillShown?: () => boolean;
};

/**
 * For one list, or one figure, that the server keeps: `await loadLetters(context, query, { request, show })`. Of several
 * requests the latest one's answer is shown, and when only the same was asked for again and failed, the older one
 * stays. The screen learns by the name how far it is (`loadOf`), and `Loaded` draws that.
 */
export function loader(name: string, { place: sharedPlace, repetition = PAST_CONFLICTS, isVital }: Options = {}) {
  const place = sharedPlace ?? placeOnScreen();
  const search = (asked = "", isLatest = () => false) => ({
    asked,
    isLatest,
    latest: latestAnswer<unknown>(),
    requests: 0,
  });
  let current = search();

  return async function load<Query extends object, Answer extends object>(
    context: Context,
    query: Query,
    handlers: Handlers<Query, Answer>,
  ): Promise<void> {
    const { request, show, onOutdated, isStillShown } = handlers;
    // On another day it is another question: "today" was yesterday.
    const asked = dayjs().format(ISO_DATE) + JSON.stringify(query);
    const noted = () => context.currentState().get("ui").get("loads").get(name);
    const isLoaded = (): boolean => noted()?.get("load") === "loaded" && noted()?.get("asked") === asked;
    const note = (load: Load): void => {
      if (!isLoaded()) context.dispatch(LoadActions.Actions.NoteLoad({ name, asked, load }));
    };
    const present = async (load: Load, answer: Partial<Answer>, error?: unknown): Promise<void> => {
      const showing = show(answer, query, error);
      note(load);
      await showing;
    };

    const isNew = asked !== current.asked || !current.isLatest();
    if (isStillShown && isNew && current.isLatest() && noted()?.get("load") === "waiting") return;
    if (isNew) current = search(asked, isStillShown ? place.join() : place());
    const own = current;
    const isWanted = (): boolean => own === current && own.isLatest() && (isStillShown?.() ?? true);
    // What shares its place opens there with its answer. Pressed for, and late, it would cover other work.
    const isOnScreen = isStillShown ?? (sharedPlace ? () => false : claimMainView.join());
    let isTold = false;
    const tellOutdated = (error: unknown): unknown => {
      const isFirst = !isTold;
      isTold = true;
      return isFirst && onOutdated?.(error);
    };
    note("waiting");

    const ask = async (requestsLeft: number): Promise<void> => {
      own.requests += 1;
      const number = own.requests;
      const isLast = (): boolean => isWanted() && number === own.requests;
      try {
        const answer = (await own.latest(request(query).then(mustSucceed))) as Answer | undefined;
        if (answer === undefined || !isWanted()) return;
        const lastPage = pageBefore(query, answer);
        if (lastPage) {
          current = search();
          return await load(behind(context), lastPage, handlers);
        }
        await present("loaded", answer);
      } catch (error) {
        if (!isLast()) return;
        const { status } = failureOf(error);
        if (status !== CONFLICT) await (isLoaded() ? tellOutdated(error) : present("failed", {}, error));
        const isAwaited = isAway(error) && isLoaded() && (isVital || !onOutdated) && isOnScreen();
        if (requestsLeft <= 1 || !(isAwaited || repetition.statuses.includes(status))) throw error;
        reportFailure(error);
        const repeat = (): void => {
          if (isLast() && (!isAwaited || isOnScreen())) quietly(behind(context), () => ask(requestsLeft - 1));
        };
        setTimeout(repeat, isAwaited ? untilBack(error) : repetition.pause);
      }
    };
    await quietly(context, () => ask(repetition.requests));
  };
}

/** Whoever takes the last row from the last page would be told that there are none at all. */
function pageBefore<Query extends object>(query: Query, answer: object): Query | undefined {
  const { offset = 0, max = 0 } = query as { offset?: number; max?: number };
  const { count, items, cases: rows = items } = answer as { count?: number; items?: unknown[]; cases?: unknown[] };
  if (!max || count === undefined || rows?.length) return undefined;
  const lastOffset = Math.max(0, Math.ceil(count / max) - 1) * max;
  return offset > lastOffset ? { ...query, offset: lastOffset } : undefined;
}
