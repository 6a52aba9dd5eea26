/*
 * Follows unsaved work from the code that holds it to the question whether it may be lost. A test
 * registers work with holdWork, or through a component, and puts its own answers in place of the
 * dialog with askBy. Then it tries to leave by a view, the page, the address or a sign-out, and
 * compares the losses that were asked about. Both registrations are taken back when a test ends,
 * since they are shared by the whole page.
 */
import type { ReactElement } from "react";
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { holdFiles, UNSENT } from "../../actions/holdFiles";
import { isFreeToSignOut } from "../../actions/leavePage";
import { followLink, HistoryRouter, history } from "../pages/history";
import type { Dispatch } from "../store/buildActions";
import { mapOf } from "../store/persistent";
import { askBy, holdWork, mayLeave, mayLeavePage, saveWork, type UnsavedWork } from "./unsavedWork";
import { useUnsavedWork } from "./useUnsavedWork";

const LETTER: UnsavedWork = { name: "letter 12", loss: "Your letter has not been sent." };
const NOTES: UnsavedWork = { name: "notes 12", loss: "Your notes could not be saved.", save: async () => false };

/** Answers in turn; without one the question stands. */
function answer(...answers: boolean[]) {
  // Returns the address at the moment of the question, so that a test can check later what it was.
  const asked = vi.fn((..._losses: string[]) => window.location.hash);
  const ask = ({ losses }: { losses: string[] }): Promise<boolean> => {
    asked(...losses);
    const next = answers.shift();
    return next === undefined ? new Promise(() => {}) : Promise.resolve(next);
  };
  onTestFinished(askBy(ask));
  return asked;
}

const hold = (...work: UnsavedWork[]): void => onTestFinished(holdWork(() => work));

/** Older browsers ask for the event's value alone. */
function isHeld(): boolean {
  const event = document.createEvent("BeforeUnloadEvent") as BeforeUnloadEvent;
  event.initEvent("beforeunload", false, true);
  return !window.dispatchEvent(event) && event.returnValue !== "";
}

// Stands for a user who goes on working, like the keydown below, so that a permission to leave
// does not last into the next test.
afterEach(() => void window.dispatchEvent(new Event("pointerdown")));

test("what saves itself keeps nobody in a view, and everything that would go with the page is asked about once", async () => {
  const asked = answer(false, true, true);
  hold(NOTES);
  expect(await mayLeave()).toBe(true);
  expect(asked).not.toHaveBeenCalled();
  expect(isHeld(), "nobody would hear how a last request has ended").toBe(true);

  // Held twice, the letter must be asked about once. The notes are left out, as they can save
  // themselves, until they are named.
  hold(LETTER, LETTER);
  expect(await mayLeave()).toBe(false);
  expect(asked.mock.calls).toEqual([[LETTER.loss]]);
  expect(await mayLeave(NOTES.name)).toBe(true);
  expect(asked).toHaveBeenLastCalledWith(NOTES.loss);

  // Saving the notes fails, so their loss is still part of the next question.
  await saveWork();
  expect(await mayLeavePage()).toBe(true);
  expect(asked).toHaveBeenLastCalledWith(NOTES.loss, LETTER.loss);
  expect(isHeld(), "the browser does not ask again").toBe(false);
  window.dispatchEvent(new Event("keydown"));
  expect(isHeld(), "its writer has stayed after all").toBe(true);
});

test("of two that want to leave the last one is asked about", async () => {
  answer();
  hold(LETTER);
  const first = mayLeave();
  // The first question never gets an answer. Only this second call can settle it, with a no;
  // otherwise the test would wait for ever.
  void mayLeave();
  expect(await first).toBe(false);
});

function Letter({ text, onClose }: { text: string; onClose: () => void }): ReactElement {
  // An empty text holds nothing, so the screen closes without a question.
  const close = useUnsavedWork(onClose, text !== "" && LETTER);
  return (
    <button type="button" onClick={close}>
      Close
    </button>
  );
}

test("a screen holds its work until it is gone", async () => {
  const asked = answer(false, true);
  const onClose = vi.fn();
  const screen = await render(<Letter text="" onClose={onClose} />);
  const close = screen.getByRole("button");
  expect(isHeld()).toBe(false);
  await close.click();
  expect(onClose).toHaveBeenCalledOnce();
  await screen.rerender(<Letter text="Dear" onClose={onClose} />);
  expect(isHeld()).toBe(true);
  await close.click();
  expect(asked).toHaveBeenCalledOnce();
  expect(onClose).toHaveBeenCalledOnce();
  expect(await mayLeave(), "with the view").toBe(true);
  // The yes to leaving the view has closed the screen, too, without a click.
  expect(onClose).toHaveBeenCalledTimes(2);
  await screen.unmount();
  expect(isHeld()).toBe(false);
});

test("the address comes back while its user is asked, and leads on when they let go", async () => {
  const arrivals: string[] = [];
  const arrive = (_dispatch: Dispatch, _state: unknown, [path = ""]: string[]): unknown => arrivals.push(path);
  const store = { dispatch: vi.fn() as unknown as Dispatch, getState: () => mapOf({}) };
  // The address changes later than the call. The router starts after that, on "/start".
  const arrived = new Promise((resolve) => window.addEventListener("hashchange", resolve, { once: true }));
  followLink("/start");
  await arrived;
  new HistoryRouter({ ".*": arrive }, store);
  history.push("/list");
  history.push("/letter");
  arrivals.length = 0;

  // One answer for each leave below: three refusals, then the link to the same address is let
  // through, then the two steps back.
  const asked = answer(false, false, false, true, true);
  const release = holdWork(() => [LETTER]);
  const leave = async (go: () => void, ...expected: string[]): Promise<void> => {
    const questions = asked.mock.calls.length;
    go();
    await vi.waitFor(() => expect(asked).toHaveBeenCalledTimes(questions + 1));
    expect(asked, "the address while the question stands").toHaveLastReturnedWith("#/letter");
    await vi.waitFor(() => expect(arrivals).toEqual(expected));
  };
  await leave(() => window.history.back());
  await leave(() => followLink("/other"));
  await leave(() => followLink("/letter"));
  await leave(() => followLink("/letter"), "/letter");
  await leave(() => window.history.go(-2), "/letter", "/start");
  release();

  // Both entries are still there in their order, so neither the refusals nor the repeated link
  // have changed the history.
  window.history.forward();
  await vi.waitFor(() => expect(arrivals.at(-1)).toBe("/list"));
  window.history.forward();
  await vi.waitFor(() => expect(arrivals.at(-1)).toBe("/letter"));
  expect(asked).toHaveBeenCalledTimes(5);
});

test("whoever signs out is asked about what is being written in another tab, too", async () => {
  const asked = answer(false);
  hold(LETTER, NOTES);
  onTestFinished(holdFiles());
  // A channel does not hear its own messages but those of others with its name, so a second one in
  // the same page can play the other tab.
  const otherTab = new BroadcastChannel("vornalix_unsaved_work");
  onTestFinished(() => otherTab.close());
  const heard = vi.fn(({ data }: MessageEvent): void => {
    if (data === "question") otherTab.postMessage(["Your reply has not been sent."]);
  });
  otherTab.onmessage = heard;
  otherTab.postMessage("question");
  // The notes are missing from this answer, because they save themselves; the sign-out below still
  // asks about them in its own tab.
  await vi.waitFor(() => expect(heard.mock.lastCall?.[0].data).toEqual([LETTER.loss, UNSENT]));

  expect(await isFreeToSignOut({ dispatch: vi.fn() })).toBe(false);
  expect(asked).toHaveBeenCalledWith(LETTER.loss, NOTES.loss, UNSENT, "In another tab: Your reply has not been sent.");
});
