/*
 * Checks what becomes of the new-case wizard when the booking it holds is deleted. Each scenario
 * puts case 70 into the store by telling it actions directly, then dispatches RefreshLiveCall with
 * the deleteCase command, which leads to leaveLostBooking. The assertions read the wizard's
 * newCall and the alert, and for a cancellation in the list also the requests that were made.
 */
import { expect, test, vi } from "vitest";
import type { NewCall } from "../../../common/records/cases/NewCall";
import { startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const { RefreshLiveCall } = LiveCallActions.Actions;

type Store = ReturnType<typeof startReferrer>;

const CALL = { id: 70, type: "CALL", status: "CREATED", pin: "483785" } as const;

/** "Make Call" was pressed in the list. */
const hold = ({ tell }: Store) =>
  tell(
    { type: "CreatedCall", args: { call: CALL } },
    { type: "MakingBookingCall", args: { nhsNumber: "9434765919", isBookingCall: true, step: 4 } },
  );

const book = ({ tell }: Store) =>
  tell(
    { type: "Opened" },
    { type: "CreatedCallBooking", args: { call: CALL } },
    {
      type: "SelectedBookingTime",
      args: { date: "2027-03-08", from: 540, to: 555, specialist: { id: 4, fullname: "" } },
    },
  );

/**
 * isLiveChat looks for this very shape: step 5, bookingDetails that are set, even if empty, and
 * the id on newCall itself.
 */
const writeChat = ({ tell }: Store) =>
  tell({ type: "Opened" }, { type: "EditDraftConsultation", args: { id: 70, step: 5, bookingDetails: {} } as NewCall });

test.each([
  ["that is about to be held", hold, 1],
  ["that was just made", book, 1],
  ["of a Live Chat, which can still be written,", writeChat, 5],
])("a booking %s is lost: its referrer hears of it, and has nothing to dial", async (_what, show, step) => {
  // With `draft: true` placeOf answers with the sentence about the drafts instead of turning to
  // whereabouts.
  const store = startReferrer({
    "get /consultation/case/70": { call: { id: 70, draft: true } },
    "get /consultation/recentlyPatients": { patients: [], count: 0 },
    "get /user/stats": {},
    "post /consultation/current": { call: null },
  });
  const newCall = () => store.getState().getIn(["livecall", "newCall"]);
  const alert = () => store.getState().getIn(["ui", "showErrorMessage"]);
  show(store);
  // Id 71 matches neither isBookedCall nor isLiveChat, so the wizard has to keep case 70.
  await store.dispatch(RefreshLiveCall({ type: "call", id: 71, command: "deleteCase" }));
  expect(alert(), "another case").toBeFalsy();
  // A Live Chat has its id on newCall, a booked call under pendingCall.
  expect(newCall().get("id") ?? newCall().getIn(["pendingCall", "id"])).toBe(70);

  await store.dispatch(RefreshLiveCall({ type: "call", id: 70, command: "deleteCase" }));
  // The alert is shown only after placeOf has fetched the case, hence the waiting.
  await vi.waitFor(() => expect(alert()).toMatch("Case 70 is in your drafts."));
  const { pendingCall, bookingDetails } = newCall().toObject();
  // A booked call falls back to step 1, while a Live Chat stays at step 5 and loses its time.
  expect([newCall().get("step"), pendingCall, bookingDetails]).toEqual([step, undefined, undefined]);
});

test("whoever cancels a booking in the list is not told of it again", async () => {
  const store = startReferrer({
    "get /consultation": { cases: [], count: 0 },
    "get /user/stats": {},
    "post /consultation/current": { call: null },
  });
  book(store);
  // The list takes the place of the wizard, and leaveLostBooking returns early when the wizard is
  // not shown.
  store.tell({ type: "FetchedMessages", args: { messages: [], period: "bookings", offset: 0, count: 0 } });
  await store.dispatch(RefreshLiveCall({ type: "call", id: 70, command: "deleteCase" }));
  expect(store.getState().getIn(["ui", "showErrorMessage"])).toBeFalsy();
  // placeOf would have read the case for the alert, so its absence shows that no alert is still on
  // its way.
  expect(store.requests.map(([name]) => name)).not.toContain("get /consultation/case/70");
});
