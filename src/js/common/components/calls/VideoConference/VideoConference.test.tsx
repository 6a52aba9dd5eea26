/*
 * Tests the video conference in a browser, with tracks from the platform's own function but a fake
 * room. The fake `connect` keeps the event handlers it is given, and the tests call them to play
 * what happens in the room. Other tabs are played with broadcast channels and a lock from this
 * same page. The mocks, `tracks` and `events` are shared by all tests; before each one the call is
 * joined, and afterwards the session storage and the recorded calls are cleared, as many checks
 * count calls from zero.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { createLocalTracks, type LocalTrack, listCameras } from "../../../../platform/LocalTrack";
import type { RoomEvents, VideoRoom } from "../../../../platform/video";
import { noteServerTime, serverNow } from "../../../utils/server/serverNow";
import { lossesInOtherTabs } from "../../../utils/session/otherTabs";
import { forgetCall, joinCall } from "../../../utils/session/pressedCall";
import { VideoConference, type VideoConferenceProps } from ".";

const CALL: VideoConferenceProps["call"] = { id: 7, twilioVideoToken: "first", specialistId: null };

let tracks: LocalTrack[] = [];
/**
 * The handlers of the latest connection; they are unset until `connect` has been called, so tests
 * wait for that call first.
 */
let events: RoomEvents;
const room = { publish: vi.fn(), unpublish: vi.fn(), leave: vi.fn() } satisfies VideoRoom;
const connect = vi.fn(async (_options: object, heard: RoomEvents): Promise<VideoRoom> => {
  events = heard;
  return room;
});
const video = {
  connect,
  listCameras,
  createLocalTracks: vi.fn(async (constraints: MediaStreamConstraints) => {
    // Holds the tracks of the latest opening. The component gets a copy of the array, so changes
    // to it don't reach the checks.
    tracks = await createLocalTracks(constraints);
    return [...tracks];
  }),
};
const devices = () => tracks.map(({ media }) => media.readyState);
const button = (name: string | RegExp) => page.getByRole("button", { name });

/**
 * All handlers are given by default. A later `rerender` passes its own props, and handlers it
 * leaves out are gone.
 */
function show(props: Partial<VideoConferenceProps> = {}) {
  return render(
    <VideoConference call={CALL} requester onFinish={vi.fn()} onInvite={vi.fn()} onCancel={vi.fn()} {...props} />,
  );
}

beforeEach(async () => {
  globalThis.PLATFORM = { video };
  // Marks the call as pressed for in this tab; without that the component asks before it opens the
  // camera.
  await joinCall(CALL.id);
  vi.spyOn(console, "error").mockReturnValue();
});

afterEach(() => {
  globalThis.PLATFORM = undefined;
  sessionStorage.clear();
  vi.clearAllMocks();
});

test("camera and microphone end with the room, also when it is left before they are there", async () => {
  // The devices take their time.
  const asking = await show();
  // Unmounting before the devices are asked for would not test their late arrival.
  await expect.poll(() => video.createLocalTracks.mock.calls.length).toBe(1);
  await asking.unmount();
  await expect.poll(devices).toEqual(["ended", "ended"]);
  expect(connect).not.toHaveBeenCalled();

  // Replaced at once, since a promise runs its executor while it is being created.
  let join = (_room: VideoRoom): void => {};
  connect.mockReturnValueOnce(
    new Promise((resolve) => {
      join = resolve;
    }),
  );
  const joining = await show();
  await expect.poll(() => connect.mock.calls.length).toBe(1);
  await joining.unmount();
  // No polling here: the devices must be off as soon as the component is gone, while the room is
  // still being joined.
  expect(devices()).toEqual(["ended", "ended"]);
  // The room arrives after its user has left, so it has to be left at once.
  join(room);
  await expect.poll(() => room.leave.mock.calls.length).toBe(1);
});

// The last value is the number of alerts: one for refused devices, none for a room that fails.
test.each([
  ["the camera is refused", () => video.createLocalTracks.mockRejectedValueOnce(new Error("refused")), 1],
  ["the room can't be joined", () => connect.mockRejectedValueOnce(new Error("expired")), 0],
])("when %s there is still a way out", async (_what, fail, alerts) => {
  const alert = vi.spyOn(window, "alert").mockReturnValue();
  // A refused camera yields no new tracks, and those of an earlier test must not be checked
  // instead.
  tracks = [];
  fail();
  await show();
  await expect.element(page.getByText("There was a problem connecting")).toBeVisible();
  await expect.element(button("Cancel")).toBeVisible();
  expect(devices()).not.toContain("live");
  expect(alert).toHaveBeenCalledTimes(alerts);
});

test("specialists can be invited when it is time by the server's clock, and again after an invitation that failed", async () => {
  // The countdown needs a clock the test can move; `setTimeout` is not faked and runs on.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "Date"] });
  onTestFinished(() => void vi.useRealTimers());
  const onInvite = vi.fn(async () => {});
  // The server is three minutes ahead. Measured by the device's clock, the invitation would still
  // be far off after the 1.5 seconds that pass below.
  noteServerTime(new Date(Date.now() + 180_000).toUTCString(), Date.now());
  await show({ call: { ...CALL, nextInviteTime: serverNow() + 1500 }, onInvite });
  // 1500 milliseconds are shown as 2, rounded up to whole seconds.
  await expect.element(button(/^Invite/)).toHaveTextContent(/\(2\)$/);
  await expect.element(button(/^Invite/)).toBeDisabled();
  vi.advanceTimersByTime(1500);
  await expect.element(button("Invite")).toBeEnabled();
  // The press leaves `nextInviteTime` as it was, so the button has to become usable again for a
  // second one.
  for (const times of [1, 2]) {
    await button("Invite").click();
    expect(onInvite).toHaveBeenCalledTimes(times);
  }
});

test("a case that is fetched again stays in its room, and nothing goes out before somebody is there", async () => {
  const { rerender } = await show();
  await expect.element(page.getByText("an available specialist...")).toBeVisible();
  await expect.poll(() => connect.mock.calls.length).toBe(1);
  // A new token must not cause a new connection, which the count of `connect` calls further down
  // confirms. The specialist's id changes the text and brings the Finish button.
  const call = { ...CALL, twilioVideoToken: "second", specialistId: 3 };
  await rerender(<VideoConference call={call} requester onFinish={vi.fn()} />);
  await expect.element(page.getByText("waiting for the specialist to connect...")).toBeVisible();
  await expect.element(button("Finish")).toBeVisible();
  expect(room.publish).not.toHaveBeenCalled();

  events.onArrived();
  // `publish` takes one track at a time; flattening its argument lists gives the published tracks
  // in order.
  expect(room.publish.mock.calls.flat()).toEqual(tracks);
  // Plays the other side's picture. It comes straight from the platform's function, not the mock,
  // so `tracks` still holds the user's own.
  const [shown] = await createLocalTracks({ video: true });
  if (shown) events.onTrack(shown);
  await button("Mute").click();
  await expect.element(button("Muted")).toBeVisible();
  expect(tracks.map(({ media }) => media.enabled)).toEqual([false, false]);

  // The picture is stopped and detached before the news comes, so nobody is left to be seen.
  shown?.stop();
  shown?.detach();
  events.onTrackEnded();
  await expect.element(page.getByText("waiting for the specialist to connect...")).toBeVisible();
  expect(connect).toHaveBeenCalledTimes(1);

  // A track that is already disabled on arrival means that the other side is there but away for
  // the moment.
  const [muted] = await createLocalTracks({ video: true });
  muted?.disable();
  if (muted) events.onTrack(muted);
  await expect.element(page.getByText("The specialist has temporarily left the conference.")).toBeVisible();
  // It ends with the picture turned on, so the notice has to be gone.
  for (const isEnabled of [true, false, true]) events.onTurned("video", isEnabled);
  await expect.element(page.getByText("temporarily left")).not.toBeInTheDocument();
  muted?.stop();
});

/** It goes to sleep then, and hears nothing. */
async function joinInOtherTab(id: number): Promise<void> {
  const over = new AbortController();
  onTestFinished(() => over.abort());
  // Resolves once the lock is granted, so the call is taken before the test goes on.
  await new Promise<void>((resolve) => {
    // A web lock is held until the promise of its callback settles, here when the test finishes.
    // Locks exclude other requests from the same page too, which is why no second tab is needed.
    const keep = (): Promise<void> => {
      resolve();
      return new Promise((release) => over.signal.addEventListener("abort", () => release()));
    };
    navigator.locks.request(`vornalix call ${id}`, keep).catch(() => "taken");
  });
}

test("another tab's call is not joined before somebody goes on with it here, and ends here once it is taken back", async () => {
  // Another id than the one joined before each test, as this call has to belong to the other tab.
  const call = { ...CALL, id: 8 };
  const otherTab = new BroadcastChannel("vornalix_texts");
  onTestFinished(() => otherTab.close());
  await joinInOtherTab(8);
  await show({ call });
  await expect.element(page.getByText("You joined this video call in another tab.")).toBeVisible();
  await expect.element(button("Finish")).not.toBeInTheDocument();
  expect(connect).not.toHaveBeenCalled();

  await button("Go on here").click();
  await expect.poll(() => connect.mock.calls.length).toBe(1);
  events.onArrived();
  // The message by which another tab takes the call back. A broadcast channel reaches the other
  // channel objects of its name, also within one page.
  otherTab.postMessage({ name: "call 8", kind: "wanted", at: Date.now() });
  await expect.element(button("Go on here")).toBeVisible();
  expect(devices()).toEqual(["ended", "ended"]);
});

test("a call that nobody has pressed for here opens no camera before they go on with it, and can be finished", async () => {
  // Undoes the joining done before each test.
  sessionStorage.clear();
  const onFinish = vi.fn();
  await show({ requester: false, onFinish });
  await expect.element(page.getByText("This video call has begun.")).toBeVisible();
  await button("Finish").click();
  expect(onFinish).toHaveBeenCalledTimes(1);
  expect(video.createLocalTracks).not.toHaveBeenCalled();

  await button("Go on here").click();
  await expect.poll(() => connect.mock.calls.length).toBe(1);
  // The camera is opened before the room is joined, so both tracks are there by now.
  expect(devices()).toEqual(["live", "live"]);
});

test("who turns to a patient is neither seen nor heard in the call meanwhile, and comes back as muted as before", async () => {
  const { rerender, unmount } = await show();
  await expect.poll(() => connect.mock.calls.length).toBe(1);
  events.onArrived();
  const [shown] = await createLocalTracks({ video: true });
  if (shown) events.onTrack(shown);
  await button("Mute").click();
  await rerender(<VideoConference call={CALL} requester isWithPatient />);
  await expect.poll(devices).toEqual(["ended", "ended"]);
  expect(room.leave).toHaveBeenCalled();

  await rerender(<VideoConference call={CALL} requester />);
  // The second connection comes with newly opened tracks, so `tracks` no longer holds the ended
  // ones.
  await expect.poll(() => connect.mock.calls.length).toBe(2);
  const enabled = () => tracks.map(({ media }) => media.enabled);
  expect(devices()).toEqual(["live", "live"]);
  // The new tracks run, but disabled: muting outlasts the old ones.
  expect(enabled()).toEqual([false, false]);
  shown?.stop();

  // From another view, or after a reload.
  await unmount();
  const anew = await show();
  await expect.poll(() => connect.mock.calls.length).toBe(3);
  // Muting also outlasts the component itself, so it is not kept in its state alone.
  expect(enabled()).toEqual([false, false]);
  await anew.unmount();
  // Forgetting the call drops the muting with it; joined again, it starts with sound and picture.
  forgetCall(CALL.id);
  await joinCall(CALL.id);
  await show();
  await expect.poll(() => connect.mock.calls.length).toBe(4);
  expect(enabled(), "in a new call").toEqual([true, true]);
});

test("who meets somebody in another tab has left the call that waits here, and comes back only by a press", async () => {
  const otherTab = new BroadcastChannel("vornalix_unsaved_work");
  onTestFinished(() => otherTab.close());
  // Collects what the component's side posts. A channel doesn't hear its own messages, so the
  // "meeting" sent below is not among them.
  const told = vi.fn();
  otherTab.onmessage = ({ data }) => told(data);
  const { rerender } = await show();
  await expect.poll(() => connect.mock.calls.length).toBe(1);
  otherTab.postMessage("meeting");
  await expect.element(page.getByText("You went on in another tab or on another device.")).toBeVisible();
  await expect.element(button("Cancel")).toBeVisible();
  expect(devices()).toEqual(["ended", "ended"]);
  expect(room.leave).toHaveBeenCalled();
  const onFinish = vi.fn();
  // A specialist who has come doesn't bring the user back into the room either.
  await rerender(<VideoConference call={{ ...CALL, specialistId: 3 }} requester onFinish={onFinish} />);
  await expect.element(button("Finish")).toBeVisible();
  expect(connect).toHaveBeenCalledTimes(1);

  await button("Go on here").click();
  await expect.poll(() => connect.mock.calls.length).toBe(2);
  // Joining a room is not yet a meeting; other tabs are told when somebody arrives.
  expect(told).not.toHaveBeenCalled();
  events.onArrived();
  await expect.poll(() => told.mock.calls).toEqual([["meeting"]]);
  events.onArrived();
  // This posts "question" on the same channel. Messages keep their order, so a second "meeting"
  // would have to stand before it in the list.
  await lossesInOtherTabs();
  expect(told.mock.calls, "who comes back parts nobody").toEqual([["meeting"], ["question"]]);
});

test("a room that was lost can be joined again, with the latest token", async () => {
  // Lets the test skip the delay between the end of a room and the notice of it.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  const { rerender } = await show();
  await expect.element(page.getByText("an available specialist...")).toBeVisible();
  await expect.poll(() => connect.mock.calls.length).toBe(1);
  // The newer token arrives while the first room is still in use and matters only for the next
  // connection.
  await rerender(<VideoConference call={{ ...CALL, twilioVideoToken: "second" }} requester onFinish={vi.fn()} />);
  events.onEnded();
  // The async variant also lets pending promises run while the time passes.
  await vi.advanceTimersByTimeAsync(5000);
  await button("Connect again").click();
  await expect.poll(() => connect.mock.calls.at(-1)?.[0]).toMatchObject({ token: "second" });
  await expect.element(button("Connect again")).not.toBeInTheDocument();
});
