/*
 * Follows texts through sending, leaving the screen, submission and giving up, against answers
 * that each test releases by hand. The order of the requests shows which text was sent and which
 * was dropped, and a `beforeunload` event shows whether anything still holds the page. Each test
 * uses record numbers of its own, because the state of a text is looked up by its name and could
 * otherwise carry over from one test to the next.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { holdWork } from "../utils/typing/unsavedWork";
import { failure, laterAnswer, startWith } from "./fixture";
import {
  caseText,
  claimText,
  keepSending,
  sendText,
  textArrived,
  type UnsavedText,
  unsavedWorkIn,
  whileSubmitting,
} from "./unsavedTexts";

const SAVE = "post /consultation/draft";

const written = (id: number, text: string) => caseText("/consultation/draft", { id, text });

/**
 * `open` is a function, so that the hold sees whichever text the test has assigned by then. What
 * `holdWork` returns is run when the test finishes, so that its hold doesn't last into the next
 * one.
 */
const holdOpen = (open: () => UnsavedText | null): void => onTestFinished(holdWork(() => unsavedWorkIn(open())));

/** Whether the browser asks before it closes the page. */
const isHeld = (): boolean => !window.dispatchEvent(new Event("beforeunload", { cancelable: true }));

// Three saves of case 12 begin while the first has no answer. The second is waiting when the third
// claims the name, so it is never sent: "Itching at" is missing from the final list.
test("of one record's texts the latest lands last, and what has the same number is another one's", async () => {
  const first = laterAnswer<object>();
  const answers = [first.answer, {}, {}];
  const { requests } = startWith({ [SAVE]: () => answers.shift(), "post /service": {} });
  const texts = () => requests.map(([, fields]) => (fields as { text: string }).text);
  const saves = ["Itching", "Itching at", "Itching at night"].map((text) => sendText(written(12, text)));
  // Waiting goes by the whole name: "service 12" shares just the number with "case 12", and is
  // sent while that still waits.
  await sendText({ name: "service 12", address: "/service", fields: { text: "Dermatology" } });
  expect(texts(), "the next one waits").toEqual(["Itching", "Dermatology"]);
  first.give({});
  await Promise.all(saves);
  expect(texts()).toEqual(["Itching", "Dermatology", "Itching at night"]);
});

test("what is submitted follows the save that is on its way, and none that waits for that", async () => {
  const first = laterAnswer<object>();
  const { requests } = startWith({ [SAVE]: () => first.answer });
  const saves = ["Itching", "Itching at"].map((text) => sendText(written(13, text)));
  const submit = vi.fn(async () => requests.length);
  const whole = written(13, "Itching at night");
  const submitting = whileSubmitting("case 13", submit, whole);
  expect(submit).not.toHaveBeenCalled();
  const closePage = () => window.dispatchEvent(new Event("pagehide"));
  closePage();
  // The submission itself still waits for the first save, so a page that goes now sends the draft
  // passed to `whileSubmitting`, with the whole text.
  expect(requests.at(-1), "as a draft, should the page go before").toEqual([SAVE, whole.fields]);
  first.give({});
  // `submit` counts the requests at the moment it runs: the first save and the draft from
  // `closePage` make two. The waiting "Itching at" would have made it three.
  expect(await submitting).toBe(2);
  // The submission has ended, so closing the page again has no draft left to send.
  closePage();
  await Promise.all(saves);
  expect(requests).toHaveLength(2);
});

test("the page is held until the server has what was written, wherever that is by now", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const answers = [laterAnswer<object>(), laterAnswer<object>(), laterAnswer<object>()] as const;
  const [save, behind, again] = answers;
  // A copy to take from, as `answers` is still needed to release each answer by its name. Once the
  // three are used up, further saves succeed at once.
  const queue = [...answers];
  const { dispatch } = startWith({ [SAVE]: () => queue.shift()?.answer ?? { success: true } });
  let open: UnsavedText | null = null;
  holdOpen(() => open);
  expect(isHeld(), "nothing is written").toBe(false);
  open = { ...written(5, "Itching"), onSaved: () => (open = null) };
  // This check also sets the save going: nothing else in the test sends the text of case 5, which
  // `onSaved` later clears.
  expect(isHeld()).toBe(true);
  save.give({ success: true });
  await vi.waitFor(() => expect(open, "it is saved meanwhile").toBeNull());
  expect(isHeld()).toBe(false);

  void keepSending({ dispatch }, written(8, "Itching"));
  expect(isHeld(), "it has left the screen unsaved").toBe(true);
  behind.give(Promise.reject(failure()));
  // The logged error shows that the first try is over. `keepSending` now pauses before its next
  // one, and `textArrived` sends the text without waiting for that.
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
  const reopening = textArrived("case 8");
  expect(isHeld(), "its case is being opened again").toBe(true);
  again.give({ success: true });
  await reopening;
  await vi.waitFor(() => expect(isHeld(), "it has arrived").toBe(false));

  void keepSending({ dispatch }, written(6, "Itching"));
  // Nothing is awaited since the text was handed over, so no answer can have been dealt with yet.
  // It is the claim that frees the page.
  claimText("case 6");
  expect(isHeld(), "it is given up").toBe(false);

  const sending = whileSubmitting("case 9", () => new Promise((resolve) => setTimeout(resolve, 10)));
  expect(isHeld(), "a report is being sent").toBe(true);
  await sending;
  expect(isHeld(), "it is sent").toBe(false);
});

// The first try fails, and `textArrived` sends the text a second time. The claim comes while that
// is under way, so its failure is still thrown to whoever reopens the case, but `isLatest` is
// false by then and `keepSending` doesn't start anew. The count stays at two.
test("what is given up while it is sent once more is not sent again", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const again = laterAnswer<object>();
  const answers = [Promise.reject(failure()), again.answer];
  const { dispatch, requests } = startWith({ [SAVE]: () => answers.shift() });
  void keepSending({ dispatch }, written(7, "Itching"));
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
  const saved = textArrived("case 7");
  await vi.waitFor(() => expect(requests).toHaveLength(2));
  claimText("case 7");
  again.give(Promise.reject(failure()));
  await expect(saved).rejects.toThrow();
  expect(requests).toHaveLength(2);
  expect(isHeld()).toBe(false);
});

test("a case that is opened while its text arrives is read without saving it once more", async () => {
  const save = laterAnswer<object>();
  const { dispatch, requests } = startWith({ [SAVE]: () => save.answer });
  void keepSending({ dispatch }, written(4, "Itching"));
  const opening = textArrived("case 4");
  save.give({ success: true });
  await opening;
  // `textArrived` waits for the save that is already on its way. As that succeeds, nothing is left
  // for its loop to send.
  expect(requests).toHaveLength(1);
});
