/*
 * Plays through an invitation to a video call, from its arrival to its acceptance, refusal or
 * failure, with a real store and prepared server answers. Most of the tests begin with invite,
 * which renders the screen and dispatches the invitation, then click as the user would. They judge
 * by the dialogs, by the invitation left in the store and by the requests sent. Requests that
 * start with "post" are the ones that end or accept a call, so several tests look at those alone.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, startWith } from "../../common/actions/fixture";
import { InvitationActions } from "../../common/actions/InvitationActions";
import { UserActions } from "../../common/actions/UserActions";
import { Dialogs } from "../../common/components/dialogs/Dialogs";
import { connectStore, type StoreProps } from "../../common/immutable-store";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { CommonState } from "../../common/reducers/CommonState";
import { SOUND_RINGING } from "../../common/utils/screen/sounds";
import { keepToOnePerson, noteSignIn } from "../../common/utils/session/sharedSession";
import { InvitationPopover } from "./InvitationPopover";

const { InvitationReceived } = InvitationActions.Actions;

const ACCEPT = "post /consultation/acceptInvitation";
const READ = "get /consultation/case/70";
const CURRENT = "get /consultation/current";
const END = "post /consultation/finishVideocall";
const CALL: CaseRecord = { id: 70, type: "VIDEO", status: "ASSIGNED", doctor: { id: 7, name: "Dr Amelia Hart" } };
const RUNNING: CaseRecord = { id: 60, type: "VIDEO", status: "ASSIGNED", doctor: { id: 8, name: "Dr Ben Shah" } };

/**
 * Replaced for the whole file, so that no test makes a sound. Clearing it before a test drops the
 * counted calls but keeps the replacement, which lets invite expect exactly one ring.
 */
const ring = vi.spyOn(SOUND_RINGING, "play").mockReturnValue();

const question = page.getByText("Dr Amelia Hart is inviting you to a video call.");
const button = (name: string) => page.getByRole("button", { name });

beforeEach(() => void ring.mockClear());
afterEach(() => vi.unstubAllGlobals());

/**
 * Puts the popover beside the dialogs, since the reasons and questions that follow Accept appear
 * there. The far-off second button makes the page long enough to scroll and stops its clicks from
 * bubbling, as a card would.
 */
function Screen(props: StoreProps<CommonState>) {
  return (
    <>
      <InvitationPopover invitation={props.store.get("ui").get("invitation")} dispatch={props.dispatch}>
        <button type="button">Live Call</button>
      </InvitationPopover>
      {/* Cards of cases keep their clicks to themselves, too. */}
      <button type="button" style={{ display: "block", marginTop: 3000 }} onClick={(event) => event.stopPropagation()}>
        Elsewhere
      </button>
      <Dialogs {...props} />
    </>
  );
}

/**
 * Ends with the question visible and the ring counted, so a test can click at once. The answers
 * are merged last and can replace the default that no call is going on.
 */
async function invite(answers: Record<string, unknown>, hasWebcam = true) {
  // Reports back at once, so the check of the devices needs no waiting.
  const load = (done: () => void): void => done();
  const webrtcDetector = { isWebrtcSupported: true, hasMicrophone: true, hasWebcam, load };
  vi.stubGlobal("PLATFORM", { webrtcDetector });
  const store = startWith({ [CURRENT]: { call: null }, ...answers });
  const Root = connectStore(Screen, store);
  await render(<Root />);
  await store.dispatch(InvitationReceived({ call: CALL }));
  await expect.element(question).toBeVisible();
  expect(ring).toHaveBeenCalledOnce();
  return store;
}

test.each<[string, CaseRecord | null]>([
  ["", null],
  [", also after a further call that nobody took", { ...RUNNING, type: "CALL", followupCallStatus: "TERMINATED" }],
])("an invitation is accepted once, and gives way to the call%s", async (_, call) => {
  const { requests } = await invite({ [CURRENT]: { call }, [ACCEPT]: { success: true } });
  // The second click must not send another acceptance, so exactly one is expected below.
  await button("Accept").dblClick();
  await expect.element(question).not.toBeVisible();
  // How often the current call is asked for doesn't matter here, so those requests are left out.
  expect(requests.filter(([name]) => name !== CURRENT)).toEqual([[ACCEPT, { id: 70 }]]);
});

test("a video call that goes on ends before the next one is accepted, though the answer to its end is lost", async () => {
  let running: CaseRecord | null = RUNNING;
  const { requests } = await invite({
    // A function, so that a request sees what running holds at that moment: first the old call,
    // then null once it has ended.
    [CURRENT]: () => ({ call: running }),
    [READ]: { call: CALL },
    "get /consultation/case/60": { call: { ...RUNNING, status: "COMPLETED" } },
    [END]: () => {
      // The call does end, but the user's side gets a failure. What is read afterwards, case 60 as
      // COMPLETED and no current call, has to show that the way is free.
      running = null;
      return failure();
    },
    [ACCEPT]: { success: true },
  });
  const sent = () => requests.filter(([name]) => name.startsWith("post"));
  await button("Accept").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("Your video call with Dr Ben Shah has not ended.");
  await button("Cancel").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  await expect.element(question).toBeVisible();
  // Cancelling leaves both calls alone: nothing is sent, and the invitation can still be accepted.
  expect(sent()).toEqual([]);

  await button("Accept").click();
  await button("End and accept").dblClick();
  await expect.element(question).not.toBeVisible();
  // The order counts: the old call ends first, and in spite of the double click both requests go
  // out just once.
  expect(sent()).toEqual([
    [END, { id: 60 }],
    [ACCEPT, { id: 70 }],
  ]);
});

test.each([
  ["the caller has gone", { [CURRENT]: { call: RUNNING }, [READ]: failure(403) }, "the caller has cancelled", false],
  ["a telephone call goes on", { [CURRENT]: { call: { ...RUNNING, type: "CALL" } } }, "has to end first", true],
  ["nobody can say what goes on", { [CURRENT]: failure() }, "Please try again", true],
])("when %s, no call ends and none is accepted", async (_case, answers, reason, isKept) => {
  const { getState, requests } = await invite(answers);
  await button("Accept").click();
  // Only the row whose invitation is lost gets as far as the offer to end the running call. The
  // other two are told the reason right after Accept.
  if (!isKept) await button("End and accept").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent(reason);
  await button("OK").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(getState().get("ui").get("invitation") !== null).toBe(isKept);
  expect(requests.filter(([name]) => name.startsWith("post"))).toEqual([]);
});

test("a patient's consultation has to end first", async () => {
  const { dispatch, requests } = await invite({});
  // This consultation is put straight into the store, which is enough to stop the acceptance: no
  // request goes out at all, not even for the current call.
  await dispatch(UserActions.Actions.FetchedPatientVideoCall({ id: 5, status: "Engaged", patient: { id: 1 } }));
  await button("Accept").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("end the patient's virtual consultation first");
  expect(requests).toEqual([]);
});

test.each([
  ["another specialist was faster", { [ACCEPT]: failure(409) }, true, "already been accepted by another specialist"],
  [
    "the acceptance was lost on its way",
    { [ACCEPT]: failure(), [READ]: { call: CALL } },
    true,
    "they can invite you again",
  ],
  ["there is no camera", {}, false, "does not support video conferencing"],
])("when %s, the user learns why there is no call", async (_case, answers, hasWebcam, reason) => {
  await invite(answers, hasWebcam);
  await button("Accept").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent(reason);
  await expect.element(question).not.toBeVisible();
});

test("whoever is far down on a wide page sees who invites", async () => {
  await page.viewport(1280, 800);
  await invite({});
  // The page has scrolled well past the button that the popover hangs from, and still the question
  // must be in sight as a whole.
  window.scrollTo(0, 2000);
  await expect.element(question).toBeInViewport({ ratio: 1 });
});

test("a click elsewhere refuses, once there was time to see who invites", async () => {
  const before = performance.now();
  const { getState, requests } = await invite({});
  const invitation = () => getState().getIn(["ui", "invitation"]);
  // Builds the click by hand, because an event's timeStamp is read-only and has to be covered by a
  // property of its own. So the test can pretend that time has passed without waiting.
  function clickElsewhere(timeStamp: number): void {
    const click = new MouseEvent("click", { bubbles: true, detail: 1 });
    Object.defineProperty(click, "timeStamp", { value: timeStamp });
    page.getByText("Elsewhere").element().dispatchEvent(click);
  }
  // The time was taken before the invitation came, and the first look lasts 1000 ms from when the
  // question appears. So 500 ms after that time is too early, however long rendering took.
  clickElsewhere(before + 500);
  expect(invitation()).not.toBeNull();

  // The page now belongs to the person with id 1. The sign-in with id 2 locks it, and the later
  // one with id 1 unlocks it.
  keepToOnePerson(() => 1);
  noteSignIn({ id: 2 });
  await expect.element(question).toBeVisible();
  // Late enough to refuse on an open page, so it's the lock alone that keeps the invitation.
  clickElsewhere(performance.now() + 1000);
  expect(invitation(), "behind the lock nobody sees it").not.toBeNull();
  noteSignIn({ id: 1 });
  await expect.element(question).toBeVisible();

  // Unlocking starts the first look afresh, and a full second from now lies beyond its end.
  clickElsewhere(performance.now() + 1000);
  await expect.element(question).not.toBeVisible();
  expect(invitation()).toBeNull();
  expect(requests).toEqual([]);
});
