/*
 * Plays the messages of dictations into rendered forms and checks which field ends up with which
 * text, what is asked about and what is reported as too late. The messages go synchronously
 * through hear to writeTranscript, whose module remembers its dictations between calls, so their
 * order and the time between them decide the result. Time is moved by afterSeconds, which changes
 * performance.now() alone, or by stopClock, which fakes the timers too; tests go back to real
 * timers before they wait for elements on the page. A press before each test and a reset after it
 * keep the tests apart.
 */
import type { ReactElement } from "react";
import { useState } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Dialog } from "../../components/dialogs/Dialog";
import { PatientBanner } from "../../components/patients/PatientBanner";
import { message, notification } from "../../toasts";
import { notify } from "../notify";
import type { Transcript } from "./dictation";
import { finishDictation, writeTranscript } from "./writeTranscript";

/**
 * Has no words, and so is taken as the press of a microphone in this page. A message with both
 * start and words, as some tests spell out, is the server's sign that speech begins, and opens no
 * dictation of this page's own.
 */
const START: Transcript = { transcript: null, partial: true, start: true };
const STOP: Transcript = { transcript: null, partial: true, stop: true };
const interim = (transcript: string): Transcript => ({ transcript, partial: true });
const final = (transcript: string): Transcript => ({ transcript });

const onChange = vi.fn();

/** Keeps its text as most forms do. */
function Notes({ text = "", className }: { text?: string; className?: string }): ReactElement {
  // The field is controlled: a text written past React's change event would be put back at the
  // next render.
  const [value, setValue] = useState(text);
  function change(typed: string): void {
    onChange(typed);
    setValue(typed);
  }
  return (
    <div>
      <textarea className={className} value={value} onChange={(event) => change(event.target.value)} />
    </div>
  );
}

/** Two of them, of which one is dictated into. */
const twoNotes = (dictating?: number) =>
  [0, 1].map((key) => <Notes key={key} className={key === dictating ? "transcription-formfield" : undefined} />);

const fields = () => [...document.querySelectorAll<HTMLInputElement>("input, textarea")];
const texts = () => fields().map(({ value }) => value);
const prompts = () => [...document.querySelectorAll(".transcription-listening")].map(({ textContent }) => textContent);

function hear(...messages: Transcript[]): void {
  for (const message of messages) writeTranscript(message);
}

/** Types at the caret, as a person does. */
const type = (text: string) => document.execCommand("insertText", false, text);

/** Without a press meanwhile. */
function afterSeconds(seconds: number): void {
  // The former mock has to go first, or the seconds would add up: 100 and then 130 are both
  // counted from the real present, about 30 seconds apart. The mocked clock then stands still,
  // while real timers run on.
  vi.restoreAllMocks();
  vi.spyOn(performance, "now").mockReturnValue(performance.now() + seconds * 1000);
}

/** The text of a case, about somebody whom the page names above it. */
const report = (surname: string, className?: string) => (
  <div key={surname}>
    <PatientBanner firstName="Ann" surname={surname} />
    <Notes className={className} />
  </div>
);

const reply = (surname: string, className?: string) => (
  <Dialog key={surname} title="Reply">
    {report(surname, className)}
  </Dialog>
);

const question = () => page.getByRole("status");
const notice = () => page.getByRole("alert").last();
const answer = (name: string) => page.getByRole("button", { name }).click();

/**
 * It goes on from the page's own time: what is heard when that runs again has not come long after. In whole milliseconds:
 * with fractions, two seconds would now and then be a little less.
 */
function stopClock(): void {
  // Read before the timers are faked, since performance.now() is faked with them and starts anew.
  const now = Math.ceil(performance.now());
  vi.useFakeTimers();
  vi.advanceTimersByTime(now);
}

// Without a recent press, words from elsewhere would be asked about in place of being written.
beforeEach(() => void window.dispatchEvent(new Event("pointerdown")));

afterEach(() => {
  // Nothing of one dictation is left for the next test.
  for (const field of fields()) field.className = "";
  vi.useFakeTimers();
  // No field is marked any more, so START begins a dictation that counts as somebody else's and
  // forgets the last own one, and STOP ends it at once. A stopped one that START has taken up
  // again ends with the faked timers below.
  hear(final(""), START, STOP);
  vi.runAllTimers();
  vi.useRealTimers();
  localStorage.clear();
  vi.restoreAllMocks();
  onChange.mockClear();
  message.destroy();
  notification.destroy();
});

// The zero-width space closes an interim text, so that the next message can replace it: after
// "Aspirin 1" the interim "5" gives way to "5 mg". A null transcript counts as an empty text,
// which takes "far" back.
test.each<[what: string, text: string, heard: Transcript[], written: string]>([
  ["an interim text is marked", "", [interim("take two")], "take two\u200B"],
  ["the next one takes its place", "", [interim("take two"), interim("take to")], "take to\u200B"],
  ["the final one stays alone", "", [interim("take two"), interim("take to"), final("Take two.")], "Take two."],
  ["it follows what stood there", "Aspirin 1", [interim("5"), final("5 mg")], "Aspirin 1 5 mg"],
  ["sentences follow each other", "", [final("One."), interim("two"), final("Two.")], "One. Two."],
  ["a prompt left in the text goes", "So\u200BListening...\u200B", [final(".")], "So."],
  ["an interim text can be taken back", "So", [interim("far"), { transcript: null, partial: true }], "So"],
])("%s", async (_what, text, heard, written) => {
  await render(<Notes text={text} />);
  fields()[0]?.focus();
  hear(...heard);
  expect(texts()).toEqual([written]);
  expect(onChange).toHaveBeenLastCalledWith(written);
});

test("only a text field that can be typed into, on the page in use, takes what is dictated elsewhere", async () => {
  await render(
    <>
      <input type="password" />
      <input type="number" />
      <input className="number-formfield" />
      <input type="date" />
      <input autoComplete="one-time-code" />
      <textarea readOnly />
      <textarea disabled />
      <input />
    </>,
  );
  const hasFocus = vi.spyOn(document, "hasFocus").mockReturnValue(true);
  for (const field of fields()) {
    field.focus();
    // A final text ends a dictation from elsewhere at once, so the next field in the loop is
    // judged anew.
    hear(final("7"));
  }
  expect(texts()).toEqual(["", "", "", "", "", "", "", "7"]);
  hasFocus.mockReturnValue(false);
  hear(final("8"));
  expect(texts().at(-1)).toBe("7");
});

test("what is dictated elsewhere waits beside the field where nobody has pressed anything for 15 seconds", async () => {
  await render(<Notes text="Seen." />);
  fields()[0]?.focus();
  afterSeconds(16);
  hear(interim("so"), { transcript: null, partial: true });
  await expect.element(question()).not.toBeInTheDocument();
  hear(interim("knee"), final("Knee pain."), interim("since"));
  await expect.element(question()).toHaveTextContent("Knee pain. since");
  vi.restoreAllMocks();
  window.dispatchEvent(new Event("pointerdown"));
  // The press just before would be enough for a new text, but a question is still open for this
  // field, and the words that follow join it rather than overtake it.
  hear(final("Since May."), final("Worse now."));
  expect(texts(), "sentences stay together").toEqual(["Seen."]);
  await answer("Discard");
  hear(final("Hip pain."), interim("at"));
  await expect.element(question()).toHaveTextContent("Hip pain. at");
  expect(texts()).toEqual(["Seen."]);

  await answer("Insert");
  hear(final("At night."), final("Worse now."));
  expect(texts()).toEqual(["Seen. Hip pain. At night. Worse now."]);
});

test("whoever uses another device as a microphone has two minutes to think", async () => {
  await render(<Notes />);
  fields()[0]?.focus();
  hear(final("One."));
  afterSeconds(100);
  hear(final("Two."));
  // This is 130 seconds after the press, though about 30 after "Two.": words that were taken don't
  // renew the two minutes.
  afterSeconds(130);
  hear(final("Three."));
  expect(texts()).toEqual(["One. Two."]);
  vi.restoreAllMocks();
  await answer("Insert");
  afterSeconds(100);
  hear(final("Four."));
  expect(texts()).toEqual(["One. Two. Three. Four."]);
});

test("who sends the text says first where the words from elsewhere belong, and has the end of their sentence", async () => {
  const dispatch = vi.fn();
  await render(<Notes text="Seen." />);
  fields()[0]?.focus();
  afterSeconds(16);
  hear(final("Knee pain."), interim("since"));
  vi.restoreAllMocks();
  const isFirstSent = finishDictation(dispatch, () => true);
  fields()[0]?.click();
  expect(await isFirstSent, "the writer has gone on writing").toBe(false);

  const onSend = vi.fn();
  const isSent = finishDictation(dispatch, () => true).then(onSend);
  // On a small screen it lies over what it asks to press.
  await expect.element(page.getByText("First choose Insert or Discard").last()).toBeVisible();
  await answer("Insert");
  // Insert has answered the question, but the interim "since" is now in the field without its end.
  // So finishDictation goes on to awaitLastWord, which looks every 100 ms until the final text has
  // ended that dictation, or 2 seconds have passed without a word.
  expect(onSend).not.toHaveBeenCalled();
  hear(final("Since May."));
  await isSent;
  expect(onSend).toHaveBeenCalledWith(true);
  expect(texts()).toEqual(["Seen. Knee pain. Since May."]);
});

test("who sends from a dialog is asked about all that waits there, whatever covers it meanwhile, and about nothing below", async () => {
  const dispatch = vi.fn();
  const draw = (isReplying: boolean, isLocked = false) => (
    <>
      <Notes text="Seen." />
      {isReplying && (
        <Dialog title="Reply">
          <Notes />
          <Notes text="Thanks." />
        </Dialog>
      )}
      {isLocked && <Dialog title="Session locked">Please enter your password.</Dialog>}
    </>
  );
  const screen = await render(draw(false));
  fields()[0]?.focus();
  afterSeconds(16);
  hear(final("Knee pain."));
  await screen.rerender(draw(true));
  expect(await finishDictation(dispatch, () => true)).toBe(true);

  fields()[2]?.focus();
  hear(final("It helps."));
  fields()[1]?.focus();
  hear(interim("so"));
  const onSend = vi.fn();
  const isSent = finishDictation(dispatch, () => true).then(onSend);
  await screen.rerender(draw(true, true));
  // Takes back "so", and with it one of the two questions in the reply, while the lock covers
  // them. The one about "It helps." still has no answer, so sending goes on waiting.
  hear({ transcript: null, partial: true });
  await screen.rerender(draw(true));
  expect(onSend).not.toHaveBeenCalled();
  await page.getByRole("dialog").getByRole("button", { name: "Insert" }).click();
  await isSent;
  expect(onSend).toHaveBeenCalledWith(true);
  expect(texts()).toEqual(["Seen.", "", "Thanks. It helps."]);
});

test("two fields each replace their own interim text", async () => {
  await render(
    <>
      <Notes text="Letter:" />
      <textarea className="transcription-preview" readOnly />
    </>,
  );
  fields()[0]?.focus();
  // The dictation keeps an Interim for each of its fields, with the text that stood before it:
  // "Letter:" in one, nothing in the other. Replacing "dear" therefore leaves "Letter:" as it is.
  hear(interim("dear"), interim("dear doctor"));
  expect(texts()).toEqual(["Letter: dear doctor\u200B", "dear doctor\u200B"]);
  hear(final("Dear doctor"));
  expect(texts()).toEqual(["Letter: Dear doctor", "Dear doctor"]);
});

test("a dictation keeps to its field, also with what arrives after its end", async () => {
  await render(
    <>
      <Notes className="transcription-formfield" />
      <Notes />
    </>,
  );
  const [dictating, other] = fields();
  other?.focus();
  hear(START);
  expect(prompts()).toEqual(["Speak now..."]);
  hear(interim("chest pane"));
  expect(prompts()).toEqual(["Listening..."]);

  dictating?.classList.remove("transcription-formfield");
  hear(STOP);
  expect([texts(), prompts()]).toEqual([["chest pane", ""], []]);
  // The mark is gone, but the stopped dictation still holds its field and the interim "chest
  // pane", which these two texts replace in turn.
  hear(interim("chest pain since"), final("Chest pain since May."));
  expect(texts()).toEqual(["Chest pain since May.", ""]);
});

test("what arrives late is dropped when its text was corrected", async () => {
  await render(<Notes className="transcription-formfield" />);
  hear(START, interim("left"), STOP);
  fields()[0]?.setRangeText("right", 0, 4);
  // The dictation looks for its interim "left", finds "right" in its place, and lets the
  // correction stand.
  hear(final("Left."));
  expect(texts()).toEqual(["right"]);
});

test.each<[what: string, typed: string, heard: Transcript[], written: string]>([
  ["before a key is pressed", "", [final("Pain since May.")], "Seen. Pain since May.|"],
  [
    "in the middle of a word",
    " Thank y",
    [interim("pain since"), final("Pain since May.")],
    "Pain since May. Thank y|",
  ],
  ["with the same words", " pain", [final("Pain since May.")], "Seen. Pain since May. pain|"],
])(
  "the end of a dictation comes %s, and the caret stays with the person who types",
  async (_what, typed, heard, text) => {
    const screen = await render(<Notes text="Seen." className="transcription-formfield" />);
    const [field] = fields() as [HTMLInputElement];
    hear(START, interim("pain"));
    await screen.rerender(<Notes />);
    hear(STOP);
    field.focus();
    field.setSelectionRange(field.value.length, field.value.length);
    type(typed);
    hear(...heard);
    // The bar shows where the caret is once the late text has come: "Seen. pain Thank y" becomes
    // "Seen. Pain since May. Thank y", and the bar has to land behind the "y".
    type("|");
    expect(field.value).toContain(text);
  },
);

test("the next dictation begins while the one before still lacks its end: each keeps its own", async () => {
  const screen = await render(twoNotes(0));
  hear(START, interim("chest"));
  await screen.rerender(twoNotes());
  hear(STOP);
  await screen.rerender(twoNotes(1));
  // Words go to the oldest dictation first: "chest pain" and "Chest pain." complete the stopped
  // one, which ends with that sentence because the next has already begun. Then "knee" is the
  // first word of the second.
  hear(START, interim("chest pain"), final("Chest pain."), interim("knee"));
  expect(texts()).toEqual(["Chest pain.", "knee\u200B"]);

  // The third dictation begins behind "knee" in the same field. When "Knee pain." completes the
  // second, moveNext corrects what the third takes to stand before it, so "Hip pain." follows the
  // whole sentence.
  hear(STOP, START, final("Knee pain."), final("Hip pain."));
  expect(texts()).toEqual(["Chest pain.", "Knee pain. Hip pain."]);
});

test("a dictation has its last sentences in their order, also on a slow line; then it is asked whether more is for another text", async () => {
  stopClock();
  await render(
    <>
      <Notes className="transcription-formfield" />
      <Notes />
    </>,
  );
  const [dictating, other] = fields();
  hear(START, interim("chest"), final("Chest pain."));
  dictating?.classList.remove("transcription-formfield");
  hear(STOP);
  other?.focus();
  hear(final("Since May."));
  // The second of pause after "Since May." has ended the dictation, but 8 seconds are less than
  // the 15 of DELAY, so lateOne takes it up again although the other field has the focus.
  vi.advanceTimersByTime(8000);
  hear(interim("worse"), final("Worse now."));
  expect(texts()).toEqual(["Chest pain. Since May. Worse now.", ""]);

  // Now it is 20 seconds after the stop, beyond DELAY. With the focus in another text the words
  // begin a new dictation, and are asked about there even right after a press.
  vi.advanceTimersByTime(12_000);
  window.dispatchEvent(new Event("pointerdown"));
  hear(final("Knee pain."));
  vi.useRealTimers();
  await expect.element(question()).toHaveTextContent("Knee pain. Does it belong here?");
  expect(other?.value).toBe("");
});

test.each([
  ["is asked about in the text that is in use", true, ["Knee pain. Worse now."], "Chest pain. Since May."],
  ["goes on in the same text while no other is in use", false, [], "Chest pain. Since May. Knee pain. Worse now."],
])("what begins right after a dictation %s", async (_what, isInUse, asked, written) => {
  stopClock();
  const screen = await render(<Notes className="transcription-formfield" />);
  hear(START, { ...interim("chest"), start: true }, final("Chest pain."));
  await screen.rerender(<Notes />);
  hear(STOP, final("Since May."));
  vi.advanceTimersByTime(8000);
  await screen.rerender(
    <>
      <Notes />
      <Notes />
    </>,
  );
  if (isInUse) fields()[1]?.focus();
  // The old dictation has had its own beginning with "chest", so this start is a second one. With
  // the focus in another text, isFollowed ends the old one for good, and "Worse now." is asked
  // about as well. Otherwise the start is taken for a gap in the line.
  hear({ ...interim("knee"), start: true }, final("Knee pain."), interim("worse"), final("Worse now."));
  vi.useRealTimers();
  expect([...document.querySelectorAll("q")].map(({ textContent }) => textContent)).toEqual(asked);
  expect(texts()).toEqual([written, ""]);
});

test("words that come 20 seconds late leave whoever types in their text undisturbed, and are asked about when nobody does", async () => {
  stopClock();
  const screen = await render(<Notes className="transcription-formfield" />);
  hear(START, final("Chest pain."));
  await screen.rerender(<Notes />);
  hear(STOP);
  vi.advanceTimersByTime(20_000);
  fields()[0]?.focus();
  type(" Thank y");
  // An event carries the browser's real time, which the faked clock has left 20 seconds behind, so
  // the faked time is set on it.
  window.dispatchEvent(Object.defineProperty(new Event("pointerdown"), "timeStamp", { value: performance.now() }));
  // Beyond DELAY the words still go to their text, because it has the focus and a press has just
  // come. They are put before " Thank y", so that "ou." finishes the word.
  hear(final("Since May."));
  type("ou.");
  vi.advanceTimersByTime(20_000);
  hear(final("Knee pain."));
  vi.useRealTimers();
  await expect.element(question()).toHaveTextContent("Knee pain. Does it belong here?");
  expect(texts()).toEqual(["Chest pain. Since May. Thank you."]);
});

test("who sends the text waits for the last sentence, and hears when something else has taken the screen", async () => {
  stopClock();
  const dispatch = vi.fn();
  await render(<Notes className="transcription-formfield" />);
  hear(START, final("Chest pain."), STOP);
  const isReady = finishDictation(dispatch, () => true);
  vi.advanceTimersByTime(600);
  hear(final("Since May."));
  // "Since May." comes 600 ms after the stop and leaves 1000 ms for another sentence, so at 1600
  // ms nothing is awaited any more.
  await vi.advanceTimersByTimeAsync(1000);
  expect(await isReady).toBe(true);
  expect(texts()).toEqual(["Chest pain. Since May."]);

  hear(START, interim("knee"), STOP);
  const hasLeft = finishDictation(dispatch, () => false);
  await vi.advanceTimersByTimeAsync(2000);
  vi.useRealTimers();
  expect(await hasLeft).toBe(false);
  await expect.element(page.getByText(/kept as a draft/)).toBeVisible();
  // Sending has taken the field from the dictation, so "knee" stays as it was read, and this
  // sentence is reported instead.
  hear(final("Knee pain."));
  expect(texts()).toEqual(["Chest pain. Since May. knee"]);
  expect(await finishDictation(dispatch, () => false)).toBe(true);
});

test("who sends the text waits up to ten seconds, only while words still come", async () => {
  stopClock();
  const onSend = vi.fn();
  await render(<Notes className="transcription-formfield" />);
  hear(START, interim("one"), STOP);
  const isSent = finishDictation(vi.fn(), () => true).then(onSend);
  for (const text of ["two", "three", "four", "five", "six", "seven"]) {
    // Less than the 2 seconds of patience, so each word prolongs the wait. Six of them come to
    // 9600 ms, and the 400 below reach the limit of 10 seconds.
    await vi.advanceTimersByTimeAsync(1600);
    hear(interim(text));
  }
  expect(onSend).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(400);
  vi.useRealTimers();
  await isSent;
  hear(final("Eight."));
  expect(texts()).toEqual(["seven"]);
});

test.each([
  ["on a page", report],
  ["in a dialog", reply],
])("words whose text %s was sent are shown as text, and not offered for another patient's", async (_where, draw) => {
  stopClock();
  const screen = await render(draw("BELL", "transcription-formfield"));
  hear(START, STOP);
  const isSent = finishDictation(vi.fn(), () => true);
  await vi.advanceTimersByTimeAsync(2000);
  expect(await isSent).toBe(true);
  vi.useRealTimers();
  // The dictation has lost its field but remembers its patient, whose name the notice gives. The
  // angle brackets show that the words are put in as text, not as markup.
  hear(final("Pain <b>since</b> May."));
  await screen.rerender(draw("OHARA"));
  fields()[0]?.focus();
  hear(interim("worse"), final("Worse now."));
  await expect.element(notice()).toHaveTextContent(/your text about Ann BELL:Pain <b>since<\/b> May\. Worse now\.$/);
  expect([texts(), question().elements()]).toEqual([[""], []]);
});

test("whoever has left a text and opened it again is asked whether its late words belong there", async () => {
  const screen = await render(report("BELL", "transcription-formfield"));
  hear(START, interim("pain"));
  await screen.rerender(<p>Home</p>);
  hear(STOP);
  await screen.rerender(report("BELL"));
  fields()[0]?.focus();
  // The old field has left the page, and the one in focus is about the same patient. That makes
  // isOpenedAgain end the old dictation, and the words begin one that asks.
  hear(final("Pain since May."), interim("worse"), final("Worse now."));
  expect(texts()).toEqual([""]);
  await answer("Insert");
  hear(final("At night."));
  expect(texts()).toEqual(["Pain since May. Worse now. At night."]);
});

test("what another tab has recorded within the last minute is asked about", async () => {
  await render(<Notes />);
  fields()[0]?.focus();
  // Long enough ago that the other tab no longer claims the speech, or these words would be left
  // to it without a question, and recent enough to make them doubtful.
  localStorage.setItem("vornalix_last_dictation", String(Date.now() - 20_000));
  hear(final("Knee pain."));
  await expect.element(question()).toHaveTextContent("Knee pain.");
  expect(texts()).toEqual([""]);
});

test("on a slow line the next dictation leaves the one before its last sentences", async () => {
  stopClock();
  const screen = await render([report("BELL", "transcription-formfield"), report("OHARA")]);
  hear(START, interim("chest"));
  await screen.rerender([report("BELL"), report("OHARA")]);
  hear(STOP);
  vi.advanceTimersByTime(2500);
  hear(interim("chest pain"));
  vi.advanceTimersByTime(500);
  hear(final("Chest pain."));
  vi.advanceTimersByTime(300);
  await screen.rerender([report("BELL"), report("OHARA", "transcription-formfield")]);
  // The interim text 2500 ms after the stop has marked the line as slow. Now, at 3300, the first
  // dictation gets its limit: a lateness of 3000 - 1000, plus 2000, makes 4000. "Since May." at
  // 3800 is still its own and moves that to 2800 + 2000 = 4800. "Knee pain." at 5800 is the next
  // one's.
  hear(START);
  vi.advanceTimersByTime(500);
  hear(final("Since May."));
  vi.advanceTimersByTime(2000);
  vi.useRealTimers();
  hear(final("Knee pain."));
  expect(texts()).toEqual(["Chest pain. Since May.", "Knee pain."]);
});

test.each([0, 1200, 4600])(
  "words that come %d ms late are in the text that they were dictated into",
  async (lateness) => {
    stopClock();
    const screen = await render(twoNotes());
    const speak = (...words: Transcript[]): void => {
      // With 4600 ms, the "Since May." of the chest is spoken at 6000 and comes at 10,600, when
      // the knee has already begun at 7500 and stopped at 9500. The first word of the knee comes
      // at 12,100, just after the hip has begun at 12,000.
      setTimeout(hear, lateness, ...words);
      vi.advanceTimersByTime(1000);
    };
    // Of the second one nothing has come yet on the slowest line when the third begins.
    for (const [part, field, silence] of [
      ["chest", 0, 3000],
      ["knee", 0, 0],
      ["hip", 1, 0],
    ] as const) {
      await screen.rerender(twoNotes(field));
      hear(START);
      speak({ ...interim(part), start: true });
      speak(final(`Pain in the ${part}.`), interim("since"));
      vi.advanceTimersByTime(silence);
      await screen.rerender(twoNotes());
      hear(STOP);
      vi.advanceTimersByTime(1000);
      speak(final("Since May."));
      vi.advanceTimersByTime(500);
    }
    vi.advanceTimersByTime(lateness);
    vi.useRealTimers();
    expect(texts()).toEqual([
      "Pain in the chest. Since May. Pain in the knee. Since May.",
      "Pain in the hip. Since May.",
    ]);
  },
);

test("whoever notices after a while that they have pressed the wrong microphone speaks into the next text", async () => {
  stopClock();
  const screen = await render(twoNotes(0));
  hear(START);
  // They think before they speak, which is no slow line.
  vi.advanceTimersByTime(6000);
  hear({ ...interim("chest"), start: true }, final("Chest pain."), STOP);
  vi.advanceTimersByTime(2000);
  hear(START);
  vi.advanceTimersByTime(3000);
  hear(STOP);
  vi.advanceTimersByTime(1000);
  await screen.rerender(twoNotes(1));
  // Nothing has come of the second press in 4 seconds, though the words before it had a lateness
  // of 0. So isOnItsWay expects nothing more, and the empty dictation ends before it can take
  // "knee" into the first field.
  hear(START, { ...interim("knee"), start: true }, final("Knee pain."));
  vi.useRealTimers();
  expect(texts()).toEqual(["Chest pain.", "Knee pain."]);
});

test("whoever thinks before they speak has the next text in its own, also where the server marks no beginning", async () => {
  stopClock();
  const screen = await render(twoNotes(0));
  hear(START);
  vi.advanceTimersByTime(6000);
  hear(interim("chest"), final("Chest pain."), STOP);
  vi.advanceTimersByTime(1500);
  await screen.rerender(twoNotes(1));
  // The stop was at 6000 ms and the words had no delay, so the first dictation's limit is 6000 + 0
  // + 1000 = 7000. At 7500 it ends here; otherwise it would take "knee", as no start from the
  // server tells the two apart.
  hear(START);
  vi.advanceTimersByTime(1000);
  hear(interim("knee"), final("Knee pain."));
  vi.useRealTimers();
  expect(texts()).toEqual(["Chest pain.", "Knee pain."]);
});

test("a dictation of which nothing has come yet has the next one ask whose the words are", async () => {
  stopClock();
  const screen = await render(report("BELL", "transcription-formfield"));
  hear(START);
  vi.advanceTimersByTime(3000);
  hear(STOP);
  await screen.rerender(report("OHARA", "transcription-formfield"));
  // The first field has left the page after 3 seconds of recording without a word, so
  // isLastUnheard makes the new field doubtful from its first word on.
  hear(START, final("Chest pain."));
  vi.useRealTimers();
  await answer("Discard");
  hear(interim("knee"), final("Knee pain."), interim("at"), STOP);
  expect(texts()).toEqual([""]);
  await answer("Insert");
  hear(final("At night."));
  expect(texts()).toEqual(["Knee pain. At night."]);
});

test("words that come when their text and the next one have been left are shown, and named after neither", async () => {
  stopClock();
  const screen = await render(<p>Home</p>);
  for (const surname of ["BELL", "OHARA"]) {
    await screen.rerender(report(surname, "transcription-formfield"));
    hear(START);
    vi.advanceTimersByTime(3000);
    hear(STOP);
  }
  await screen.rerender(report("MARSH"));
  vi.useRealTimers();
  fields()[0]?.focus();
  // The second dictation began in doubt, because nothing had come of the first, and so has neither
  // a field of its own nor a patient to name. Its doubtful field is gone by now, and the words are
  // reported rather than asked about in the third text.
  hear(final("Chest pain."));
  await expect.element(notice()).toHaveTextContent("too late for your text:Chest pain.");
  expect(texts()).toEqual([""]);
});

test("however much comes too late, the notice above it stays in sight", async () => {
  const screen = await render(report("BELL", "transcription-formfield"));
  hear(START, STOP);
  await screen.rerender(<p>Home</p>);
  await notify("success", "Report sent!", { corner: "bottomLeft", seconds: 0 });
  hear(final("Pain since May."));
  await expect.element(notice()).toHaveTextContent("Pain since May.");
  hear(final("Worse now. ".repeat(100)));
  await expect.element(notice()).toHaveTextContent("Worse now.");
  const above = page.getByRole("alert").first();
  const boxOf = (shown: typeof above) => shown.element().getBoundingClientRect();
  await expect.poll(() => boxOf(notice()).top - boxOf(above).bottom).toBeGreaterThan(0);
  await expect.element(above).toBeInViewport({ ratio: 1 });
});

test("an interim text without an end loses its mark, and the next dictation finds its own field", async () => {
  stopClock();
  await render(
    <>
      <Notes />
      <Notes />
    </>,
  );
  fields()[0]?.focus();
  hear(interim("so"));
  fields()[1]?.focus();
  // An interim text from elsewhere keeps its dictation open for 15 seconds. Its end takes the mark
  // off; without it "Next" would still go into the first field.
  vi.advanceTimersByTime(15_000);
  vi.useRealTimers();
  hear(final("Next"));
  expect(texts()).toEqual(["so", "Next"]);
});
