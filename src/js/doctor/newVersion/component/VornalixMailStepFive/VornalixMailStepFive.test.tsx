/*
 * Tests the written-case step in two settings. show renders the step alone with mocked callbacks,
 * which suits questions about refusals, buttons and what is handed to onSubmit. openWizard runs
 * the whole wizard with prepared answers, for tests that follow requests, saving and navigation.
 * Both draw on application state, so dialogs and busy signs appear as they would in use. Several
 * tests leave timers, globals or waiting saves behind and register their own clean-up.
 */
import { type ReactElement, useSyncExternalStore } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, laterAnswer, startWith } from "../../../../common/actions/fixture";
import { UIActions } from "../../../../common/actions/UIActions";
import { writeTranscript } from "../../../../common/actions/UserActions/writeTranscript";
import { Dialogs } from "../../../../common/components/dialogs/Dialogs";
import { BusyOverlay } from "../../../../common/components/frame/BusyOverlay";
import type { NewCall } from "../../../../common/records/cases/NewCall";
import type { PatientFileRecord } from "../../../../common/records/files/PatientFolderRecord";
import type { ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import type { UserState } from "../../../../common/reducers/user";
import { patch, persist } from "../../../../common/utils/store/persistent";
import { claimWizard } from "../../../actions/caseInWizard";
import { forgetWaitingSave, saveNow } from "../../../actions/draftSaving";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import { storeAfter } from "../../../reducers/fixture";
import { caseFolderHandlers } from "../../../utils/caseFolderHandlers";
import { openWizard } from "../CreateCaseWizard/fixture";
import { VornalixMailStepFive } from ".";

/**
 * The one required field is already answered, so sending is not refused for its sake unless a test
 * takes the answer away.
 */
const INPUT_FORM: NewCall["inputForm"] = {
  id: 9,
  name: "Referral",
  fields: [{ id: 1, name: "Question", componentType: "Text", required: true, valueField: "textValue", value: "Why?" }],
};
const CLOSE_UP = { id: 5, name: "Close-up", minimumUploads: 2, requiresTagging: true };
const WIDE = { id: 6, name: "Wide", minimumUploads: 1, requiresTagging: true };
const SAVE = "post /consultation/saveDraft";
const SUBMIT = "post /consultation/submitDraft";
/**
 * Equals 27 × 1,048,576 bytes. The rows below test the limit itself, which passes, and one byte
 * above it, which does not.
 */
const LARGEST_EMAIL = 28_311_552;

/**
 * The extension keeps its dot and its capitals: "scan.PDF" gives ".PDF". Anything in more wins
 * over these defaults.
 */
const file = (fileName: string, more: Partial<PatientFileRecord> = {}): Partial<PatientFileRecord> => ({
  name: fileName,
  fileName,
  extension: fileName.slice(fileName.lastIndexOf(".")),
  size: 1000,
  ...more,
});
/**
 * The label is held as text, while the classifications above have numeric ids, so a match depends
 * on comparing "6" with 6 correctly.
 */
const labelled = (id: string) => file("a.jpg", { metadata: { "Vornalix/ImageClassificationId": id } });

type Given = {
  service?: Partial<ServiceOffer>;
  files?: Partial<PatientFileRecord>[];
  newCall?: Partial<NewCall>;
  user?: Partial<UserState>;
  secretaryMode?: boolean;
  upload?: string;
};

type Source = Pick<ReturnType<typeof storeAfter>, "getState" | "subscribe">;
type OwnerProps = { source: Source; draw: (props: { store: ReturnType<Source["getState"]> }) => ReactElement };

/**
 * Draws again whenever the store changes. Without the subscription, a dialog opened by an action
 * would not reach the page.
 */
function Owner({ source, draw }: OwnerProps): ReactElement {
  return draw({ store: useSyncExternalStore(source.subscribe, source.getState) });
}

/**
 * Renders the step with a case that is built once and does not follow the store. Dispatched
 * changes therefore show in dialogs, overlay and user, but not in newCall.
 */
async function show({ service, files = [], newCall, user = {}, secretaryMode, upload }: Given) {
  const { getState, subscribe, dispatch } = storeAfter();
  // Puts an upload in progress into the store, with which the step disables its ways out.
  if (upload) dispatch({ type: "ProgressList", args: { timeStamp: 1, percentage: upload } });
  const callbacks = {
    onSubmit: vi.fn(async () => {}),
    onDiscard: vi.fn(),
    onFieldsStarted: vi.fn(),
    onChangeInputFormValue: vi.fn(),
    onSelectPreviousConsultation: vi.fn(),
    onReadReport: vi.fn(),
    ...caseFolderHandlers(null, dispatch),
  };
  // The file ids are replaced by their index, so ids given to file() do not survive here. newCall
  // comes last and can override anything, including the folder.
  const built = persist<NewCall>({
    step: 5,
    option: "text",
    id: 77,
    specialityId: 1,
    specialities: [{ id: 1, name: "Skin", minimumAttachments: null, ...service } as ServiceOffer],
    inputForm: INPUT_FORM,
    folder: { id: 30, files: files.map((one, id) => ({ ...one, id }) as PatientFileRecord) },
    ...newCall,
  });
  // The step asks its questions through the store, so the dialogs and the overlay have to be drawn
  // beside it. The test's user fields are laid over the stored user.
  const draw = ({ store }: { store: ReturnType<typeof getState> }): ReactElement => (
    <>
      <VornalixMailStepFive
        newCall={built}
        store={store}
        user={patch(store.get("user"), user)}
        dispatch={dispatch}
        secretaryMode={secretaryMode}
        {...callbacks}
      />
      <Dialogs store={store} dispatch={dispatch} />
      <BusyOverlay store={store} dispatch={dispatch} />
    </>
  );
  await render(<Owner source={{ getState, subscribe }} draw={draw} />);
  return callbacks;
}

const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * The parts of a submission that a plain Send must contain; tests compare with objectContaining,
 * so further fields are allowed.
 */
const SENT = { id: 77, folderId: 30, question: [], draft: false, requiresDoctorReview: false, isAssistant: false };

const NHSMAIL = "exceeds the maximum attachment size for NHSmail";

// The last column has three meanings: a text is the refusal expected in the dialog, null means
// that the case is sent, and an empty text means that it is not sent and no dialog is checked.
// With two short labels, the message names the first one. The two files of the large e-mail are
// each within the limit, so it is their sum that is refused.
test.each<[string, Given, string | null]>([
  ["too few files", { service: { minimumAttachments: 2 }, files: [file("a.pdf")] }, "at least 2 attachments before"],
  [
    "a deleted file",
    { service: { minimumAttachments: 1 }, files: [file("a.pdf", { hidden: true })] },
    "at least 1 attachment before",
  ],
  [
    "two labels that are short",
    { service: { imageClassifications: [CLOSE_UP, WIDE] }, files: [labelled("5")] },
    "Please upload at least 2 images with label 'Close-up' before submitting.",
  ],
  ["labels held as text", { service: { imageClassifications: [WIDE] }, files: [labelled("6")] }, null],
  [
    "an e-mail that is just too large",
    {
      service: { isExternalHospital: true },
      files: [file("a.pdf", { size: LARGEST_EMAIL }), file("b.pdf", { size: 1 })],
    },
    NHSMAIL,
  ],
  [
    "an e-mail as large as it may be",
    { service: { isExternalHospital: true }, files: [file("a.pdf", { size: LARGEST_EMAIL })] },
    null,
  ],
  ["a large file for a service of our own", { files: [file("a.dcm", { size: 2 * LARGEST_EMAIL })] }, null],
  ["an answer that is missing", { newCall: { inputForm: withoutAnswer() } }, ""],
])("sending with %s", async (_given, given, refusal) => {
  const { onSubmit } = await show(given);
  await button("Send").click();
  if (refusal) await expect.element(page.getByRole("dialog")).toHaveTextContent(refusal);
  // Has to compare with null, because the empty text is falsy too but stands for a case that must
  // not be sent.
  if (refusal === null) expect(onSubmit).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(SENT));
  else expect(onSubmit).not.toHaveBeenCalled();
});

/**
 * A function declaration is hoisted, so the table above can already call it. The field stays
 * required and loses just its value.
 */
function withoutAnswer(): NewCall["inputForm"] {
  return { ...INPUT_FORM, fields: INPUT_FORM?.fields.map((field) => ({ ...field, value: undefined })) } as never;
}

// The wizard starts with one of the two files that the service demands, while the server's folder
// holds both.
test("files that were added elsewhere are there when Send is pressed again", async () => {
  const files = [file("a.pdf", { id: 1 }), file("b.pdf", { id: 2 })] as PatientFileRecord[];
  const { requests } = await openWizard({
    newCall: { id: 80, step: 5, option: "text", inputForm: INPUT_FORM, folder: { id: 30, files: files.slice(0, 1) } },
    service: { minimumAttachments: 2 },
    answers: { "get /consultation/fetchPatientFolder": { folder: { id: 30, files } }, [SUBMIT]: { call: { id: 80 } } },
  });
  await button("Send").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("at least 2 attachments before");
  await button("OK").click();
  // Waits for the second file before pressing again; until it has arrived, the count would still
  // be one short.
  await expect.element(page.getByText("b.pdf")).toBeVisible();
  await button("Send").click();
  await vi.waitFor(() => expect(requests.map(([name]) => name)).toContain(SUBMIT));
});

test("the referrer decides about files that the e-Referral Service does not take", async () => {
  const { onSubmit } = await show({ files: [file("scan.PDF"), file("note.txt"), file("film.mov")] });
  await button("Send").click();
  const dialog = page.getByRole("dialog");
  // note.txt is not listed, and the numbers run over the listed files alone, so film.mov is 2
  // although it was added third.
  await expect.element(dialog).toHaveTextContent(/The following files added .*1\. scan\.PDF\s*2\. film\.mov/);
  await button("Cancel").click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(onSubmit).not.toHaveBeenCalled();

  await button("Send").click();
  await expect.element(button("Continue")).toBeVisible();
  // Another patient's call is answered behind the question.
  claimWizard();
  await button("Continue").click();
  // Agreeing is not enough once the wizard has been claimed for something else in the meantime:
  // the case is held back and the referrer is told so.
  await expect.element(dialog).toHaveTextContent("Case 77 has not been sent");
  expect(onSubmit).not.toHaveBeenCalled();
  await button("OK").click();

  // This attempt begins after the claim and goes through. Exactly one call shows that the two
  // earlier attempts left nothing waiting.
  await button("Send").click();
  await button("Continue").click();
  await vi.waitFor(() => expect(onSubmit).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(SENT)));
});

test("a draft goes without a number that it can't hold only when the referrer agrees", async () => {
  const size = { id: 1, name: "Size", componentType: "Number", valueField: "numericValue" };
  const inputForm = { ...INPUT_FORM, fields: [size] } as NewCall["inputForm"];
  const { onSubmit } = await show({ newCall: { inputForm } });
  // The comma makes this unusable as a number, so the text stays in the box but can't go into the
  // draft.
  await page.getByRole("textbox", { name: "Size" }).fill("1,5");
  await button("Save as draft").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent('"1,5" is not a number, and has not been saved.');
  // Staying must leave the draft unsent, and leaving must send it, from the same question.
  await button("Stay").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(onSubmit).not.toHaveBeenCalled();
  await button("Save as draft").click();
  await button("Leave").click();
  await vi.waitFor(() => expect(onSubmit).toHaveBeenCalledOnce());
});

test.each(["Send", "Save as draft"])("%s ends a dictation, and waits for the end of its sentence", async (wayOut) => {
  // A recorder that does nothing is enough, since the test itself supplies the transcripts.
  const recorder = { start() {}, stop() {}, close() {} };
  globalThis.PLATFORM = { microphone: { isSupported: () => true, open: async () => recorder } };
  // Registered before anything can fail, so the global does not reach later tests even when this
  // one breaks off.
  onTestFinished(() => {
    globalThis.PLATFORM = undefined;
  });
  const question = { id: 1, name: "Question", componentType: "LongText", required: true, valueField: "textValue" };
  const inputForm = { ...INPUT_FORM, fields: [question] } as NewCall["inputForm"];
  const { onSubmit, onChangeInputFormValue } = await show({ newCall: { inputForm } });
  await button("Transcribe text from speech").click();
  await expect.element(page.getByText("Speak now...")).toBeInTheDocument();
  // A partial transcript leaves the sentence open, which is the state in which the way out is
  // pressed.
  writeTranscript({ transcript: "hay", partial: true });

  await button(wayOut).click();
  // The box can be edited again, so the dictation has ended, yet the submission still waits for
  // the final text.
  await expect.element(page.getByRole("textbox", { name: "Question" })).not.toHaveAttribute("readonly");
  expect(onSubmit).not.toHaveBeenCalled();
  writeTranscript({ transcript: "Hay fever." });
  await vi.waitFor(() => expect(onSubmit).toHaveBeenCalledOnce());
  // The final "Hay fever." replaces the partial "hay" instead of being added to it, and is in the
  // form's last change.
  expect(onChangeInputFormValue).toHaveBeenLastCalledWith(expect.objectContaining({ value: "Hay fever." }));
});

/**
 * The assistant flag belongs to practice 4, which is also the current practice.
 */
const ASSISTANT: Partial<UserState> = {
  currentPracticeId: 4,
  practices: persist([{ id: 4, name: "Abbey Lane", isDoctorAssistant: true }]),
};

// The names are compared as ordered lists, so moving a button breaks a row as well. The secretary
// gets no Delete, and no button to send to a secretary although one is available.
test.each<[string, Given, string[]]>([
  ["a referrer", {}, ["Delete", "Save as draft", "Send"]],
  [
    "a referrer with a secretary",
    { user: { secretaryAvailable: true } },
    ["Delete", "Save as draft", "Send to secretary", "Send"],
  ],
  [
    "an assistant",
    { user: ASSISTANT },
    ["Delete", "Return to draft cases", "Save as draft", "Send to service", "Send to GP for review"],
  ],
  [
    "a secretary",
    { secretaryMode: true, user: { isSecretary: true, secretaryAvailable: true } },
    ["Return to draft cases", "Save as draft", "Send to service"],
  ],
])("the ways out for %s, once nothing is being uploaded", async (_who, given, names) => {
  await show({ ...given, upload: "99%" });
  // Leaves out the step's other buttons, such as those that belong to its panels.
  const wayOut = /^(Delete|Return to|Save as|Send)/;
  const buttons = () => page.getByRole("button", { name: wayOut }).elements() as HTMLButtonElement[];
  // The label is the button's last child, so an icon in front of it adds nothing to the text.
  expect(buttons().map((one) => one.lastElementChild?.textContent)).toEqual(names);
  expect(buttons().every(({ disabled }) => disabled)).toBe(true);
});

test("a secretary's last changes are saved before the draft goes back, and once more if that failed", async () => {
  const saved = laterAnswer<object>();
  // Each save takes the next answer: the first fails at once, the second stays open until the test
  // gives it.
  const answers = [failure(500), saved.answer];
  const { requests } = startWith({ [SAVE]: () => answers.shift(), "post /api/gpc/carerecord": {} });
  // The button imports the same module when pressed and gets this same object, so the spy has to
  // be in place before the first click.
  const { PracticeActions } = await import("../../../../practice/actions/PracticeActions");
  const handBack = vi.spyOn(PracticeActions.Actions, "UnClaimDraftCase").mockReturnValue(async () => {});
  await show({ secretaryMode: true });
  // Puts a draft with the rendered case's id 77 into the store and changes it, so that saveNow has
  // something to send.
  const { dispatch } = storeAfter({ type: "EditDraftConsultation", args: { id: 77, step: 5, inputForm: INPUT_FORM } });
  dispatch(LiveCallActions.Actions.ChangeInputFormValue({ id: 1, value: "Why now?" }));
  await button("Return to draft cases").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("could not be saved");
  // After a failed save the draft must stay with the secretary.
  expect(handBack).not.toBeCalled();
  await button("OK").click();
  await button("Return to draft cases").click();
  // The second save is still open here, which gives time to see the overlay and the inert form.
  await expect.element(page.getByRole("status", { name: "Please wait" })).toBeVisible();
  // Tab would still lead into the form.
  expect(document.querySelector("form")?.inert).toBe(true);
  saved.give({});
  await vi.waitFor(() => expect(handBack).toBeCalledWith({ id: 77 }));
  // One failed save and one repeat: handing back neither skips the save nor sends it a third time.
  expect(requests.filter(([name]) => name === SAVE)).toHaveLength(2);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a draft is saved once it is changed, not when it is opened, and keeps its text when it can't be deleted", async () => {
  // Drops a save that may still be waiting, which would otherwise be sent during a later test.
  onTestFinished(forgetWaitingSave);
  const notes = { id: 2, name: "Notes", componentType: "Text", value: "None" } as const;
  const inputForm = { ...INPUT_FORM, fields: [...(INPUT_FORM?.fields ?? []), notes] } as NewCall["inputForm"];
  const { requests } = await openWizard({
    newCall: { id: 78, step: 5, option: "text", inputForm },
    answers: {
      [SAVE]: {},
      "post /consultation/delete": () => failure(500),
      "get /consultation/case/78": { call: { id: 78, draft: true } },
    },
  });
  const saved = () => requests.filter(([name]) => name === SAVE).map(([, fields]) => fields);
  const question = page.getByRole("textbox", { name: "Question" });
  await expect.element(question).toHaveValue("Why?");
  // Even an explicit save sends nothing, because opening the draft has not changed it.
  await saveNow();
  expect(saved()).toEqual([]);

  // However long the clicks take, the pause after typing is not over.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  // Real timers come back even if an assertion fails, since later tests need them for their waits.
  onTestFinished(() => void vi.useRealTimers());
  await question.fill("Why now?");
  await button("Delete").click();
  // The confirmation has a button of the same name, so the search is limited to the dialog.
  await page.getByRole("dialog").getByRole("button", { name: "Delete" }).click();
  // Each field travels as its own JSON text with id and value. Notes goes along although it was
  // not touched.
  const inputForms = ['{"id":1,"value":"Why now?"}', '{"id":2,"value":"None"}'];
  // With the pause frozen, this one save can't come from the typing delay running out; the failed
  // deletion must not cost the new text.
  await vi.waitFor(() => expect(saved()).toEqual([expect.objectContaining({ id: 78, inputForms })]));
});

// Both ways out lead back to step 1. Only Delete has something to report, so the other row has
// null and checks no dialog.
test.each([
  ["Delete", 81, "Case 81 has not been deleted"],
  ["Go back", 82, null],
])('"%s" leaves a draft to the colleague who has written on it since', async (wayOut, id, told) => {
  onTestFinished(forgetWaitingSave);
  const { dispatch, getState, requests } = await openWizard({
    newCall: { id, step: 5, option: "text", inputForm: INPUT_FORM },
    answers: { [SAVE]: () => failure(400) },
  });
  // Begun a moment ago: the steps before are still open.
  dispatch(LiveCallActions.Actions.SaveByDraft());
  dispatch(UIActions.Actions.DisableNavigation());
  await page.getByRole("textbox", { name: "Question" }).fill("Why now?");
  // The server refuses this save with 400, and the dialog that follows has to be closed before the
  // way out can be pressed.
  await saveNow();
  await button("OK").click();
  await button(wayOut).click();
  await page.getByRole("dialog").getByRole("button", { name: wayOut }).click();
  await vi.waitFor(() => expect(getState().getIn(["livecall", "newCall", "step"])).toBe(1));
  if (told) await expect.element(page.getByRole("dialog")).toHaveTextContent(told);
  // No request to delete goes out, so the colleague's version stays as it is.
  expect(requests.map(([name]) => name)).not.toContain("post /consultation/delete");
});

// Browsers submit a form when Enter is pressed in many of its controls, which would send a case
// that is still being written.
test.each<[name: string, field: object]>([
  ["textbox", { componentType: "Text" }],
  ["radio", { componentType: "Radios", description: "Left" }],
  ["checkbox", { componentType: "Checkbox" }],
])("Enter in a %s sends nothing", async (role, field) => {
  const inputForm = { ...INPUT_FORM, fields: [{ id: 1, name: "Side", ...field }] } as NewCall["inputForm"];
  const { onSubmit } = await show({ newCall: { inputForm } });
  await page.getByRole(role).click();
  await userEvent.keyboard("{Enter}");
  expect(onSubmit).not.toHaveBeenCalled();
});

test("what is on its way takes no keys, and is typed on where it was once that has failed", async () => {
  // The first answer is a conflict, after which the submission is repeated by itself; the second
  // ends it with an error. Two requests thus come from one submit.
  const answers = [failure(409), failure(400)];
  const { requests } = await openWizard({
    newCall: { id: 79, step: 5, option: "text", inputForm: INPUT_FORM },
    answers: { [SAVE]: {}, [SUBMIT]: () => answers.shift() },
  });
  const sent = () => requests.filter(([name]) => name === SUBMIT);
  const question = page.getByRole("textbox", { name: "Question" });
  await question.click();
  // Not every browser gives the focus to a button that is clicked.
  document.querySelector("form")?.requestSubmit();
  await vi.waitFor(() => expect(sent()).toHaveLength(1));
  // Typed while the case is under way, so these keys must not reach the question.
  await userEvent.keyboard("?!");
  // The repeat may follow after a delay, hence the longer wait of five seconds.
  await vi.waitFor(() => expect(sent()).toHaveLength(2), 5000);
  await expect.element(page.getByRole("dialog")).toHaveTextContent("There was an issue submitting");
  await button("OK").click();
  // Focus returns to the question without a click, so the next key goes straight into it.
  await expect.element(question).toHaveFocus();
  await userEvent.keyboard("!");
  // "Why?" and the last "!" make "Why?!". Had the earlier keys been taken, it would read
  // "Why??!!".
  await expect.element(question).toHaveValue("Why?!");
});
