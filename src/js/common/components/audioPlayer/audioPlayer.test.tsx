/*
 * Tests the player in a browser against a fake platform whose recordings make no sound.
 * `silentRecordings` installs that platform and returns what the player asked of it; the tests
 * then load or end a sound by hand and check buttons, time and calls. The platform is a global, so
 * it is removed after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { Recording } from "../../../platform/recordingPlayer";
import { Player } from ".";

const button = (name: string) => page.getByRole("button", { name, exact: true });
const seekBar = () => page.getByRole("slider", { name: "Position" });

/** Recordings without a sound: a test says when they are loaded, where they are and when they end. */
function silentRecordings(length: number) {
  // One entry for each call of `open`, in order, so its length is the number of fetches.
  const sounds: { address: string; signal: AbortSignal; load: () => void; end: () => void }[] = [];
  // All sounds of a test share this one recording, so its calls don't tell which player made them.
  const recording = {
    length,
    position: vi.fn(() => 65.4),
    play: vi.fn(),
    pause: vi.fn(),
    seek: vi.fn(),
  } satisfies Recording;
  globalThis.PLATFORM = {
    recordingPlayer: {
      open: (address, signal, end) =>
        new Promise((resolve) => {
          // The promise stays pending until the test calls `load`; an abort shows in the signal
          // alone.
          sounds.push({ address, signal, load: () => resolve(recording), end });
        }),
    },
  };
  return { sounds, recording };
}

afterEach(() => {
  globalThis.PLATFORM = undefined;
});

test("a recording is fetched at the first press of play, and a pause pressed meanwhile holds", async () => {
  const { sounds, recording } = silentRecordings(125);
  await render(<Player urls={["/1.mp3"]} labels={["alone"]} />);
  expect(sounds).toEqual([]);
  // A label is shown only when there are several.
  expect(page.getByText("alone").query()).toBeNull();

  await button("Play").click();
  await button("Pause").click();
  sounds[0]?.load();
  // The time appears once the recording is loaded: position 0 of 125 seconds.
  await expect.element(page.getByText("0:00 / 2:05")).toBeVisible();
  expect(recording.play).not.toHaveBeenCalled();

  await button("Play").click();
  expect(recording.play).toHaveBeenCalledOnce();
  expect(sounds).toHaveLength(1);
});

test("it shows where it is, goes where it is sent and waits at its start when it has ended", async () => {
  const { sounds, recording } = silentRecordings(125);
  await render(<Player urls={["/1.mp3", "/2.mp3"]} />);
  await button("Play").click();
  sounds[0]?.load();
  // The 1:05 comes from the fake position of 65.4 at the first tick of the timer, a second after
  // the start.
  await expect.element(page.getByText("1:05 / 2:05")).toBeVisible();

  // Paused first, or the next tick would put 1:05 back over the position that is sought.
  await button("Pause").click();
  await seekBar().click();
  // The click gives the bar focus but also seeks, so the check below looks at the last call: End
  // goes to the maximum, 125.
  await userEvent.keyboard("{End}");
  expect(recording.seek).toHaveBeenLastCalledWith(125);
  await expect.element(page.getByText("2:05 / 2:05")).toBeVisible();

  // It has to be playing again, or the return to "Play" after the end would prove nothing.
  await button("Play").click();
  await expect.element(button("Pause")).toBeVisible();
  sounds[0]?.end();
  await expect.element(page.getByText("0:00 / 2:05")).toBeVisible();
  await expect.element(button("Play")).toBeVisible();
  expect(sounds).toHaveLength(1);
});

test("another recording silences the one before and waits; so does a player that goes", async () => {
  const { sounds, recording } = silentRecordings(125);
  const urls = ["/1.mp3", "/2.mp3", "/3.mp3"];
  const { unmount } = await render(<Player urls={urls} labels={["first", "second", "third"]} />);
  await expect.element(button("Previous recording")).toBeDisabled();
  await button("Play").click();
  sounds[0]?.load();
  await expect.element(page.getByText("0:00 / 2:05")).toBeVisible();

  await button("Next recording").click();
  expect(recording.pause).toHaveBeenCalled();
  // The second recording gets a player of its own, so the first one unmounts and aborts its
  // signal, though it had long been loaded. The single entry also shows that the second is not
  // fetched yet.
  expect(sounds.map(({ signal }) => signal.aborted)).toEqual([true]);
  await expect.element(page.getByText("second")).toBeVisible();
  await expect.element(button("Next recording")).toHaveAttribute("title", "Playing 2 of 3 recordings");

  await button("Play").click();
  // The second recording is still loading here, as its `load` was never called.
  await unmount();
  expect(sounds.map(({ address, signal }) => [address, signal.aborted])).toEqual([
    ["/1.mp3", true],
    ["/2.mp3", true],
  ]);
});

test("of two players only the one that was started last is heard", async () => {
  const { sounds } = silentRecordings(125);
  await render(
    <>
      <Player urls={["/1.mp3"]} />
      <Player urls={["/2.mp3"]} />
    </>,
  );
  await button("Play").first().click();
  sounds[0]?.load();
  await expect.element(page.getByText("0:00 / 2:05")).toBeVisible();
  // The first player's button is called "Pause" by now, so this name finds the second player
  // alone.
  await button("Play").click();
  sounds[1]?.load();
  // The first player falls silent only when the second one's recording is there, hence the
  // polling.
  await expect
    .poll(() =>
      page
        .getByRole("button")
        .elements()
        .map((each) => each.getAttribute("title")),
    )
    .toEqual(["Play", "Pause"]);
});

test("a stream without an end shows its position alone", async () => {
  const { sounds } = silentRecordings(Number.POSITIVE_INFINITY);
  await render(<Player urls={["/1.mp3"]} />);
  await button("Play").click();
  sounds[0]?.load();
  // Without `exact`, a text such as "1:05 / 2:05" would match too.
  await expect.element(page.getByText("1:05", { exact: true })).toBeVisible();
  await expect.element(seekBar()).toBeDisabled();
});
