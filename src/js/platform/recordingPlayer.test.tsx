/*
 * Plays a real sound file and steers it while it is still starting, when a pause or a new position
 * could get lost.
 */
import { expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { recordingPlayer } from "./recordingPlayer";

const RINGING = new URL("../../sounds/ringing.wav", import.meta.url).href;

test("while a recording starts, a pause holds, and of many positions the last one counts", async () => {
  // Browsers play nothing until the user has touched the page.
  await userEvent.click(document.body);
  const onStop = vi.fn();
  const recording = await recordingPlayer().open(RINGING, new AbortController().signal, onStop);

  const starting = vi.spyOn(HTMLMediaElement.prototype, "play");
  recording.play();
  recording.pause();
  // Waits until the browser has really started, so that the pause is tested after it.
  await starting.mock.results[0]?.value;
  const [player] = starting.mock.contexts as HTMLMediaElement[];
  await expect.poll(() => player?.paused).toBe(true);
  expect(recording.position()).toBeLessThan(0.1);

  recording.play();
  for (const position of [0.3, 0.6, 0.9, 1.2, 1.5]) recording.seek(position);
  expect(recording.position()).toBe(1.5);
  // Playing on from 1.5 reaches the end, which is reported once despite the five positions.
  await expect.poll(() => onStop.mock.calls).toHaveLength(1);

  recording.play();
  await expect.poll(recording.position).toBeGreaterThan(0);
  // Below 1, so it began anew and not at 1.5.
  expect(recording.position()).toBeLessThan(1);
});
