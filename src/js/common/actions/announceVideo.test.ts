/*
 * Checks when recording begins: at once on iOS and on Android below 11, but from Android 11 on
 * only after the alert is closed.
 */
import { expect, test, vi } from "vitest";
import { announceVideo } from "./announceVideo";
import { startWith } from "./fixture";
import { UIActions } from "./UIActions";

test.each([
  ["iOS", "17.4.1", true],
  ["Android", "8.1.0", true],
  ["Android", "10", true],
  ["Android", "11", false],
  ["Android", "14", false],
])("on %s %s a video begins at once: %s", (platform, version, atOnce) => {
  globalThis.PLATFORM = { phoneShell: { platform, version } };
  const { dispatch } = startWith({});
  const record = vi.fn();
  announceVideo(dispatch, record);
  expect(record).toHaveBeenCalledTimes(atOnce ? 1 : 0);
  // Closing the alert runs its callback. Where recording began at once no alert was shown, so the
  // count stays at one.
  dispatch(UIActions.Actions.HideErrorModal());
  expect(record).toHaveBeenCalledOnce();
  globalThis.PLATFORM = undefined;
});
