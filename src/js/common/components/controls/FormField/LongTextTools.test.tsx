/*
 * Tests the tools of long text fields: dictation by microphone and reading the text of a picture.
 * Questions renders one field per name on a store from openPage, and transcripts are dispatched
 * into that store as if a recogniser had sent them. The faked microphone only counts how often it
 * is closed, which shows whether a dictation has let go of it. Dictation is shared by the whole
 * page, so after each test an empty transcript ends whatever still waits.
 */
import type { ReactElement } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { Microphone } from "../../../../platform/microphone";
import { UserActions } from "../../../actions/UserActions";
import { writeTranscript } from "../../../actions/UserActions/writeTranscript";
import { chooseFiles } from "../../../utils/files/chooseFiles";
import { http } from "../../../utils/server/http";
import type { Dispatch } from "../../../utils/store/buildActions";
import { openPage, paintPicture } from "../../EditImagesModal/fixture";
import { FormField, type FormFieldProps } from ".";

// With spy the module keeps its real functions, but a test can replace their results, as the one
// about pictures does.
vi.mock("../../../utils/files/chooseFiles", { spy: true });

const onChange = vi.fn();
const reported = (): unknown[] => onChange.mock.calls.map(([value]) => value);
const close = vi.fn();
/**
 * Every microphone opened shares one close mock, so its count runs over all dictations of a test.
 */
const open: Microphone["open"] = async () => ({ start() {}, stop() {}, close });

const textbox = (name: string) => page.getByRole("textbox", { name });
/** Of the first question, then of the second. */
const microphones = page.getByRole("button", { name: "Transcribe text from speech" });
const DICTATING = "Transcribing... please wait!";

beforeEach(() => {
  onChange.mockClear();
  close.mockClear();
  globalThis.PLATFORM = { microphone: { isSupported: () => true, open } };
});
afterEach(() => {
  vi.useRealTimers();
  // No dictation still awaits its last word.
  writeTranscript({ transcript: "" });
  globalThis.PLATFORM = undefined;
});

/**
 * Keyed by name, a field that is left out of the next render is unmounted while the others keep
 * their state. The extra props are spread last and so can override what is set here.
 */
function Questions({ names, ...field }: { names: string[]; dispatch: Dispatch } & FormFieldProps): ReactElement[] {
  return names.map((name) => (
    <FormField.LongText
      key={name}
      name={name}
      componentType="LongText"
      onChange={({ target }) => onChange(target.value)}
      {...field}
    />
  ));
}

test("one field of a page dictates, until it is told to stop or its screen closes", async () => {
  const { dispatch } = await openPage();
  // Without the picture tool the microphone is the only button of each field.
  const ask = (names: string[]): ReactElement => <Questions names={names} dispatch={dispatch} disableOcr />;
  const { rerender } = await render(ask(["History", "Medication"]));
  await microphones.first().click();
  await expect.element(textbox("History")).toHaveAttribute("title", DICTATING);
  await expect.element(textbox("History")).toHaveAttribute("readonly");
  // The microphone of the second field is pressed while the first still dictates; this must not
  // start a second dictation.
  await microphones.last().click();
  await expect.element(textbox("Medication")).not.toHaveAttribute("readonly");

  await dispatch(UserActions.Actions.TranscribedSpeech({ transcript: "Hay fever", partial: true }));
  expect(reported()).toEqual(["Hay fever"]);
  // A second press of the same microphone ends the dictation and closes the microphone once. The
  // words heard so far stay, although they were only partial.
  await microphones.first().click();
  await expect.element(textbox("History")).not.toHaveAttribute("readonly");
  await expect.element(textbox("History")).toHaveValue("Hay fever");
  expect(close).toHaveBeenCalledOnce();

  await microphones.first().click();
  await expect.element(textbox("History")).toHaveAttribute("readonly");
  // Leaving "History" out unmounts the dictating field, which has to close the microphone, too. If
  // the page were still held by it, "Medication" could not dictate next.
  await rerender(ask(["Medication"]));
  expect(close).toHaveBeenCalledTimes(2);
  await microphones.click();
  await expect.element(textbox("Medication")).toHaveAttribute("readonly");
});

test("after two minutes a dictation ends by itself, which is told out of the field's sight, too, until it begins again", async () => {
  const { dispatch } = await openPage();
  await render(<Questions names={["History"]} dispatch={dispatch} />);
  await expect.element(microphones).toBeVisible();
  // Only the clock and intervals are faked, and only once the tools are loaded. Timeouts stay
  // real, as the waiting assertions would otherwise stand still.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "Date"] });

  await microphones.click();
  await expect.element(page.getByText("Remaining time: 2:00")).toBeVisible();
  vi.advanceTimersByTime(1000);
  await expect.element(page.getByText("Remaining time: 1:59")).toBeVisible();
  // Together with the second before, this makes 120 seconds, the whole two minutes.
  vi.advanceTimersByTime(119_000);
  // The message appears twice, in the field and in a notice that lets clicks through. Neither is
  // an alert, so that a screen reader does not read it out a second time.
  const over = page.getByText("Timer expired. Press the microphone again to keep dictating.");
  await expect.element(over.first()).toBeVisible();
  await expect.element(over.last()).toHaveStyle({ pointerEvents: "none" });
  expect([over.elements().length, page.getByRole("alert").elements()], "read out once").toEqual([2, []]);
  await expect.element(textbox("History")).not.toHaveAttribute("readonly");

  await microphones.click();
  await expect.element(page.getByText("Remaining time: 2:00")).toBeVisible();
  await expect.element(over).not.toBeInTheDocument();
});

test("without a microphone no time runs down, and the field says why", async () => {
  // Opening is refused, so there is no countdown, and the reason goes to the status line of the
  // field.
  const refuse = async (): Promise<never> => {
    throw new Error("Permission denied");
  };
  globalThis.PLATFORM = { microphone: { isSupported: () => true, open: refuse } };
  const { dispatch } = await openPage();
  await render(<Questions names={["History"]} dispatch={dispatch} />);
  await microphones.click();
  await expect.element(page.getByRole("status").getByText("Permission denied")).toBeVisible();
  await expect.element(textbox("History")).not.toHaveAttribute("readonly");
});

test("a microphone that goes away ends the dictation: the field says so, and still takes the end of the sentence", async () => {
  // Keeps the callback that the field hands over when it opens the microphone, so the test can
  // break the recording off at a moment of its choice.
  let breakOff = (): void => {};
  const lend: Microphone["open"] = async ({ onFailure }) => {
    breakOff = onFailure;
    return { start() {}, stop() {}, close };
  };
  globalThis.PLATFORM = { microphone: { isSupported: () => true, open: lend } };
  const { dispatch } = await openPage();
  await render(<Questions names={["History"]} dispatch={dispatch} />);
  await microphones.click();
  await expect.element(page.getByText("Speak now...")).toBeInTheDocument();
  await dispatch(UserActions.Actions.TranscribedSpeech({ transcript: "hay", partial: true }));

  breakOff();
  await expect.element(page.getByRole("status")).toHaveTextContent("The microphone has stopped.");
  await expect.element(textbox("History")).not.toHaveAttribute("readonly");
  // The final transcript arrives after the dictation has ended and still replaces the partial
  // "hay" instead of being added to it.
  await dispatch(UserActions.Actions.TranscribedSpeech({ transcript: "Hay fever." }));
  expect(reported()).toEqual(["hay", "Hay fever."]);
});

test("whoever dictates on into the same text has the end of their sentence, also while the microphone still opens", async () => {
  const { dispatch } = await openPage();
  await render(<Questions names={["History"]} dispatch={dispatch} />);
  await microphones.click();
  await expect.element(page.getByText("Speak now...")).toBeInTheDocument();
  await dispatch(UserActions.Actions.TranscribedSpeech({ transcript: "hay", partial: true }));
  // This press ends the first dictation while its last words are still partial.
  await microphones.click();

  // This promise never settles, which keeps the second dictation at the stage where the microphone
  // is opening. The final words of the first must still take the place of "hay" then.
  globalThis.PLATFORM = { microphone: { isSupported: () => true, open: () => new Promise(() => {}) } };
  await microphones.click();
  await expect.element(textbox("History")).toHaveAttribute("readonly");
  await dispatch(UserActions.Actions.TranscribedSpeech({ transcript: "Hay fever." }));
  expect(reported()).toEqual(["hay", "Hay fever."]);
});

test("a form does not pass while an empty field that it needs dictates", async () => {
  const { dispatch } = await openPage();
  await render(
    <form aria-label="Referral">
      <Questions names={["History"]} dispatch={dispatch} required />
    </form>,
  );
  await microphones.click();
  await expect.element(textbox("History")).toHaveAttribute("readonly");
  // A read-only text area is exempt from the browser's validation, so the form is held back by the
  // mirror that LongText renders beside it.
  expect((page.getByRole("form").element() as HTMLFormElement).checkValidity()).toBe(false);
});

test("the text of a picture goes in at the caret and counts at once; a picture given up changes nothing", async () => {
  const upload = vi.spyOn(http, "upload").mockResolvedValue({ success: true, text: "XY" });
  vi.mocked(chooseFiles).mockResolvedValue([await paintPicture(400, 200)]);
  const { dispatch } = await openPage();
  await render(<Questions names={["History"]} dispatch={dispatch} value="Take (2.5)" />);
  // The starting value was reported on rendering and is dropped here.
  onChange.mockClear();
  // The click comes first because it moves the caret itself; the position is set after it and is
  // what the tool then finds.
  const readPicture = async (caret: number): Promise<void> => {
    await textbox("History").click();
    (textbox("History").element() as HTMLTextAreaElement).setSelectionRange(caret, caret);
    await page.getByRole("button", { name: "Extract text from image" }).click();
  };

  await readPicture(6);
  await page.getByRole("dialog").getByRole("button", { name: "Cancel" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(upload).not.toHaveBeenCalled();

  // Each round builds on the text of the one before. At 6 the caret is behind the bracket, so a
  // space is needed only after "XY". At 10 it is between "2" and ".5", which takes one on both
  // sides. At 16 it is before the closing bracket, so only the space in front is added.
  for (const [caret, text] of [
    [6, "Take (XY 2.5)"],
    [10, "Take (XY 2 XY .5)"],
    [16, "Take (XY 2 XY .5 XY)"],
  ] as const) {
    await readPicture(caret);
    // The exact name tells the button in the dialog from the microphone, whose name also begins
    // with "Transcribe".
    await userEvent.click(page.getByRole("button", { name: "Transcribe", exact: true }));
    await expect.poll(() => reported().at(-1)).toBe(text);
  }
  expect(upload.mock.calls[0]?.slice(0, 2)).toEqual(["/transcription/transcribeImage", { file: expect.any(Blob) }]);
});

test("the tools are where a form does not switch them off, and somebody is signed in", async () => {
  const { dispatch } = await openPage();
  // The field is spread last, so that passing dispatch as undefined takes it away again.
  const tools = (field: FormFieldProps) => <Questions names={["History"]} dispatch={dispatch} {...field} />;
  await render(
    <>
      {tools({})}
      {tools({ disableOcr: true })}
      {tools({ disableOcr: true, disableSpeechRecognition: true })}
      {tools({ dispatch: undefined })}
      {tools({ readonly: true })}
    </>,
  );
  const boxes = [...document.querySelectorAll(".vornalix-form-field-container")];
  // The tools load later than the fields, so the buttons are counted until the numbers fit: both
  // tools, the microphone alone, and none in the last three.
  await expect.poll(() => boxes.map((box) => box.querySelectorAll("button").length)).toEqual([2, 1, 0, 0, 0]);
});
