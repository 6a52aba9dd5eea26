/*
 * Runs the letter actions against a store with scripted server answers and checks what is left
 * open, what is announced and which error is shown. Many cases overlap two actions: an answer is
 * held back, the next patient's letter is opened, and then the answer is let go. The notices are
 * replaced by two module-wide mocks, so their calls add up across tests unless they are cleared.
 */
import { expect, test, vi } from "vitest";
import type { LetterBody } from "../../records/patients/CorrespondenceRecord";
import type { PatientRecord } from "../../records/patients/PatientRecord";
import { failure, laterAnswer, startWith, stubPage } from "../fixture";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

const sent = vi.fn();
const closed = vi.fn();
// Vitest moves this call above the imports, so the factory runs before `sent` and `closed` have
// their values. They may be read inside these functions, at the time of a notice, but not directly
// in the factory.
vi.mock("../notify", () => ({
  notify: (_kind: "success", text: string) => sent(text),
  closeNotice: (key: string) => closed(key),
}));

const { ComposeLetter, DownloadLetter, SearchGPPractices, SendLetter } = UserActions.Actions;
const { HideNhsNumberPrompt } = UIActions.Actions;

const SEND = "post /consultation/sendLetter";
const LINK = "post /consultation/letterLink";

/**
 * One string gives all three fields: "2" becomes id 2, number "2" and the name "Patient 2", which
 * the notices are later searched for.
 */
const recordOf = (nhsNumber: string) =>
  ({ id: Number(nhsNumber), nhsNumber, fullName: `Patient ${nhsNumber}` }) as PatientRecord;
const body = { patientId: 1, text: "Dear Ann" } as LetterBody;

/**
 * Gives every test a store of its own. An entry in `answers` is keyed by method and path, and may
 * be a function when the answer depends on the request or changes from call to call.
 */
function start(answers: Record<string, unknown>) {
  stubPage("/doctor");
  const store = startWith(answers, "specialist");
  const ui = () => store.getState().get("ui");
  const letter = () => store.getState().get("user").get("letter");
  // Puts a letter straight into the state, with the arguments that the handler passes on at its
  // end, so neither the prompt nor the creation of a patient is needed.
  const open = (correspondenceType: "EMAIL" | "SMS", id = "1") =>
    store.dispatch({ type: "ComposeLetter", args: { correspondenceType, text: "", patient: recordOf(id) } });
  // `closed` is not cleared here; a test that counts its calls has to do that itself.
  sent.mockClear();
  return { ...store, ui, letter, open };
}

test.each([
  ["EMAIL", "Create a letter to send by email or print", "mail"],
  ["SMS", "Send a text message", "sms"],
] as const)(
  "%s: the composer opens for the patient who was confirmed, and for nobody else",
  async (type, title, icon) => {
    // Held back for patient 1 alone; any other patient is answered at once.
    const slow = laterAnswer<object>();
    const { dispatch, letter, ui } = start({
      "post /patients/create": ({ nhsNumber }: PatientRecord) =>
        nhsNumber === "1" ? slow.answer : { patient: recordOf(nhsNumber ?? "") },
    });
    // Answers the prompt as the user would, with null for cancelling. The promise is returned
    // without waiting for it, so a second letter can be started while the first is still on its
    // way.
    const compose = (nhsNumber: string | null) => {
      const composed = dispatch(ComposeLetter({ text: "Dictated", correspondenceType: type }));
      expect(ui().get("showNhsNumberPrompt")?.toObject()).toMatchObject({ title, icon, consent: false });
      dispatch(HideNhsNumberPrompt(nhsNumber === null ? null : { nhsNumber }));
      return composed;
    };
    await compose(null);
    expect(letter()).toBeNull();

    // Patient 1 is confirmed first but answered last. By then patient 2 has claimed the composer,
    // so the late record is dropped and the letter keeps id 2.
    const late = compose("1");
    await compose("2");
    slow.give({ patient: recordOf("1") });
    await late;
    expect(letter()?.toJS()).toMatchObject({ text: "Dictated", correspondenceType: type, patient: { id: 2 } });
  },
);

test.each([
  ["EMAIL", "Letter was sent successfully"],
  ["SMS", "Text message was sent successfully"],
] as const)("%s: only what the server has taken counts as sent", async (type, text) => {
  const reason = "The mailbox does not exist.";
  // The first answer does arrive, but says that nothing was sent. Its message has to reach the
  // user word for word.
  const answers = [{ success: false, message: reason }, { success: true }];
  const { dispatch, letter, open, ui } = start({ [SEND]: () => answers.shift() });
  open(type);
  await dispatch(SendLetter(body));
  expect(ui().get("showErrorMessage")).toBe(reason);
  expect(letter()).not.toBeNull();
  expect(sent).not.toHaveBeenCalled();

  await dispatch(SendLetter(body));
  expect(sent).toHaveBeenCalledExactlyOnceWith(text);
  expect(letter()).toBeNull();
});

test("of a letter that got no answer nobody says that it was not sent", async () => {
  // Without a status the failure counts as a lost answer, unlike `failure(500)` further down,
  // where the server did reply.
  const { dispatch, letter, open, ui } = start({ [SEND]: failure() });
  open("EMAIL");
  await dispatch(SendLetter(body));
  expect(ui().get("showErrorMessage")).toMatch("it may have been sent, or not");
  expect(letter()).not.toBeNull();
});

test("the next patient's letter stays open when the one before it has gone", async () => {
  const slow = laterAnswer<object>();
  const { dispatch, letter, open } = start({ [SEND]: slow.answer });
  open("EMAIL", "1");
  const sending = dispatch(SendLetter(body));
  // Replaces the letter while the first is being sent. The notice still has to speak of a letter,
  // not of a text message, because it goes by the one that was sent.
  open("SMS", "2");
  slow.give({ success: true });
  await sending;
  expect(sent).toHaveBeenCalledExactlyOnceWith("Letter was sent successfully");
  expect(letter()?.get("patient").get("id")).toBe(2);
});

test("a letter is downloaded with the server's token, by a link where the window is refused, and stays open", async () => {
  // One answer for each of the three downloads: a failure, a token with a slash in it, and a token
  // for the time when the window is refused.
  const answers = [failure(500), { p: "a/b" }, { p: "c" }];
  const { dispatch, letter, open } = start({ [LINK]: () => answers.shift() });
  // Any object stands for a window that opened, null for one that the browser refused.
  const openWindow = vi.fn((): object | null => ({}));
  Object.assign(window, { open: openWindow });
  open("EMAIL");
  await dispatch(DownloadLetter(body));
  expect(openWindow).not.toHaveBeenCalled();
  await dispatch(DownloadLetter(body));
  // The slash in the token "a/b" must arrive as %2F, or it would not be the same value in the
  // address.
  const address = expect.stringMatching(/\/consultation\/letterDownload\?p=a%2Fb$/);
  expect(openWindow).toHaveBeenCalledExactlyOnceWith(address, "_system");
  expect(sent).not.toHaveBeenCalled();
  openWindow.mockReturnValue(null);
  await dispatch(DownloadLetter(body));
  expect(sent).toHaveBeenCalledOnce();
  expect(letter()).not.toBeNull();
});

test("no link to a letter is taken for one to the next patient's", async () => {
  const slow = laterAnswer<object>();
  const { dispatch, open } = start({ [LINK]: slow.answer, "post /patients/create": { patient: recordOf("2") } });
  Object.assign(window, { open: () => null });
  open("EMAIL", "1");
  const download = dispatch(DownloadLetter(body));
  // From here on just the call that comes from composing the second letter is counted.
  closed.mockClear();
  const composed = dispatch(ComposeLetter({ text: "", correspondenceType: "EMAIL" }));
  dispatch(HideNhsNumberPrompt({ nhsNumber: "2" }));
  await composed;
  expect(closed, "one that stands there already").toHaveBeenCalledOnce();
  slow.give({ p: "a" });
  await download;
  // The link arrives when patient 2's letter is open, so the notice has to name patient 1. The
  // arguments are searched as JSON, so it doesn't matter where in them the sentence stands.
  expect(JSON.stringify(sent.mock.lastCall)).toContain("to download the letter about Patient 1.");
});

test("a search that fails answers nobody and ends the wait", async () => {
  const found = [{ id: 3, name: "Abbey Lane Surgery" }];
  // The first search fails with `busy` set and the second succeeds without it, so both ways
  // through the search are taken.
  const answers = [failure(500), found];
  const { dispatch, requests, ui } = start({ "get /api/reference/organisation/GPPractice": () => answers.shift() });
  const callback = vi.fn();
  await dispatch(SearchGPPractices({ keyword: "A81001", callback, busy: true }));
  expect(callback).not.toHaveBeenCalled();
  expect(ui().get("busy")).toBe(false);
  await dispatch(SearchGPPractices({ keyword: "A81001", callback }));
  expect(callback).toHaveBeenCalledExactlyOnceWith(found);
  // The second request's parameters: the keyword travels as `name`, even when it is a code.
  expect(requests[1]?.[1]).toEqual({ name: "A81001" });
});
