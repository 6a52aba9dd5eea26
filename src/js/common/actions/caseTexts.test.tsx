/*
 * Checks when closing the page is held back for the sake of unsaved texts, by firing a cancelable
 * beforeunload event and seeing whether a listener prevents it. The first test goes through texts
 * that are open, too long, failed or left behind; the second through requests still on their way.
 * Both change the open text between the checks, so each check depends on the steps before it.
 */
import { expect, test, vi } from "vitest";
import {
  claimText,
  keepSending,
  saveTextsBeforeLeaving,
  sendOnce,
  textsArrived,
  type UnsavedText,
  whileSubmitting,
} from "./caseTexts";
import { failure, laterAnswer, startWith } from "./fixture";

const SAVE = "post /consultation/draft";

/** Whether the browser asks before it closes the page. */
const isHeld = (): boolean => !window.dispatchEvent(new Event("beforeunload", { cancelable: true }));

test("the page is held only for what would be lost with it, and only until that is saved", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  let isDown = false;
  const { dispatch, requests } = startWith({ [SAVE]: () => (isDown ? failure() : { success: true }) });
  let open: UnsavedText | null = null;
  const write = (text: string): UnsavedText => {
    // Saving clears the variable, so a null further down means that the text has arrived.
    open = { address: "/consultation/draft", fields: { id: 5, text }, onSaved: () => (open = null) };
    return open;
  };
  // The page is given a function, not a text, since the open text changes after this call.
  saveTextsBeforeLeaving({ dispatch }, () => open);
  expect(isHeld(), "nothing is written").toBe(false);

  write("Itching");
  expect(isHeld(), "a last request can take it along").toBe(false);
  expect(requests).toEqual([]);

  // Each ä takes two bytes in UTF-8, so these 11,000 characters make 22,000 bytes.
  write("ä".repeat(11_000));
  expect(isHeld(), "too long for a last request").toBe(true);
  // Nobody asked for a save here: holding the page also sent the text.
  await vi.waitFor(() => expect(open).toBeNull());
  expect(isHeld(), "saved meanwhile").toBe(false);

  isDown = true;
  await expect(sendOnce(write("Itching"))).rejects.toThrow();
  expect(isHeld(), "the server could not be reached").toBe(true);
  // With no text open, the next check depends on the one kept for case 6 alone.
  open = null;

  const behind = { address: "/consultation/draft", fields: { id: 6, text: "Itching" } };
  void keepSending({ dispatch }, behind);
  expect(isHeld(), "it has left the screen unsaved").toBe(true);
  claimText(6);
  expect(isHeld(), "it is given up").toBe(false);
});

test("what is on its way holds the page when it could arrive late, or not at all", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const answers = [laterAnswer<object>(), laterAnswer<object>(), laterAnswer<object>()];
  const [older, behind, report] = answers as [(typeof answers)[0], (typeof answers)[0], (typeof answers)[0]];
  // A copy, since shift empties it. Requests take the answers in order: case 7, the first try for
  // case 8, then its second; later ones succeed at once.
  const queue = [...answers];
  const { dispatch } = startWith({ [SAVE]: () => queue.shift()?.answer ?? { success: true } });
  const text = (id: number, written: string) => ({ address: "/consultation/draft", fields: { id, text: written } });
  let open: UnsavedText | null = { ...text(7, "Itching"), onSaved: () => (open = null) };
  saveTextsBeforeLeaving({ dispatch }, () => open);

  const first = sendOnce(open);
  expect(isHeld(), "the same text is on its way").toBe(false);
  open = { ...text(7, "Itching at night"), onSaved: () => (open = null) };
  expect(isHeld(), "an older text could land after the last one").toBe(true);
  open = null;
  older.give({ success: true });
  await first;

  void keepSending({ dispatch }, text(8, "Itching"));
  // Makes the first try for case 8 fail, so its text is still unsaved when the case is opened
  // again.
  behind.give(Promise.reject(failure()));
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
  const reopening = textsArrived({ dispatch }, 8);
  expect(isHeld(), "its case is being opened again").toBe(true);
  report.give({ success: true });
  await reopening;
  await vi.waitFor(() => expect(isHeld(), "it has arrived").toBe(false));

  // No text is involved: the running submission holds the page by itself until its promise
  // settles.
  const sending = whileSubmitting(9, () => new Promise((resolve) => setTimeout(resolve, 10)));
  expect(isHeld(), "a report is being sent").toBe(true);
  await sending;
  expect(isHeld(), "it is sent").toBe(false);
});
