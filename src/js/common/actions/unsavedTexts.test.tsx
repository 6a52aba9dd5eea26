import { expect, onTestFinished, test, vi } from "vitest";
import { holdWork } from "../utils/unsavedWork";
import { failure, laterAnswer, startWith } from "./fixture";
import {
  caseText,
  claimText,
  keepSending,
  sendOnce,
  sendText,
  textArrived,
  type UnsavedText,
  unsavedWorkIn,
  whileSubmitting,
} from "./unsavedTexts";

const SAVE = "post /consultation/draft";

const written = (id: number, text: string) => caseText("/consultation/draft", { id, text });

const holdOpen = (open: () => UnsavedText | null): void => onTestFinished(holdWork(() => unsavedWorkIn(open())));

/** Whether the browser asks before it closes the page. */
const isHeld = (): boolean => !window.dispatchEvent(new Event("beforeunload", { cancelable: true }));

test("of one record's texts the latest lands last, and what has the same number is another one's", async () => {
  const first = laterAnswer<object>();
  const answers = [first.answer, {}, {}];
  const { requests } = startWith({ [SAVE]: () => answers.shift(), "post /service": {} });
  const texts = () => requests.map(([, fields]) => (fields as { text: string }).text);
  const saves = ["Itching", "Itching at", "Itching at night"].map((text) => sendText(written(12, text)));
  await sendText({ name: "service 12", address: "/service", fields: { text: "Dermatology" } });
  expect(texts(), "the next one waits").toEqual(["Itching", "Dermatology"]);
  first.give({});
  await Promise.all(saves);
  expect(texts()).toEqual(["Itching", "Dermatology", "Itching at night"]);
});

test("the page is held only for what would be lost with it, and only until that is saved", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  let isDown = false;
  const { dispatch, requests } = startWith({ [SAVE]: () => (isDown ? failure() : { success: true }) });
  let open: UnsavedText | null = null;
  const write = (text: string): UnsavedText => {
    open = { ...written(5, text), onSaved: () => (open = null) };
    return open;
  };
  holdOpen(() => open);
  expect(isHeld(), "nothing is written").toBe(false);

  write("Itching");
  expect(isHeld(), "a last request can take it along").toBe(false);
  expect(requests).toEqual([]);

  write("ä".repeat(11_000));
  expect(isHeld(), "too long for a last request").toBe(true);
  await vi.waitFor(() => expect(open).toBeNull());
  expect(isHeld(), "saved meanwhile").toBe(false);

  isDown = true;
  await expect(sendOnce(write("Itching"))).rejects.toThrow();
  expect(isHeld(), "the server could not be reached").toBe(true);
  open = null;

  void keepSending({ dispatch }, written(6, "Itching"));
  expect(isHeld(), "it has left the screen unsaved").toBe(true);
  claimText("case 6");
  expect(isHeld(), "it is given up").toBe(false);
});

test("what is on its way holds the page when it could arrive late, or not at all", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const answers = [laterAnswer<object>(), laterAnswer<object>(), laterAnswer<object>()];
  const [older, behind, report] = answers as [(typeof answers)[0], (typeof answers)[0], (typeof answers)[0]];
  const queue = [...answers];
  const { dispatch } = startWith({ [SAVE]: () => queue.shift()?.answer ?? { success: true } });
  let open: UnsavedText | null = { ...written(7, "Itching"), onSaved: () => (open = null) };
  holdOpen(() => open);

  const first = sendOnce(open);
  expect(isHeld(), "the same text is on its way").toBe(false);
  open = { ...written(7, "Itching at night"), onSaved: () => (open = null) };
  expect(isHeld(), "an older text could land after the last one").toBe(true);
  open = null;
  older.give({ success: true });
  await first;

  void keepSending({ dispatch }, written(8, "Itching"));
  behind.give(Promise.reject(failure()));
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
  const reopening = textArrived("case 8");
  expect(isHeld(), "its case is being opened again").toBe(true);
  report.give({ success: true });
  await reopening;
  await vi.waitFor(() => expect(isHeld(), "it has arrived").toBe(false));

  const sending = whileSubmitting("case 9", () => new Promise((resolve) => setTimeout(resolve, 10)));
  expect(isHeld(), "a report is being sent").toBe(true);
  await sending;
  expect(isHeld(), "it is sent").toBe(false);
});
