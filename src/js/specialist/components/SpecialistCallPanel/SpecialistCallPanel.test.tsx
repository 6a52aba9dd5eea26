/*
 * Drives the whole case panel in a browser on a store made from the specialist's reducers, with
 * the target pickers and dialogs beside it. Recorded actions come to the screen's dispatch as
 * arrays and are collected in handedOn, while others go to the store and change the screen. A test
 * usually opens a case, acts as the user would, and checks what is shown or handed on. Unsaved
 * answers and autosaves live outside the store, so they are dropped before each test.
 */
import dayjs from "dayjs";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions } from "../../../common/actions/fixture";
import { closeNotice } from "../../../common/actions/notify";
import { textNamed } from "../../../common/actions/TextState";
import { writeTranscript } from "../../../common/actions/UserActions/writeTranscript";
import type { UnsavedText } from "../../../common/actions/unsavedTexts";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import { Dialogs } from "../../../common/components/dialogs/Dialogs";
import { connectStore, createImmutableStore, type StoreProps } from "../../../common/immutable-store";
import { http } from "../../../common/utils/server/http";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { forgetAnswer, unsavedAnswer } from "../../actions/answerSaving";
import { dropAutosave } from "../../actions/draftSaving";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { tellSent } from "../../actions/undoNotice";
import { TargetPickers } from "../../containers/TargetPickers";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import * as reducers from "../../reducers/reducers";
import type { SpecialistState } from "../../store";

recordActions(
  LiveCallActions.Actions,
  "SaveDraftNow",
  "InitiateFollowupCall",
  "ConfirmFormChange",
  "FieldValueChanged",
  "SaveAnswer",
  "SubmitAnswer",
);
recordActions(VoIPActions.Actions, "HangUp");
/**
 * Imported only now, as modules such as SharedFilesPanel take their actions out while loading and
 * would otherwise keep the unrecorded ones.
 */
const { SpecialistCallPanel } = await import(".");

const CASE: OpenCase = {
  id: 5,
  type: "TEXT",
  status: "ASSIGNED",
  dateCreated: "04/03/2025 9:00 AM",
  doctor: { id: 2, name: "Dr Bell" },
  pathwaySelectionReason: "It itches.",
};

/**
 * Replaced before each test; Screen and tell read the variable when they dispatch, so they reach
 * the current store.
 */
let store = createImmutableStore<SpecialistState>(reducers);
let handedOn: unknown[] = [];

function Screen({ store: state }: StoreProps<SpecialistState>) {
  // An array is a recorded action: it is kept and answered with a resolved promise, for callers
  // that wait for one. It never reaches the store, so its effects have to be told separately.
  const dispatch = ((action: never) =>
    Array.isArray(action) ? Promise.resolve(handedOn.push(action)) : store.dispatch(action)) as Dispatch;
  return (
    <>
      <SpecialistCallPanel store={state} dispatch={dispatch} />
      <TargetPickers store={state} dispatch={dispatch} />
      <Dialogs store={state} dispatch={dispatch} />
    </>
  );
}

beforeEach(async () => {
  // Wide enough for the layout without tabs, which begins at 992 px. Tests of narrow screens set
  // their own size.
  await page.viewport(1280, 800);
  // Posts resolve with a failure instead of rejecting, and nothing is sent.
  vi.spyOn(http, "post").mockResolvedValue({ success: false, code: "" });
  vi.spyOn(console, "error").mockReturnValue();
  store = createImmutableStore<SpecialistState>(reducers);
  handedOn = [];
  // A fresh store doesn't clear these two, so words typed in one test would turn up in the next.
  forgetAnswer();
  dropAutosave();
  const Root = connectStore(Screen, store);
  await render(<Root />);
});

/**
 * Sends the plain action by its key, which puts the state in place without the action creators.
 */
const tell = (type: keyof typeof LiveCallActions.Keys, args?: unknown) =>
  store.dispatch({ type, args, set: "SpecialistLiveCall" });

/**
 * Opens case 5, with the given fields in place of the usual ones, and waits until the panel is
 * visible. A check that something is absent would otherwise pass before anything was drawn.
 */
async function open(call: Partial<OpenCase>, justCompleted = false) {
  tell("OpenedCompletedCall", { call: { ...CASE, ...call } });
  tell("Responding");
  // It was open while the call went on.
  tell("OpenCompletedCall", { id: CASE.id, justCompleted });
  await expect.element(page.getByTestId("specialistCallPanel")).toBeVisible();
}

/**
 * Exact, as "Close" would also find "Close all", and "Send" would find "Preview & Send".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const tab = (name: string) => page.getByRole("tab", { name, exact: true });
/**
 * A locator searches anew at each use, so it can be made before anything is rendered.
 */
const reason = page.getByText("It itches.");

test("without a case the view says what it is for, but not between two cases", async () => {
  const text = page.getByText("This is where you can share data during a live consultation.");
  await expect.element(text).toBeVisible();
  // No case is open before or after this, yet the text goes: having just sent a summary counts as
  // being between two cases.
  tell("SubmittedSummary", 5);
  await expect.element(text).not.toBeInTheDocument();
});

const CREATED = "04/03/2025 9:00 AM";
const LIVE = "You are in a live call.";
const ENDED = "The call has ended.";

// The status alone doesn't decide. A completed call shows its date, unless it has just ended, and
// a connected further call counts as live although the case is completed.
test.each<[string, Partial<OpenCase>, boolean, string]>([
  ["a written case", {}, false, CREATED],
  ["a call that goes on", { type: "CALL" }, false, LIVE],
  ["a call that ended before", { type: "CALL", status: "COMPLETED" }, false, CREATED],
  ["a call that has just ended", { type: "CALL", status: "COMPLETED" }, true, ENDED],
  ["a further call", { type: "CALL", status: "COMPLETED", followupCallStatus: "CONNECTED" }, true, LIVE],
])("how %s stands", async (_, call, justCompleted, text) => {
  await open(call, justCompleted);
  // All three texts are looked for, so a wrong one beside the right one fails too.
  for (const possible of [CREATED, LIVE, ENDED]) {
    expect(page.getByText(possible).elements()).toHaveLength(possible === text ? 1 : 0);
  }
});

test("white texts keep their dark ground on paper, where others are printed without", async () => {
  const patientRecord = { id: 2, patient: { id: 1 }, fullName: "Ann Bell", firstName: "Ann", surname: "Bell" };
  await open({ patient: { id: 1, patientRecord } });
  const headings = ["Case 5", "Reason for selecting this pathway", "Please enter your response below"];
  const onDarkGround = [page.getByTitle("BELL, Ann"), ...headings.map((heading) => page.getByText(heading))];
  // "exact" makes the browser keep the colours on paper, while "economy", the initial value, lets
  // it drop them. The reason's text comes last, as the one without a dark ground.
  const adjusted = [...onDarkGround, reason].map((text) => getComputedStyle(text.element()).printColorAdjust);
  expect(adjusted).toEqual(["exact", "exact", "exact", "exact", "economy"]);
});

test("turning a tablet leaves everything as it was", async () => {
  // The unread file puts the star on the Referral tab below.
  await open({ folder: { id: 1, unreadFileIds: [4] } });
  await button("Reason for selecting this pathway").click();
  await expect.element(reason).not.toBeVisible();

  // One pixel below the limit the two halves become tabs; at 992 px they stand side by side again.
  // The panel folded before must still be folded after both changes.
  await page.viewport(991, 800);
  await expect.element(tab("Referral*")).toHaveAttribute("aria-selected", "true");
  await tab("Report").click();
  await expect.element(button("Reason for selecting this pathway")).not.toBeInTheDocument();
  await page.viewport(992, 800);
  await expect.element(tab("Report")).not.toBeInTheDocument();
  await expect.element(button("Reason for selecting this pathway")).toBeVisible();
  await expect.element(reason).not.toBeVisible();
});

test("the referrer is called again, and the case closed, with a press; hanging up is asked about", async () => {
  await open({ type: "CALL", status: "COMPLETED", callEndedDate: dayjs().format("DD/MM/YYYY HH:mm a") });
  await button("Call again").click();
  await button("Close all").click();
  // Both were handed on at once, in the order of the presses, with no question between.
  expect(handedOn).toEqual([["InitiateFollowupCall", expect.objectContaining({ id: 5 })], ["SaveDraftNow"]]);

  handedOn = [];
  // A connected line is what brings the button to hang up.
  store.dispatch({ type: VoIPActions.Keys.Connected });
  await button("Hang Up").click();
  await button("No").click();
  await button("Hang Up").click();
  await button("Yes").click();
  // A single entry after No and then Yes shows that the refusal handed on nothing.
  expect(handedOn).toEqual([["HangUp"]]);
});

test("closing waits for the last sentence of a dictation", async () => {
  await open({
    outputFormTemplate: { id: 1, name: "Report", fields: [{ id: 1, name: "Advice", componentType: "Text" }] },
  });
  const advice = page.getByRole("textbox", { name: "Advice" });
  await expect.element(advice).toBeVisible();
  advice.element().classList.add("transcription-formfield");
  // The dictation stops when only the partial "rest" was heard, so its final sentence is still to
  // come as the case is closed.
  writeTranscript({ transcript: null, start: true });
  writeTranscript({ transcript: "rest", partial: true });
  writeTranscript({ transcript: null, stop: true });
  await button("Close all").click();
  expect(handedOn).not.toContainEqual(["SaveDraftNow"]);
  writeTranscript({ transcript: "Rest until May." });
  const written = ["FieldValueChanged", expect.objectContaining({ value: "Rest until May." })];
  // The order matters: the sentence has to be in its field before the draft is saved, or it would
  // be missing from it.
  await expect.poll(() => handedOn.slice(-2)).toEqual([written, ["SaveDraftNow"]]);
});

test.each([
  [390, 844],
  [768, 1024],
])("at %i x %i px the report's buttons can be scrolled above the notices of the two before", async (width, height) => {
  await page.viewport(width, height);
  vi.spyOn(http, "get").mockResolvedValue({});
  // Thirty fields make the report longer than either screen, so its buttons are reached only by
  // scrolling.
  const fields = Array.from({ length: 30 }, (_, id) => ({ id, name: `Part ${id}`, componentType: "Text" as const }));
  await open({ outputFormTemplate: { id: 1, name: "Report", fields } });
  await tab("Report").click();
  for (const id of [6, 7]) {
    await tellSent({ dispatch: vi.fn() }, id);
    // Closed at the end of the test, even a failed one, so that no notice covers the next.
    onTestFinished(() => closeNotice(`undo${id}`));
  }
  const notices = page.getByRole("alert");
  await expect.poll(() => notices.elements()).toHaveLength(2);
  window.scrollTo(0, document.documentElement.scrollHeight);
  // Measured after scrolling, as the rectangle is relative to the window. Each notice must then
  // begin below the button's lower edge.
  const { bottom } = button("Send response").element().getBoundingClientRect();
  const areBelow = () => notices.elements().map((notice) => notice.getBoundingClientRect().top > bottom);
  await expect.poll(areBelow).toEqual([true, true]);
});

test("closing a case on a tablet shows the report, where it asks about words from another device", async () => {
  await page.viewport(800, 800);
  await open({
    outputFormTemplate: { id: 1, name: "Report", fields: [{ id: 1, name: "Advice", componentType: "Text" }] },
  });
  await tab("Report").click();
  await page.getByRole("textbox", { name: "Advice" }).click();
  // The argument is still read from the running clock through the spy. From then on time stands
  // still 16 seconds ahead, so the transcript comes long after the click into the field.
  const clock = vi.spyOn(performance, "now").mockReturnValue(performance.now() + 16_000);
  onTestFinished(() => void clock.mockRestore());
  writeTranscript({ transcript: "Rest until May." });
  await tab("Referral").click();
  await button("Close all").click();
  // Reached from the Referral tab, so this button can only be pressed if closing has brought the
  // report to the front.
  await button("Discard").click();
  await expect.poll(() => handedOn).toContainEqual(["SaveDraftNow"]);
});

test("a form that the service has changed is told until the notice is dismissed", async () => {
  const text = { id: 1, name: "Advice", componentType: "Text" as const };
  const outputFormTemplate = { id: 1, name: "Report", fields: [text] };
  // The copy's field has another id, but it names field 1 as its origin, so the form counts as
  // unchanged and no dialog opens.
  const copy = { id: 2, name: "Copy", fields: [{ ...text, id: 9, originalFieldId: 1 }] };
  await open({ outputFormTemplate, currentOutputForm: copy });
  expect(page.getByRole("dialog").elements()).toEqual([]);

  // Here the field keeps its id but is called "Plan" instead of "Advice", which is enough to count
  // as a change.
  await open({ outputFormTemplate, currentOutputForm: { ...copy, fields: [{ ...text, name: "Plan" }] } });
  await button("View changes").click();
  await button("Okay").click();
  // Okay confirms the change to the service, but the notice stays until Close is pressed.
  expect(handedOn).toEqual([["ConfirmFormChange", expect.objectContaining({ id: 5 })]]);
  await button("Close").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("an answer that is not redirected after all asks for a place in its outcome's own service again", async () => {
  vi.spyOn(http, "get").mockResolvedValue({ rules: [] });
  const department = { id: 2, name: "Cardiology", pathways: [{ id: 21, name: "Palpitations" }] };
  const outcome = { id: 4, name: "Heart first", redirectService: { department } };
  // The draft already has a department to go to but no pathway there, while the outcome's own
  // service offers one.
  const draft = { user: { id: 9 }, outcome, draftRedirectedDepartment: { id: 2, name: "Cardiology" } };
  await open({
    clarified: true,
    canReassign: true,
    specialistOutcomes: [outcome],
    request: { question: [{ id: 1, question: "And now?", answer: [draft] }] },
  });
  // Starting a redirection and cancelling it must not leave the answer without its outcome's
  // service: the pathway picker has to open for that service again.
  await page.getByRole("combobox", { name: "Outcome" }).selectOptions("Redirect case");
  await button("Cancel").click();
  await button("(select a destination)").click();
  await expect.element(page.getByRole("combobox", { name: /^Please select a pathway/ })).toBeVisible();
});

test("an answer is saved as its case closes once something was chosen, not from the last report", async () => {
  // One inbox rule is enough to offer Podiatry as a destination.
  const rules = [{ target: "Inbox", targetDepartment: { id: 32, name: "Podiatry" } }];
  vi.spyOn(http, "get").mockResolvedValue({ rules });
  await open({ clarified: true, canReassign: true, request: { question: [{ id: 1, question: "And now?" }] } });
  const outcome = page.getByRole("combobox", { name: "Outcome" });
  await outcome.selectOptions("Redirect case");
  await button("Cancel").click();
  await button("Save & Close").click();
  // The cancelled redirection chose nothing, so closing saves the draft but no answer.
  expect(handedOn).toEqual([["SaveDraftNow"]]);
  await outcome.selectOptions("Redirect case");
  await page.getByRole("combobox", { name: /^Select a service/ }).selectOptions("Podiatry");
  await button("Redirect").click();
  await button("Save & Close").click();
  // The first entry is left from the earlier closing. After it only the answer may follow, with
  // the redirection as its outcome.
  await expect
    .poll(() => handedOn.slice(1))
    .toEqual([["SaveAnswer", expect.objectContaining({ outcomeId: "reassign" })]]);
});

test("an answer goes on with the changed form, and with what was written of it", async () => {
  const advice = { id: 1, name: "Advice", componentType: "Text" as const };
  const draft = { user: { id: 9 }, fieldValues: [{ value: "Rest until May.", field: advice }] };
  const clarified = { clarified: true, request: { question: [{ id: 1, question: "And now?", answer: [draft] }] } };
  const report = { id: 1, name: "Report", fields: [advice] };
  await open({ ...clarified, outputFormTemplate: report });
  // The same case is opened again with a second field on its form. The draft's value belongs to
  // field 1, so it must appear there while "Plan" is added.
  await open({ ...clarified, outputFormTemplate: { ...report, fields: [advice, { ...advice, id: 2, name: "Plan" }] } });
  await expect.element(page.getByRole("textbox", { name: "Plan" })).toBeVisible();
  await expect.element(page.getByRole("textbox", { name: "Advice" })).toHaveValue("Rest until May.");
});

test("an answer goes on from what was typed, as long as the server has an older one", async () => {
  const advice = { id: 1, name: "Advice", componentType: "Text" as const };
  const draft = { user: { id: 9 }, fieldValues: [{ value: "Rest.", field: advice }] };
  const asked = { clarified: true, request: { question: [{ id: 1, question: "And now?", answer: [draft] }] } };
  const answered = { ...asked, outputFormTemplate: { id: 1, name: "Report", fields: [advice] } };
  const text = page.getByRole("textbox", { name: "Advice" });
  await open(answered);
  await text.fill("Rest. No aspirin.");
  // Another case in between takes the form off the screen, so the words can't simply have stayed
  // in the field.
  await open({ id: 6 });
  await open(answered);
  await expect.element(text).toHaveValue("Rest. No aspirin.");

  // Its live call was left for another answer while it was being saved.
  const saved = textNamed("case 5");
  // The words are put aside under the case's name and then forgotten as the current answer, so
  // only the text left there can bring them back.
  saved.leave({ text: unsavedAnswer() as UnsavedText, context: store });
  forgetAnswer();
  // Case 7 has the same question and form but comes in between without using up the words of case
  // 5.
  for (const call of [{ id: 6 }, { ...answered, id: 7 }, { id: 6 }, answered]) await open(call);
  await expect.element(text).toHaveValue("Rest. No aspirin.");

  // With the left text claimed and the current answer forgotten, nothing typed remains, and the
  // server's "Rest." shows.
  saved.claim();
  forgetAnswer();
  await open({ id: 6 });
  await open(answered);
  await expect.element(text).toHaveValue("Rest.");
});

// Each row gives the text read from the server, the id of its question, and whether the field
// keeps the focus. Both have to match what was there: the same text under question 2 still loses
// it.
test.each([
  ["stays in an answer that says the same", "Rest. No aspirin.", 1, true],
  ["goes with what was written on elsewhere", "Rest. No ibuprofen.", 1, false],
  ["goes with the next question", "Rest. No aspirin.", 2, false],
])("once a case was read again, the cursor %s", async (_what, read, question, isKept) => {
  const advice = { id: 1, name: "Advice", componentType: "Text" as const };
  const answered = (value: string, id = 1): Partial<OpenCase> => {
    const draft = { user: { id: 9 }, fieldValues: [{ value, field: advice }] };
    const outputFormTemplate = { id: 1, name: "Report", fields: [advice] };
    return { clarified: true, outputFormTemplate, request: { question: [{ id, answer: [draft] }] } };
  };
  const text = page.getByRole("textbox", { name: "Advice" });
  await open(answered("Rest."));
  await text.fill("Rest. No aspirin.");
  // Without this the typed words could win over the text that is read next.
  forgetAnswer();
  // Sent directly instead of through open, so the same case is replaced in place, marked as having
  // a newer answer.
  tell("OpenedCompletedCall", { call: { ...CASE, ...answered(read, question) }, isAnswerNewer: true });
  await expect.element(text).toHaveValue(read);
  // Filling the field has focused it, so the focus is only lost if the field was made anew or
  // left.
  expect(document.activeElement === text.element()).toBe(isKept);
});

test("the last report goes out again as an answer only when that is meant", async () => {
  const text = { id: 1, name: "Advice", componentType: "Text" as const };
  await open({
    clarified: true,
    outputFormTemplate: { id: 1, name: "Report", fields: [text] },
    summary: { fieldValues: [{ value: "No treatment is needed.", field: text }] },
    request: { question: [{ id: 1, question: "Histology shows a melanoma." }] },
  });
  const advice = page.getByRole("textbox", { name: "Advice" });
  // With no draft yet, the answer begins with the words of the last report.
  await expect.element(advice).toHaveValue("No treatment is needed.");
  await button("Preview & Send").click();
  await button("Send").click();
  await button("Edit answer").click();
  // Sending them unchanged leads back to editing and hands on nothing, though Send was pressed.
  expect(handedOn).toEqual([]);
  // However long the rest takes, it is sent before it would be saved.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  // Put back even if the test fails, as later tests need running timers.
  onTestFinished(() => void vi.useRealTimers());
  await advice.fill("Please refer her today.");
  await button("Preview & Send").click();
  await button("Send").click();
  await expect.poll(() => handedOn).toContainEqual(["SubmitAnswer", expect.objectContaining({ id: 5 })]);
});

test.each([
  [true, "Please confirm the reply below"],
  [false, "Please enter your response below"],
])("an answer with an empty required field goes on if its outcome lets it: %s", async (fieldOptional, heading) => {
  // Required but empty, which would normally stop the answer before its preview. Only the
  // outcome's fieldOptional differs between the two rows.
  const text = { id: 1, name: "Advice", componentType: "Text" as const, required: true, value: "" };
  const outcome = { id: 3, name: "Discharge", fieldOptional };
  await open({
    clarified: true,
    specialistOutcomes: [outcome],
    outputFormTemplate: { id: 1, name: "Report", fields: [text] },
    request: { question: [{ id: 1, question: "And now?", answer: [{ user: { id: 9 }, outcome }] }] },
  });
  await button("Preview & Send").click();
  // The heading tells the step: the reply is to be confirmed if the answer went on, and to be
  // entered if it was held back.
  await expect.element(page.getByRole("heading", { name: heading })).toBeVisible();
});
