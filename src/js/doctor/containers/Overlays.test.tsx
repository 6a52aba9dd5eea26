/*
 * Drives the overlays in a real browser, from an action on the store to what is seen and what is
 * sent. Each test calls open, which fakes the server, renders Overlays on a fresh store and hands
 * back dispatch, tell and the list of requests. Tests then open a dialog by dispatching its
 * action, or change the live call through tell. The main concern is that text and files stay with
 * the case they were meant for, also when answers come late or another call cuts in.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../common/actions/fixture";
import { UserActions } from "../../common/actions/UserActions";
import { connectStore } from "../../common/immutable-store";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { RepliedCase } from "../../common/reducers/messageList";
import { chooseFiles } from "../../common/utils/files/chooseFiles";
import { persist } from "../../common/utils/store/persistent";
import { laterAnswer } from "../actions/fixture";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";
import { storeAfter } from "../reducers/fixture";
import { Overlays } from "./Overlays";

// The spy leaves the real module in place; the beforeEach below gives it a result, so no file
// dialog of the browser is needed.
vi.mock("../../common/utils/files/chooseFiles", { spy: true });

const { ShowFurtherQuestionModal } = MessageListActions.Actions;
const { CommentOutcome } = LiveCallActions.Actions;

const CASE: CaseRecord = { id: 70, type: "TEXT", status: "COMPLETED" };
const PICTURE = new File(["x"], "Rash.png", { type: "image/png" });

const button = (name: string) => page.getByRole("button", { name });
const textOf = () => page.getByRole("textbox");

// Reset first, so that a pending choice set by one test doesn't leak into the next. After that one
// picture is chosen at once.
beforeEach(() => void vi.mocked(chooseFiles).mockReset().mockResolvedValue([PICTURE]));

async function open(answers: Record<string, unknown> = {}) {
  // The test's own answers are spread last, so they win over these defaults for the same request.
  const { requests } = startWith({ "get /consultation": { cases: [], count: 0 }, "get /user/stats": {}, ...answers });
  const store = storeAfter();
  const Root = connectStore(Overlays, store);
  await render(<Root />);
  return { ...store, requests };
}

test("a reply goes out once, with the files that are left", async () => {
  // Held back until the end, so the dialog can be examined while the upload is still under way.
  const sent = laterAnswer<object>();
  const { dispatch, requests } = await open({
    "get /consultation/case/70": { call: CASE },
    "upload /consultation/addAdditionalQuestions": () => sent.answer,
  });
  const attachFiles = [5, 6, 7].map((id) => ({ id, name: `${id}.png` }));
  dispatch(ShowFurtherQuestionModal(persist<RepliedCase>({ ...CASE, attachFiles })));

  await button("Remove 6.png").click();
  await button("Send").click();
  // The first "Send" came with an empty text, and that must not reach the server.
  expect(requests).toEqual([]);
  await textOf().fill(" Worse at night\n");
  // The double click tries to send twice; the list of requests below allows for one upload only.
  await button("Send").dblClick();
  await expect.element(button("Please wait...")).toBeDisabled();
  await expect.element(button("Cancel")).toBeDisabled();
  // Fields are compared as entries, which checks their order too and would reveal a field whose
  // value is undefined. The text keeps its leading space and its line break, and file 6, which was
  // removed, is missing from the ids.
  expect(requests.map(([name, fields]) => [name, Object.entries(fields ?? {})])).toEqual([
    ["get /consultation/case/70", []],
    [
      "upload /consultation/addAdditionalQuestions",
      [
        ["id", 70],
        ["questions", '[" Worse at night\\n"]'],
        ["fileIds", [5, 7]],
      ],
    ],
  ]);

  // Only now does the server answer, and the dialog may close.
  sent.give({ success: true });
  await expect.element(textOf()).not.toBeInTheDocument();
});

test("nothing of a reply passes on to another patient's case", async () => {
  const chosen = laterAnswer<File[]>();
  // The choice of files stays open while the dialog passes from case 70 to case 71.
  vi.mocked(chooseFiles).mockReturnValue(chosen.answer);
  const { dispatch, requests } = await open();
  dispatch(ShowFurtherQuestionModal(persist(CASE)));
  await textOf().fill("Worse at night");
  await button("Attach a file from this device").click();

  dispatch(ShowFurtherQuestionModal(persist({ ...CASE, id: 71 })));
  await expect.element(page.getByText("(Case: 71)")).toBeVisible();
  // The files chosen for case 70 arrive when case 71 is on the screen. They must not be uploaded,
  // and the text typed before must not show up in the new field.
  chosen.give([PICTURE]);
  await expect.element(textOf()).toHaveValue("");
  expect(requests).toEqual([]);
});

test("what is typed about a case stays while files come, and is saved", async () => {
  // Both the upload and the later fetch return the case with its new file, so whichever is taken
  // over shows the picture.
  const answered = { ...CASE, requesterFiles: [{ id: 301, name: "Rash.png" }] };
  const { dispatch, requests } = await open({
    "upload /consultation/attachFileToCase/70": { call: answered },
    "get /consultation/case/70": { call: answered },
    "post /consultation/attachCommentToCase/70": { call: answered },
  });
  dispatch(CommentOutcome(persist<CaseRecord>({ ...CASE, summary: { outcomeStatus: "Expected" } })));
  await expect.element(textOf()).toHaveAccessibleDescription(/the specialists are not told of it/);
  await textOf().fill("Itching");
  await button("Upload new file").click();
  await expect.element(button("Remove Rash.png")).toBeVisible();
  // The case has just been replaced by the server's copy. It has the same id, and so the same key
  // in Overlays, and the typed text survives.
  await expect.element(textOf()).toHaveValue("Itching");

  await button("Done").click();
  await expect.element(textOf()).not.toBeInTheDocument();
  // Reads are dropped, since only the writes and their order matter: first the file, then the
  // comment.
  const sent = requests.filter(([name]) => !name.startsWith("get"));
  expect(sent.map(([, fields]) => fields)).toEqual([{ file: PICTURE }, { comment: "Itching" }]);
});

test.each([
  ["waits for the end of another call, and says whose it is", "Ask earlier.", "About your call for Ann Bell (case 70)"],
  ["that was not begun goes with its call", "", undefined],
])("a learning note %s", async (_what, written, owner) => {
  const { dispatch, tell } = await open();
  // Sets the live call directly, as if the server had reported it; null means that there is none.
  const show = (call: CaseRecord | null) => tell({ type: "RefreshedLiveCall", args: { call } });
  const ended = { id: 70, type: "CALL", status: "COMPLETED", patient: { patientRecord: { fullName: "Ann Bell" } } };
  show(ended as CaseRecord);
  dispatch(LiveCallActions.Actions.Reflect(persist(ended as CaseRecord)));
  await textOf().fill(written);
  // Another call takes the screen, so the note for case 70 has to make way for it.
  show({ id: 71, type: "CALL", status: "ASSIGNED", specialistId: 8 });
  await expect.element(textOf()).not.toBeInTheDocument();
  // A note with text comes back once the call is gone, with its patient and case named. An empty
  // one has nothing to keep and stays away.
  show(null);
  if (owner) {
    await expect.element(page.getByText(owner)).toBeVisible();
    await expect.element(textOf()).toHaveValue(written);
  } else expect(textOf().elements()).toEqual([]);
});

test("a learning note takes nothing that is typed about another patient, and doesn't give way to the next one", async () => {
  const { dispatch, tell } = await open();
  // Stands outside the rendered tree, as a field elsewhere on the page that the user is busy with.
  // For the same reason the test has to remove it by itself.
  const numberField = document.body.appendChild(document.createElement("input"));
  numberField.type = "number";
  onTestFinished(() => numberField.remove());
  const show = (call: CaseRecord | null) => tell({ type: "RefreshedLiveCall", args: { call } });
  const reflectOn = (id: number): void => {
    show({ id, type: "CALL", status: "COMPLETED" });
    dispatch(LiveCallActions.Actions.Reflect(persist<CaseRecord>({ id, type: "CALL", status: "COMPLETED" })));
  };
  reflectOn(70);
  await textOf().fill("Ask earlier.");
  show({ id: 71, type: "CALL", status: "ASSIGNED", specialistId: 8 });
  await expect.element(textOf()).not.toBeInTheDocument();
  await userEvent.fill(numberField, "4");
  await userEvent.keyboard("{Backspace}");
  // The other call ends while the number field is empty but still in use. The note must not come
  // up and catch the next key.
  show(null);
  await userEvent.keyboard("5");
  // "5" shows that both the Backspace and the last key landed in the number field: "45" would mean
  // a lost Backspace, and an empty value a lost 5.
  expect([numberField.value, textOf().elements()]).toEqual(["5", []]);
  // Asking for a note on case 71 brings back the unfinished one of case 70, with its text, instead
  // of an empty one.
  reflectOn(71);
  await expect.element(textOf()).toHaveValue("Ask earlier.");
});

// A summary of null means known to be unanswered, while a missing summary says nothing and offers
// only the file. Controls are listed in the order of the shown object below, because the arrays
// are compared in order.
test.each<[what: string, fields: Partial<CaseRecord>, controls: string[]]>([
  ["unanswered", { summary: null }, ["textbox", "file", "Remove Rash.png", "Upload new file"]],
  ["masked", { summary: null, masked: true }, ["textbox"]],
  ["answered", { summary: { outcomeStatus: "Arrived" } }, ["file"]],
  ["not known to be unanswered", {}, ["file"]],
])("a case that is %s offers what fits", async (_what, fields, controls) => {
  const { dispatch } = await open();
  const requesterFiles = [{ id: 301, name: "Rash.png" }];
  dispatch(CommentOutcome(persist<CaseRecord>({ ...CASE, requesterFiles, ...fields })));
  // Waits until the dialog is there. The count that follows takes elements() as they are at that
  // moment, so it would find nothing if it ran too early.
  await expect.element(button("Done")).toBeVisible();
  const shown = {
    textbox: textOf(),
    file: page.getByTitle("Rash.png - ID: 301"),
    "Remove Rash.png": button("Remove Rash.png"),
    "Upload new file": button("Upload new file"),
  };
  const found = Object.entries(shown).filter(([, control]) => control.elements().length > 0);
  expect(found.map(([name]) => name)).toEqual(controls);
});

// Of the two practices only number 2 is marked as a questionnaire practice. Without a current
// practice the ordinary dialog has to appear.
test.each([
  ["an ordinary practice", 1, "videos or answer questionnaire"],
  ["a questionnaire practice", 2, "images, and answer questionnaire"],
  ["no practice", undefined, "videos or answer questionnaire"],
])("a patient is invited the way of %s", async (_what, currentPracticeId, title) => {
  const { dispatch } = await open();
  const practices = [
    { id: 1, name: "Elm" },
    { id: 2, name: "Oak", questionnairePractice: true },
  ];
  const { ArrangePatientImageRequest, UserFetched } = UserActions.Keys;
  dispatch({ type: UserFetched, args: { user: { id: 7, isDoctor: true, practices }, currentPracticeId } });
  dispatch({ type: ArrangePatientImageRequest, args: { id: 8, patient: { id: 9, phoneNumber: "07700900123" } } });
  await expect.element(page.getByRole("dialog")).toHaveTextContent(title);
});
