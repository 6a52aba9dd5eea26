/*
 * These browser tests drive the dictation window from the button that opens it, against a faked
 * microphone and clipboard. Each test calls show, which installs the fakes, renders the button
 * with a fresh store and opens it. Speech is simulated by dispatching transcripts into that same
 * store, so no sound is involved. The recorder and clipboard mocks are shared by the tests, which
 * is why their calls are cleared before each one and the platform is taken away after it.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { Platform } from "../../../../platform/facility";
import { UserActions } from "../../../actions/UserActions";
import { storeAfter } from "../../../reducers/fixture";
import { DictaphoneButton } from ".";

const writeText = vi.fn(async (_text: string) => {});
const recorder = { start: vi.fn(), stop: vi.fn(), close: vi.fn() };
/**
 * The match is exact because "Dictate" is also the beginning of "Dictate text" and "Dictate note".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const note = page.getByRole("textbox", { name: "Dictate a note" });

beforeEach(() => {
  vi.clearAllMocks();
  // Clearing forgets only the calls; the reset also drops a rejection that was queued for one call
  // and not used up.
  writeText.mockReset();
});
afterEach(() => {
  globalThis.PLATFORM = undefined;
});

/**
 * The platform has to be in place before the click that opens the window. Entries of the platform
 * argument replace the defaults whole, as they are spread last.
 */
async function show(canUseExperimentalFeatures: boolean, platform: Partial<Platform> = {}) {
  globalThis.PLATFORM = {
    clipboard: { writeText },
    microphone: { isSupported: () => true, open: async () => recorder },
    ...platform,
  };
  const { dispatch, getState } = storeAfter();
  dispatch({ type: "UserFetched", args: { user: { id: 7 }, canUseExperimentalFeatures } });
  await render(<DictaphoneButton store={getState()} dispatch={dispatch} nhsNumber="9434765919" />);
  await button("Dictate text").click();
  const hear = (transcript: string) => dispatch(UserActions.Actions.TranscribedSpeech({ transcript }));
  return { hear };
}

/** A press before the microphone is open records nothing. */
async function dictate(): Promise<void> {
  // The press is repeated until one has started the recorder. The calls are counted before each
  // press, because a press during a recording would stop it again.
  await expect
    .poll(async () => {
      if (recorder.start.mock.calls.length === 0) await button("Dictate").click();
      return recorder.start.mock.calls.length;
    })
    .toBe(1);
}

test("a note is dictated, ended by a second tap, copied and made a letter", async () => {
  const compose = vi.spyOn(UserActions.Actions, "ComposeLetter").mockReturnValue(async () => {});
  const { hear } = await show(true);
  await dictate();
  await hear("Seen today.");
  await expect.element(note).toHaveValue("Seen today.");

  // The first tap only shows the hint and leaves the recorder running; the second one stops it.
  await note.click();
  await expect.element(page.getByText("Tap again to stop dictation.")).toBeVisible();
  expect(recorder.stop).not.toHaveBeenCalled();
  await note.click();
  expect(recorder.stop).toHaveBeenCalledOnce();

  await button("Create letter").click();
  expect(compose).toHaveBeenCalledWith({
    text: "Seen today.",
    correspondenceType: "EMAIL",
    nhsNumber: "9434765919",
  });

  // When the clipboard refuses, the text is offered in a prompt as its default answer, the second
  // argument. The mock keeps the real prompt from blocking the page. No success may be announced
  // then; the next press finds a working clipboard and does announce it.
  const prompt = vi.spyOn(window, "prompt").mockReturnValue(null);
  writeText.mockRejectedValueOnce(new Error("not allowed"));
  await button("Copy text").click();
  await expect.poll(() => prompt.mock.lastCall?.[1]).toBe("Seen today.");
  const copied = page.getByText("Text copied to clipboard");
  expect(copied.elements()).toEqual([]);
  await button("Copy text").click();
  await expect.element(copied).toBeVisible();
  expect(writeText).toHaveBeenLastCalledWith("Seen today.");
});

test("a phone asks first what it is to record for, and can be another device's dictaphone", async () => {
  await show(false, { phoneShell: { platform: "iOS", version: "17.4.1" } });
  // The exact name also shows that the offer to send a letter is missing without experimental
  // features.
  await expect.element(button("Dictate note")).toBeVisible();
  await button("Use dictaphone with Vornalix web").click();
  await expect.element(page.getByText("Place your cursor into any text input box.")).toBeVisible();
  await expect.element(note).not.toBeInTheDocument();

  await dictate();
  await expect.element(page.getByText("Speak now...")).toBeVisible();
  await expect.element(page.getByText("Listening...")).toBeVisible();
  // Without experimental features the footer has a "Close" button of its own, so the name alone
  // does not settle on one button.
  await page.getByRole("button", { name: "Close" }).last().click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(recorder.close).toHaveBeenCalledOnce();
});

test("without a microphone the window says so, and can still be closed", async () => {
  // Opening fails as it does without a device. The message of the error becomes the alert, and the
  // actions that need a recording are disabled.
  const open = async (): Promise<never> => {
    throw new Error("Requested device not found");
  };
  await show(true, { microphone: { isSupported: () => true, open } });
  await expect.element(page.getByRole("alert")).toHaveTextContent("Requested device not found");
  await expect.element(button("Dictate")).toBeDisabled();
  await expect.element(button("Create letter")).toBeDisabled();
  await button("Close").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
