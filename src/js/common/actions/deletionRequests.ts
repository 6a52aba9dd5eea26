/*
 * Submits, lists and cancels requests to delete cases, for a list whose addresses and actions the
 * caller supplies. Both changes go through `attemptChange`, so that the list is fetched again
 * after a success and also after a refusal or a lost answer. When an answer is lost, the list
 * itself is searched for the expected request before the change counts as failed. Pages are read
 * with the same query in that search and on screen.
 */
import type {
  CaseDeletionRequest,
  DeletionRequestPage,
  NewDeletionRequest,
} from "../records/cases/CaseDeletionRequest";
import type { Id } from "../records/people/UserRecord";
import { isSameId } from "../reducers/caseRows";
import { http } from "../utils/server/http";
import { path } from "../utils/server/path";
import type { DeferredAction, HandlerContext } from "../utils/store/buildActions";
import { SHOWN_DATE } from "../utils/times/dates";
import { ukTime } from "../utils/times/ukTime";
import { type FailureText, notCompleted, wordOn } from "./attempt";
import { changesTo, isRefusal } from "./changesTo";
import { deletionRefusal } from "./deletionRefusal";
import { loader } from "./loader";
import { ifLost, pastFailure } from "./pastFailure";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

type RequestList = {
  addressOf: (context: Context) => string;
  /** Of the page that is shown. */
  offsetOf: (context: Context) => number;
  fetched: (page: DeletionRequestPage) => DeferredAction<unknown>;
};

type Organisation = Omit<RequestList, "addressOf"> & {
  ownAddress: (context: Context) => string;
  /** Where new requests go. */
  newAddress: (context: Context) => string;
  fetch: () => DeferredAction<unknown>;
};

const PAGE_SIZE = 10;

export const ANSWERED_MEANWHILE = "This request has been withdrawn or answered meanwhile.";

/** Of a request that waits no more. */
export const notDecided: FailureText = (error) =>
  isRefusal(error) ? wordOn(error, ANSWERED_MEANWHILE) : notCompleted(error);

/** Whether a request of the page that is shown is as it was to be, though no answer says so. */
export function ifFound(
  { addressOf, offsetOf }: Omit<RequestList, "fetched">,
  context: Context,
  isIt: (request: CaseDeletionRequest) => boolean,
) {
  // The address and offset are read when the search runs, not when it is prepared, so it looks at
  // the page that is shown by then.
  return ifLost(async () => {
    const { items } = await http.query<DeletionRequestPage>(addressOf(context), pageAt(offsetOf(context)));
    return items.some(isIt);
  });
}

/** Cases of an organisation that the system's administrators are asked to delete. */
export function deletionRequestsOf({ ownAddress, newAddress, fetch, ...list }: Organisation) {
  const { attemptChange, change } = changesTo(fetch);
  const addressOf = (context: Context): string => `${ownAddress(context)}/delete/request`;

  return {
    async submit(context: HandlerContext, request: NewDeletionRequest): Promise<void> {
      const send = () => http.post<unknown>(newAddress(context), request);
      // Finds the request only while it is pending: an earlier one for the same case that was
      // cancelled doesn't count. The case number is trimmed, so " 123 " is looked for as "123".
      const look = ifFound(
        // The latest ones.
        { addressOf, offsetOf: () => 0 },
        context,
        ({ caseId, status }) => isSameId(caseId, request.caseId.trim()) && status === "Requesting",
      );
      const answer = await attemptChange(context, () => pastFailure(send, look), deletionRefusal(request.caseId));
      // The failure has been dealt with by now, and the list fetched anew if it may have changed.
      if (answer === undefined) return;
      // Unlike in `cancel`, the action itself is dispatched only once the request has succeeded,
      // and before the list is fetched.
      await context.dispatchMe();
      await context.dispatch(fetch());
    },

    fetchPage: deletionRequestPages({ ...list, addressOf }),

    async cancel(context: HandlerContext, id: Id): Promise<void> {
      context.dispatchMe();
      const send = () => http.post<unknown>(`${ownAddress(context)}${path`/cancelRequest/${id}`}`);
      const look = ifFound({ ...list, addressOf }, context, (one) => isSameId(one.id, id) && one.status === "Cancel");
      // With `undefined` the default follow-up applies, which is to fetch the list again.
      await change(context, () => pastFailure(send, look), undefined, notDecided);
    },
  };
}

/** Those of the last six months. Without an offset the page that is shown. */
export function deletionRequestPages({ addressOf, offsetOf, fetched }: RequestList) {
  // Created once for each list, so that all its page requests share one loader.
  const load = loader("deletionRequests");

  return async (context: HandlerContext, offset: number | undefined): Promise<void> => {
    context.dispatchMe();
    // An offset of 0 is kept and asks for the first page; only a missing one falls back to the
    // page on screen.
    await load(context, pageAt(offset ?? offsetOf(context)), {
      request: (query) => http.query<DeletionRequestPage>(addressOf(context), query),
      show: ({ items = [], count = 0 }, { offset, max }) => context.dispatch(fetched({ items, count, offset, max })),
    });
  };
}

function pageAt(offset: number) {
  // The period begins with a whole month: on 20 August, six months back is 20 February, so it runs
  // from 1 February to 20 August in UK time. An offset of 20 skips the first two pages of ten.
  const today = ukTime();
  const from = today.subtract(6, "month").startOf("month").format(SHOWN_DATE);
  return { offset, max: PAGE_SIZE, from, to: today.format(SHOWN_DATE), searchKey: "" };
}
