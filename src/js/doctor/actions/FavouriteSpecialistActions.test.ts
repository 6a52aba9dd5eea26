/*
 * Checks the referrer's favourite specialists against a store whose server is a table of prepared
 * answers, keyed by verb and address. The tests follow the list onto the screen, hold its answer
 * back while another view opens, and let the server refuse or fail. Where a change is refused,
 * they look at the promise that the caller gets as well as at the state.
 */
import { expect, test } from "vitest";
import { failure } from "../../common/actions/fixture";
import type { Id } from "../../common/records/people/UserRecord";
import { FavouriteSpecialistActions } from "./FavouriteSpecialistActions";
import { laterAnswer, startReferrer } from "./fixture";
import { MessageListActions } from "./MessageListActions";

const { AddFavouriteSpecialist, FetchSpecialists, IsFavouriteSpecialist, RemoveFavouriteSpecialist } =
  FavouriteSpecialistActions.Actions;

const SPECIALISTS = { specialists: [{ id: 4, name: "Ines Moreau" }] };

// A call without a request must end up with mode 1, the handler's default, both in the query and
// in the store.
test.each([
  { request: undefined, mode: 1 },
  { request: { mode: 2 }, mode: 2 },
])("the list of mode $mode takes the screen", async ({ request, mode }) => {
  const { dispatch, getState, requests, location } = startReferrer({
    "get /user/stats": {},
    "get /doctor/favouriteSpecialists": SPECIALISTS,
  });
  await dispatch(FetchSpecialists(request));
  expect(requests).toContainEqual(["get /doctor/favouriteSpecialists", { mode }]);
  expect(getState().get("favouriteSpecialists").toJS()).toEqual({ list: SPECIALISTS.specialists, mode, show: true });
  expect(location.hash).toBe("#/favouriteSpecialists");
  expect(getState().getIn(["ui", "busy"])).toBe(false);
});

test("a list that comes late leaves the view that was opened meanwhile", async () => {
  // The answer is held until give is called, which fixes the order: specialists asked for, drafts
  // opened, specialists delivered.
  const list = laterAnswer<typeof SPECIALISTS>();
  const { dispatch, getState } = startReferrer({
    "get /user/stats": {},
    "get /doctor/favouriteSpecialists": () => list.answer,
    "get /consultation": { cases: [], count: 0 },
  });
  const fetched = dispatch(FetchSpecialists());
  await dispatch(MessageListActions.Actions.FetchMessages({ period: "drafts" }));
  list.give(SPECIALISTS);
  await fetched;
  expect(getState().getIn(["messageList", "period"])).toBe("drafts");
  // The answer did arrive, but FetchedSpecialists must not have been dispatched for it, as that
  // would set show.
  expect(getState().getIn(["favouriteSpecialists", "show"])).toBe(false);
});

test("a specialist is a favourite only when the server says so", async () => {
  const { dispatch } = startReferrer({
    "post /doctor/isFavouriteSpecialist/4": { isFavourite: true, favouriteCount: 3 },
    "post /doctor/isFavouriteSpecialist/5": failure(500),
  });
  const ask = (id: Id) => dispatch(IsFavouriteSpecialist(id));
  // A failure resolves to a plain { isFavourite: false } without a count, so callers need no catch
  // of their own.
  expect([await ask(4), await ask(5)]).toEqual([{ isFavourite: true, favouriteCount: 3 }, { isFavourite: false }]);
});

test.each([
  ["add", AddFavouriteSpecialist],
  ["remove", RemoveFavouriteSpecialist],
])("to %s a favourite fails when the server refuses it, or cannot be reached", async (verb, change) => {
  const address = `post /doctor/${verb}FavouriteSpecialist`;
  const { dispatch, getState } = startReferrer({
    [`${address}/4`]: { success: true },
    [`${address}/5`]: { success: false },
    [`${address}/6`]: failure(),
  });
  await expect(dispatch(change(4))).resolves.toEqual({ success: true });
  // Refusal and lost connection look alike to the caller: both reject with no reason attached.
  await expect(dispatch(change(5))).rejects.toBeUndefined();
  await expect(dispatch(change(6))).rejects.toBeUndefined();
  // The failures are reported but not shown as an alert, so the caller decides what the user sees.
  expect(getState().getIn(["ui", "showErrorMessage"])).toBeFalsy();
});
