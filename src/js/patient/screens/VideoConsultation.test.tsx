/*
 * Takes the video call through a lost room, a takeover elsewhere and a reload, with real media
 * tracks but a stubbed connection. The stub notes the tokens used for joining and keeps the room's
 * event handlers, so that the test can end the room itself. New tokens arrive through the polled
 * interaction, and the list of joined tokens shows whether the screen used them. The stages share
 * one store and one list of tracks, so their order matters.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../common/actions/fixture";
import { connectStore, createImmutableStore } from "../../common/immutable-store";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import { createLocalTracks, type LocalTrack } from "../../platform/LocalTrack";
import { type RoomEvents, video } from "../../platform/video";
import { PatientActions } from "../actions/PatientActions";
import * as reducers from "../reducers/PatientReducers";
import type { PatientPageState } from "../reducers/PatientState";
import { VideoConsultation } from "./VideoConsultation";

const ADMITTED = { id: 1, code: "x", type: "videoconference", status: "Engaged" } as PatientInteraction;

// Storage, timers and the platform are shared by the whole page, so what one test leaves there
// would reach the next.
afterEach(() => {
  sessionStorage.clear();
  vi.useRealTimers();
  globalThis.PLATFORM = undefined;
});

test("a lost room is joined again under the patient's eyes alone, and one that goes on elsewhere when they say so", async () => {
  const opened: LocalTrack[] = [];
  const joined: string[] = [];
  let events: RoomEvents | undefined;
  globalThis.PLATFORM = {
    video: {
      ...video(),
      // The tracks are opened for real and noted, which lets the test see later whether camera and
      // microphone were truly released.
      async createLocalTracks(constraints: MediaStreamConstraints) {
        const tracks = await createLocalTracks(constraints);
        opened.push(...tracks);
        return tracks;
      },
      // No room is joined: the token is noted, and the handlers are kept for the test to call.
      async connect({ token }: { token: string }, heard: RoomEvents) {
        joined.push(token);
        events = heard;
        return { publish() {}, unpublish() {}, leave() {} };
      },
    },
  };
  let news = { ...ADMITTED, twilioVideoToken: "first" };
  const { requests } = startWith({ "get /patients/interactions/folder/x": () => news });
  const store = createImmutableStore<PatientPageState>(reducers);
  async function hear(twilioVideoToken: string): Promise<void> {
    news = { ...ADMITTED, twilioVideoToken };
    // The page asks again once it has taken in the last answer.
    const enough = requests.length + 2;
    // Each try moves the fake clock on by three seconds. The call returns vi itself, which is
    // truthy, so the expression yields the number of requests.
    await expect.poll(() => vi.advanceTimersByTime(3000) && requests.length).toBeGreaterThanOrEqual(enough);
  }
  const isHidden = vi.spyOn(document, "hidden", "get").mockReturnValue(false);
  // Only these two are replaced, so the clock moves when the test says so while dates stay real.
  vi.useFakeTimers({ toFake: ["setTimeout", "setInterval"] });
  store.dispatch(PatientActions.Actions.VerifiedInteraction(news));
  const Root = connectStore(VideoConsultation, store);
  const { unmount } = await render(<Root />);
  const isTalking = () => expect.element(page.getByRole("button", { name: "Mute" })).toBeEnabled();
  await isTalking();

  // The call was taken over elsewhere. Both tracks must be released, and even a fresh token must
  // not bring the patient back until they press the button; otherwise two places could keep taking
  // the call from each other.
  events?.onEnded("replaced");
  const goOn = page.getByRole("button", { name: "Continue here" });
  await expect.element(goOn).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Leave" })).not.toBeInTheDocument();
  expect(opened.map(({ media }) => media.readyState)).toEqual(["ended", "ended"]);
  await hear("second");
  await expect.element(goOn).toBeVisible();
  expect(joined).toEqual(["first"]);
  await goOn.click();
  await isTalking();
  expect(joined).toEqual(["first", "second"]);

  // The page is in the background while the room is lost. Time and a third token pass without a
  // new connection, so microphone and camera are not opened unseen; joining waits for the page to
  // be visible again.
  isHidden.mockReturnValue(true);
  await page.getByRole("button", { name: "Mute" }).click();
  events?.onEnded();
  await page.getByRole("button", { name: "Camera" }).click();
  vi.advanceTimersByTime(5000);
  await expect.element(page.getByText(/The connection was lost/)).toBeVisible();
  await hear("third");
  await expect.element(page.getByText(/The connection was lost/)).toBeVisible();
  expect(joined).toHaveLength(2);
  isHidden.mockReturnValue(false);
  document.dispatchEvent(new Event("visibilitychange"));
  await isTalking();
  expect(joined).toEqual(["first", "second", "third"]);
  const live = () =>
    opened.filter(({ media }) => media.readyState === "live").map(({ kind, isEnabled }) => [kind, isEnabled]);
  // Mute and Camera were pressed around the loss, and both choices hold in the new room: the
  // microphone is open but disabled, and no camera track is live.
  expect(live()).toEqual([["audio", false]]);

  // As after a reload.
  await unmount();
  await render(<Root />);
  await isTalking();
  expect(live()).toEqual([["audio", false]]);
  // Turning the camera on opens a new video track and must leave the microphone muted.
  await page.getByRole("button", { name: "Camera" }).click();
  await expect.poll(live).toEqual([
    ["audio", false],
    ["video", true],
  ]);
});
