/*
 * Runs the waiting room in a real browser with a camera that fails once, and follows the patient
 * from the warning to a working picture. The platform's way to open devices is wrapped, so that
 * the test can refuse one request and keep hold of the tracks that the others open. These tracks
 * show at the end whether every device was let go.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../common/actions/fixture";
import { connectStore, createImmutableStore } from "../../common/immutable-store";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import { createLocalTracks, type LocalTrack } from "../../platform/LocalTrack";
import { video } from "../../platform/video";
import { PatientActions } from "../actions/PatientActions";
import * as reducers from "../reducers/PatientReducers";
import type { PatientPageState } from "../reducers/PatientState";
import { WaitingRoom } from "./WaitingRoom";

const WAITING = { id: 1, code: "x", type: "videoconference", status: "Interacted" } as PatientInteraction;

afterEach(() => {
  globalThis.PLATFORM = undefined;
});

test("a patient whose camera is refused can try it again, and talk without it", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  let opened: LocalTrack[] = [];
  // A refused request never gets into this function, so "opened" holds the tracks of the latest
  // request that succeeded.
  const open = vi.fn(async (constraints: MediaStreamConstraints) => {
    opened = await createLocalTracks(constraints);
    return opened;
  });
  globalThis.PLATFORM = { video: { ...video(), createLocalTracks: open } };
  startWith({ "get /patients/interactions/folder/x": WAITING });
  const store = createImmutableStore<PatientPageState>(reducers);
  store.dispatch(PatientActions.Actions.VerifiedInteraction(WAITING));
  const Root = connectStore(WaitingRoom, store);

  // Only the first request fails. The next one, for the microphone alone, goes through to the real
  // devices.
  open.mockRejectedValueOnce(new Error("no camera"));
  const { unmount } = await render(<Root />);
  await expect.element(page.getByRole("alert")).toHaveTextContent("Your clinician will hear you, but not see you.");
  // Either text will do, as it depends on the moment whether a sound has been picked up yet.
  await expect.element(page.getByText(/your microphone|Your microphone works/)).toBeVisible();
  // Kept now, because trying again replaces "opened".
  const [microphone] = opened;

  await page.getByRole("button", { name: "Try again" }).click();
  await expect.element(page.getByText("Your camera works")).toBeVisible();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  await unmount();
  // Three tracks: the microphone of the first attempt, and the camera and microphone of the
  // second.
  expect([microphone, ...opened].map((track) => track?.media.readyState)).toEqual(["ended", "ended", "ended"]);
});
