/*
 * Runs CancelBooking against a prepared server and checks what the referrer is told and what the
 * action returns. The rows vary the answer to the cancellation and the bookings that are listed
 * afterwards.
 */
import { expect, test } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import { startReferrer } from "../fixture";
import { MessageListActions } from ".";

const { CancelBooking } = MessageListActions.Actions;

/**
 * A refusal stays a refusal even if the list is empty: the server's own message is shown and the
 * result is false.
 */
const GONE = { success: false, message: "The booking does not exist any more." };
const STARTED = { success: false, message: "The booking has already started." };
const DONE = "The booking has been canceled";

test.each([
  ["is cancelled, though the answer is lost", failure(), [], DONE],
  ["was cancelled in another tab", GONE, [], GONE.message],
  ["has started, and is listed no longer", STARTED, [], STARTED.message],
  ["is still there after a failure", failure(500), [{ id: 12 }], NOT_COMPLETED],
])("whoever cancels a booking that %s hears how it stands", async (_what, answer, cases, message) => {
  const { dispatch, getState } = startReferrer({
    "post /consultation/cancelBooking": answer,
    "get /consultation": { cases, count: cases.length },
    "get /user/stats": {},
  });
  // Not awaited yet, because the message has to be seen and closed before the result is asked for.
  const cancelling = dispatch(CancelBooking({ id: 12 }));
  await expect.poll(() => String(getState().getIn(["ui", "showErrorMessage"]))).toContain(message);
  await dispatch(UIActions.Actions.HideErrorModal());
  expect(await cancelling).toBe(message === DONE);
});
