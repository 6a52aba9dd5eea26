/*
 * Runs the patient page's actions against a real store with its reducers and a stubbed server, and
 * checks the step, the busy flag and the requests that result. Many tests concern lost answers:
 * the page may not claim a failure, or a success, that the server has not confirmed. Answers are
 * given by request name; where one is a function, successive requests can get different answers,
 * so the order of those lists matters.
 */
import { Map as ImmutableMap, List } from "immutable";
import { expect, test, vi } from "vitest";
import { failure, laterAnswer, startWith, stubPage } from "../../common/actions/fixture";
import { createImmutableStore } from "../../common/immutable-store";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import { http } from "../../common/utils/server/http";
import { mapOf, persist } from "../../common/utils/store/persistent";
import * as reducers from "../reducers/PatientReducers";
import type { AnswerSet, PatientPageState } from "../reducers/PatientState";
import { PatientActions } from "./PatientActions";

const {
  CompleteVideoCall,
  EditQuestionnaire,
  EvaluateDoctor,
  FetchInteraction,
  FetchInteractionFolder,
  ShowNextFormField,
  UpdateAnswer,
  UploadImages,
  VerifiedInteraction,
  VerifyInteraction,
} = PatientActions.Actions;

/**
 * The slash in the code shows that it is encoded in addresses: the requests below contain "a%2Fb".
 */
const WAITING = { id: 1, code: "a/b", type: "videoconference", status: "Interacted" } as PatientInteraction;
const BORN = { dateOfBirth: "01/02/1950" };
const VERIFY = "post /patients/interactions/a%2Fb";
const FOLDER = "get /patients/interactions/folder/a%2Fb";

/** A patient in the waiting room. */
function startPage(answers: Record<string, unknown>) {
  const page = stubPage("/patient");
  const { requests } = startWith(answers);
  const store = createImmutableStore<PatientPageState>(reducers);
  // Puts the patient in the waiting room without a request, so the first recorded request is the
  // test's own.
  store.dispatch(VerifiedInteraction(WAITING));
  const patient = () => store.getState().get("patient");
  return { ...store, ...page, requests, patient };
}

// Only a refusal says something about the date of birth and gives false. The other failures give
// undefined and leave the patient where they were.
test.each([
  ["a date of birth that is refused", failure(403), false],
  ["a refusal in the answer", { success: false }, false],
  ["a lost connection", failure(), undefined],
  ["a server in trouble", failure(500), undefined],
  ["a record that is busy", failure(409), undefined],
])("%s", async (_what, answer, outcome) => {
  const { dispatch, patient } = startPage({ [VERIFY]: answer });
  expect(await dispatch(VerifyInteraction(BORN))).toBe(outcome);
  const isSentBack = outcome === false;
  expect(patient().get("step")).toBe(isSentBack ? reducers.STEP_CONFIRM_IDENTITY : reducers.STEP_WAITING_ROOM);
  expect(patient().get("error")).toBe(isSentBack || undefined);
  expect(patient().get("busy")).toBe(false);
});

test("the answers wait in the tab until they have arrived, but those about further files go with the files", () => {
  const { dispatch, patient } = startPage({});
  const kept = new Map<string, string>();
  // A map in place of the tab's storage, so that the test can also see what is left in it at the
  // end.
  vi.stubGlobal("sessionStorage", {
    getItem: (name: string) => kept.get(name) ?? null,
    setItem: (name: string, text: string) => void kept.set(name, text),
    removeItem: (name: string) => void kept.delete(name),
  });
  const questionnaire = { id: 1, fields: [{ id: 7, name: "Where does it itch?" }] };
  const link = { ...WAITING, type: "photo", questionnaire, secondaryQuestionnaire: questionnaire };
  // Opens the link anew, as a reload would, and reads the first field's answer from the result.
  const answerAfter = (opened: object) => {
    dispatch(VerifiedInteraction(opened as PatientInteraction));
    return patient().getIn(["interaction", "questionnaire", "fields", 0, "value"]);
  };
  expect(answerAfter(link)).toBeUndefined();
  dispatch(UpdateAnswer({ id: 7, value: "Left hand" }));
  // Switches to the second questionnaire. Its field has the same id 7, so "Right hand" would
  // overwrite "Left hand" if both were kept.
  dispatch(EditQuestionnaire(1));
  dispatch(UpdateAnswer({ id: 7, value: "Right hand" }));
  expect(answerAfter(link)).toBe("Left hand");
  expect(answerAfter({ ...link, code: "another" })).toBeUndefined();
  // A completed link takes no more answers, so opening it also clears the storage.
  expect(answerAfter({ ...link, status: "Completed" })).toBeUndefined();
  expect(kept.size).toBe(0);
});

test("a link that cannot be fetched opens the error page", async () => {
  const { dispatch, patient } = startPage({ "get /patients/interactions/x": failure(500) });
  await dispatch(FetchInteraction("x"));
  expect(patient().get("step")).toBe(reducers.STEP_ERROR);
  // The interaction from startPage is gone as well, so nothing of the former link shows beside the
  // error.
  expect(patient().get("interaction")).toBeNull();
});

// Both answers are held back, which lets the test deliver the older request's answer while the
// check is still running.
test("asking again disturbs nothing, and an answer from before the last check changes nothing", async () => {
  const early = laterAnswer<object>();
  const verified = laterAnswer<object>();
  const { dispatch, patient, requests } = startPage({ [FOLDER]: () => early.answer, [VERIFY]: () => verified.answer });
  const asked = dispatch(FetchInteractionFolder({ code: "a/b", ...BORN }));
  const checked = dispatch(VerifyInteraction(BORN));
  early.give({ ...WAITING, status: "Pending" });
  await asked;
  // Still busy with the check: the end of the older request may not release the page.
  expect(patient().get("busy")).toBe(true);
  verified.give({ ...WAITING, status: "Engaged" });
  await checked;
  // "Pending" from the early answer has left no trace; the check's "Engaged" stands.
  expect(patient().getIn(["interaction", "status"])).toBe("Engaged");
  expect(requests[0]).toEqual([FOLDER, BORN]);
});

test.each([
  ["leads to what the server then says", {}],
  ["is no failure when its answer was lost", failure()],
])("ending the consultation %s", async (_what, answer) => {
  const complete = "post /patients/completeVideoCall";
  const over = { ...WAITING, status: "Completed" };
  // Both ways of asking for the link's state say that it is completed, even where the request to
  // end the call has failed.
  const { dispatch, getState, patient, requests } = startPage({ [complete]: answer, [FOLDER]: over, [VERIFY]: over });
  await dispatch(CompleteVideoCall(BORN));
  expect(requests[0]).toEqual([complete, { code: "a/b", ...BORN }]);
  expect(patient().get("step")).toBe(reducers.STEP_COMPLETED);
  expect(getState().get("ui").get("showErrorMessage")).toBeNull();
});

test("a rating is kept, and one that is refused is not lost in silence", async () => {
  // Taken from the front: the first rating is refused with 403, the second is accepted.
  const answers = [failure(403), { evaluateStar: 4 }];
  const { dispatch, getState, patient } = startPage({ "post /patients/evaluateDoctor": () => answers.shift() });
  const rating = { ...BORN, code: "a/b", star: 4, comment: "" };
  await dispatch(EvaluateDoctor(rating));
  expect(getState().get("ui").get("showErrorMessage")).toBe("Unable to complete your request, please try again");
  await dispatch(EvaluateDoctor(rating));
  expect(patient().getIn(["interaction", "evaluateStar"])).toBe(4);
});

test("every next question is a step for the phone's Back", async () => {
  const { dispatch, location } = startPage({});
  await dispatch(ShowNextFormField());
  const first = location.hash;
  await dispatch(ShowNextFormField());
  // The hash is a random id of 36 characters, new for each question, so that the browser adds an
  // entry to its history.
  expect(first).toMatch(/^#[\da-f-]{36}$/);
  expect(location.hash).not.toBe(first);
});

const file = new File(["x"], "rash.jpg", { type: "image/jpeg" });

function submission(progressCallback = vi.fn()) {
  return {
    ...BORN,
    interaction: persist(WAITING),
    consented: false,
    images: List([mapOf({ file, thumbnail: null }), mapOf({ file, thumbnail: null })]),
    responses: List<AnswerSet>([
      ImmutableMap({ fields_1: 0, fields_2: false, fields_3: null, fields_4: undefined }),
      ImmutableMap({ fields_1: "No" }),
    ]),
    progressCallback,
    newQuestionnaire: true,
  };
}

test("what is sent: every answer, also 0 and false, and the files as they are", async () => {
  const { dispatch, patient } = startPage({ "upload /patients/interactions/a%2Fb/submitQuestionnaire": {} });
  const progress = vi.fn();
  await dispatch(UploadImages(submission(progress)));
  const [, fields, options] = vi.mocked(http.upload).mock.lastCall ?? [];
  // Compared as a list of pairs, so the order of the fields counts too. Each answer's name starts
  // with the index of its set: "0.fields_1" and "1.fields_1" are the same field in two sets.
  expect(Object.entries(fields ?? {})).toEqual([
    ["dateOfBirth", "01/02/1950"],
    ["consented", "false"],
    ["0.fields_1", 0],
    ["0.fields_2", false],
    ["0.fields_3", null],
    ["0.fields_4", undefined],
    ["1.fields_1", "No"],
    ["file0", file],
    ["file1", file],
    ["responseCount", 2],
    ["imagesCount", 2],
  ]);
  // The upload fills the last tenth of the progress: 0 shows as 90, 52 as 95 and 100 as 100.
  for (const percentage of [0, 52, 100]) options?.onProgress?.(percentage);
  expect(progress.mock.calls).toEqual([[90], [95], [100]]);
  expect(patient().get("step")).toBe(reducers.STEP_UPLOAD_COMPLETED);
});

test.each([[failure(500)], [{ success: false }]])(
  "what is not sent says so first to whoever shows its progress",
  async (answer) => {
    const { dispatch, patient } = startPage({
      "upload /patients/interactions/a%2Fb/photos": answer,
      "get /patients/interactions/folder/a%2Fb": WAITING,
    });
    // Looks at the step at the moment of the call: the null that reports the failure has to arrive
    // before the page changes.
    const progress = vi.fn(() => expect(patient().get("step")).toBe(reducers.STEP_WAITING_ROOM));
    await dispatch(UploadImages({ ...submission(progress), newQuestionnaire: false }));
    expect(progress.mock.calls).toEqual([[null]]);
    expect(patient().get("step")).toBe(reducers.STEP_UPLOAD_ERROR);
    expect(patient().get("busy")).toBe(false);
  },
);

test("what has arrived counts as sent, though its answer was lost", async () => {
  const attempts = [failure(), failure(409)];
  // After the first attempt the link cannot be asked either, so the failure stands. After the
  // second it says "Completed", which outweighs the 409.
  const links = [failure(), { ...WAITING, status: "Completed" }];
  const { dispatch, patient } = startPage({
    "upload /patients/interactions/a%2Fb/photos": () => attempts.shift(),
    [FOLDER]: () => links.shift(),
  });
  const send = () => dispatch(UploadImages({ ...submission(vi.fn()), newQuestionnaire: false }));
  await send();
  expect(patient().get("step")).toBe(reducers.STEP_UPLOAD_ERROR);
  await send();
  expect(patient().get("step")).toBe(reducers.STEP_UPLOAD_COMPLETED);
});

// After a lost answer, a changed submission first asks the link whether the former one has
// arrived, and is uploaded only if it has not.
test("what was changed after a lost answer counts as sent only if it has arrived itself", async () => {
  const upload = "upload /patients/interactions/a%2Fb/photos";
  const arrived = { ...WAITING, status: "Completed" };
  // One answer for each time the link is asked: one in each of the first three rounds, two in the
  // last.
  const links: unknown[] = [failure(), failure(), arrived, WAITING, arrived];
  const { dispatch, patient, requests } = startPage({ [upload]: failure(), [FOLDER]: () => links.shift() });
  const first = { ...submission(), newQuestionnaire: false };
  // An immutable list's pop returns a shorter list and leaves the first submission with both
  // files.
  const corrected = { ...first, images: first.images.pop() };
  const send = async (what: typeof first) => {
    // Emptied in place, as the stub goes on recording into this same array.
    requests.length = 0;
    await dispatch(UploadImages(what));
    const isSent = patient().get("step") === reducers.STEP_UPLOAD_COMPLETED;
    // The second value is true when this submission is sent, and otherwise tells whether the
    // former one is there.
    return [requests.map(([name]) => name), isSent || patient().get("sendingFailure")?.isFormerThere];
  };
  expect(await send(first)).toEqual([[upload, FOLDER], false]);
  expect(await send(corrected), "the link does not answer").toEqual([[FOLDER], false]);
  expect(await send(corrected), "the first version has arrived").toEqual([[FOLDER], true]);
  // The link is still open, so the correction is uploaded. Its answer is lost too, but the link
  // then says "Completed", and that can only be the correction.
  expect(await send(corrected), "nothing had arrived before").toEqual([[FOLDER, upload, FOLDER], true]);
  expect(patient().get("step")).toBe(reducers.STEP_UPLOAD_COMPLETED);
});
