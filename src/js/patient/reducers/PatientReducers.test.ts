/*
 * Drives the `patient` reducer with sequences of actions and checks which step, question, files
 * and answers each sequence leaves in the state. The tests never build that state by hand:
 * `openLink` sends a `VerifiedInteraction` first, and `advance` feeds further actions into
 * whatever state came out. Whether the newer or the older page is simulated hangs on one global,
 * which is read only while the initial state is made, so it has to be set before the first action.
 * Expecting the very same object with `toBe` shows that an action had no effect at all.
 */
import { Map as ImmutableMap, type MapOf } from "immutable";
import { afterEach, describe, expect, test } from "vitest";
import { persist } from "../../common/utils/store/persistent";
import type { PatientActions } from "../actions/PatientActions";
import * as steps from "./PatientReducers";
import { patient } from "./PatientReducers";
import type { PatientState } from "./PatientState";
import { askedQuestions, fileBounds } from "./questions";

type Name = keyof typeof PatientActions.Keys;
/**
 * A bare name stands for an action without arguments.
 */
type Step = Name | [type: Name, args: unknown];
type State = MapOf<PatientState>;

/**
 * Runs the actions in order through the reducer, each on the state that the one before left. The
 * empty type matches no reaction: it turns an undefined `from` into the initial state and hands an
 * existing state back as the same object, which the `toBe` checks rely on. Flattening by one level
 * makes `["ShowNextFormField"]` of a bare name and leaves a pair as it is, even when its argument
 * is itself an array.
 */
const advance = (from: State | undefined, ...actions: Step[]): State =>
  actions
    .map((action) => [action].flat(1) as [Name, unknown])
    .reduce<State>((state, [type, args]) => patient(state, { type, args }), patient(from, { type: "" }));

/** The page of a link like this one, whose patient has proved who they are. */
function openLink(interaction: object, isNewPage = true): State {
  // This has to come before `advance`, as the initial state copies the global into
  // `newQuestionnaire` and no later action looks at it again.
  globalThis.vornalixFromNewPage = isNewPage;
  return advance(undefined, ["VerifiedInteraction", interaction]);
}

// Without this a later test that sets nothing would run on the page that the last one chose.
afterEach(() => {
  globalThis.vornalixFromNewPage = undefined;
});

describe("the identity check", () => {
  // The last two columns are the steps expected on the newer and on the older page. Only an
  // ordinary link tells them apart: both errors and the specialist's report use one step for
  // either page.
  test.each([
    ["no answer", undefined, steps.STEP_ERROR, steps.STEP_ERROR],
    ["a refusal", { success: false }, steps.STEP_NEW_ERROR, steps.STEP_NEW_ERROR],
    ["a link", { success: true, type: "photo" }, steps.STEP_NEW_CONFIRM_IDENTITY, steps.STEP_CONFIRM_IDENTITY],
    [
      "a specialist's report",
      { success: true, type: "specialist_download_report" },
      steps.STEP_NEW_CONFIRM_IDENTITY,
      steps.STEP_NEW_CONFIRM_IDENTITY,
    ],
  ])("follows %s", (_what, answer, newer, older) => {
    for (const [isNewPage, step] of [
      [true, newer],
      [false, older],
    ] as const) {
      globalThis.vornalixFromNewPage = isNewPage;
      const fetched = advance(undefined, ["FetchedInteraction", answer]);
      expect(fetched.get("step")).toBe(step);
      // Only an accepted link has an identity to prove, so the other two cases end here.
      if (!answer?.success) continue;
      // The step is first moved elsewhere, so that the check can pass only if the refusal itself
      // leads back to the identity check.
      const refused = advance(fetched.set("step", steps.STEP_WAITING_ROOM), "FailedToVerifyInteraction");
      expect([refused.get("step"), refused.get("error")]).toEqual([step, true]);
    }
  });

  // These run on the older page, where a questionnaire opens as a whole. "Completed" ends a link
  // of either other kind but still opens a `download_report`, and "photo" stands for the types
  // without a case of their own.
  test.each([
    ["videoconference", "Engaged", steps.STEP_VIDEO_CONSULTATION],
    ["videoconference", "Interacted", steps.STEP_WAITING_ROOM],
    ["videoconference", "Completed", steps.STEP_COMPLETED],
    ["videoconference", "Cancelled", steps.STEP_COMPLETED],
    ["questionnaire", "Interacted", steps.STEP_QUESTIONNAIRE],
    ["download_report", "Completed", steps.STEP_DOWNLOAD_REPORT],
    ["doctor_download_report", "Pending", steps.STEP_DOCTOR_DOWNLOAD_REPORT],
    ["doctor_download_report", "Completed", steps.STEP_COMPLETED],
    ["specialist_download_report", "Pending", steps.STEP_SPECIALIST_DOWNLOAD_REPORT],
    ["photo", "Interacted", steps.STEP_UPLOAD_FILE],
  ])("opens a %s link that is %s", (type, status, step) => {
    expect(openLink({ type, status }, false).get("step")).toBe(step);
  });
});

describe("one question at a time", () => {
  // With "No" here, the two questions that wait for a "Yes" from field 1 are hidden until a test
  // changes the answer.
  const SMOKER = { id: 1, key: "smoker", value: "No" };
  const HOW_MANY = { id: 2, key: "many", dependentFieldId: 1, dependentValue: "Yes" };
  const SINCE = { id: 3, key: "since", dependentFieldId: 1, dependentValue: "Yes" };
  const PICTURE = { id: 4, key: "picture", fieldKey: "FileUpload" };
  const THANKS = { id: 5, key: "thanks", fieldKey: "ThankPageText", name: "Thank you" };

  // On the newer page a verified questionnaire starts at once, so the state returned already
  // stands at the first question shown.
  const ask = (...fields: object[]) => openLink({ type: "questionnaire", questionnaire: { fields } });
  const place = (state: State) => [state.get("step"), state.get("currentFormFieldIndex")];

  test("leaves out every question that the form hides, there and back", () => {
    // From index 0 the search skips the hidden 1 and 2 and stops at 3, which asks for a file and
    // so gets the upload step.
    const atPicture = advance(ask(SMOKER, HOW_MANY, SINCE, PICTURE, THANKS), "ShowNextFormField");
    expect(place(atPicture)).toEqual([steps.STEP_NEW_UPLOAD_PHOTO, 3]);
    const back = advance(atPicture, "ShowPrevFormField");
    expect(place(back)).toEqual([steps.STEP_NEW_QUESTIONNAIRE, 0]);
    // Nothing shown comes before index 0, so the search yields -1 and the state is returned
    // untouched.
    expect(advance(back, "ShowPrevFormField")).toBe(back);
    // The answer goes to the question at the current index, 0, which brings up the one at index 1.
    const asked = advance(back, ["UpdateFieldValue", "Yes"], "ShowNextFormField");
    expect(place(asked)).toEqual([steps.STEP_NEW_QUESTIONNAIRE, 1]);
  });

  test("ends before the closing text, which is kept for when all is sent", () => {
    // The next one shown is the closing text at index 2, the last field: the form is completed
    // there instead of asking it.
    const done = advance(ask(SMOKER, HOW_MANY, THANKS), "ShowNextFormField");
    expect(place(done)).toEqual([steps.STEP_NEW_CONFIRMATION, 2]);
    // Every field gets an entry, but a hidden question or one without a value is stored as
    // undefined.
    expect(done.get("responses").toJS()).toEqual([{ fields_1: "No", fields_2: undefined, fields_5: undefined }]);
    const sent = advance(done, "UploadedImages");
    expect(sent.get("step")).toBe(steps.STEP_NEW_UPLOAD_COMPLETED);
    expect(sent.get("uploadSuccessMessage")).toBe("Thank you");
  });

  test("ends when all that is left is hidden, and Back leads to the last question again", () => {
    // The first step goes from the picture to index 1. The second finds only hidden questions and
    // completes with index 4, the number of fields, one past the last.
    const done = advance(ask(PICTURE, SMOKER, HOW_MANY, SINCE), "ShowNextFormField", "ShowNextFormField");
    expect(done.get("step")).toBe(steps.STEP_NEW_CONFIRMATION);
    // Index 4 is not that of the last field, 3, so there is no closing text to show.
    expect(advance(done, "UploadedImages").get("uploadSuccessMessage")).toBeNull();
    expect(place(advance(done, "ShowPrevFormField"))).toEqual([steps.STEP_NEW_QUESTIONNAIRE, 1]);
  });

  test("starts with the first question that is shown", () => {
    // The first field waits for a "Yes" that the third does not give, so asking starts at index 1.
    expect(place(ask(HOW_MANY, PICTURE, SMOKER))).toEqual([steps.STEP_NEW_UPLOAD_PHOTO, 1]);
  });

  /** Row and column at a desk, then on phones: there the same ones if they are left out, and none for a 0. */
  type Places = Record<string, number[]>;

  test.each<[what: string, places: Places, order: string]>([
    [
      "each question below its heading, also one that was added later",
      { LEFT: [1, 1], Sight: [2, 1], RIGHT: [4, 1], Sights: [5, 1], "Thank you": [6, 1], Pain: [3, 1] },
      "LEFT, Sight, Pain, RIGHT, Sights, Thank you",
    ],
    [
      "those without a place on phones where they stand at a desk",
      { LEFT: [1, 1], Sight: [2, 1], RIGHT: [4, 1, 3], Sights: [5, 1, 4], Pains: [6, 1, 0], Pain: [3, 1, 0] },
      "LEFT, Sight, Pain, RIGHT, Sights, Pains",
    ],
    [
      "those below headings that stand side by side at a desk alone",
      { LEFT: [1, 1], RIGHT: [1, 2, 3, 1], Sight: [2, 1], Sights: [2, 2, 4, 1], Pain: [3, 1, 0], Pains: [3, 2, 0] },
      "LEFT, Sight, Pain, RIGHT, Sights, Pains",
    ],
    [
      "what was added beside a heading after all that stands below that one",
      {
        EYES: [1, 1],
        Glasses: [2, 1],
        LEFT: [3, 1],
        RIGHT: [3, 2, 0],
        Sight: [4, 1],
        Sights: [4, 2, 0],
        EARS: [5, 1],
        Hearing: [6, 1],
        Noises: [6, 2, 0],
      },
      "EYES, Glasses, LEFT, Sight, RIGHT, Sights, EARS, Hearing, Noises",
    ],
    [
      "a follow-up after what it waits for",
      { "Since when?": [1, 1], Pain: [2, 1], Sight: [3, 1] },
      "Pain, Since when?, Sight",
    ],
    [
      "in the form's order below headings that stand side by side",
      { LEFT: [1, 1], Sight: [2, 1], RIGHT: [1, 2], Sights: [2, 2] },
      "LEFT, Sight, RIGHT, Sights",
    ],
    ["in the form's order without a layout for phones", { Sight: [2, 1, 0], Pain: [1, 1, 0] }, "Sight, Pain"],
  ])("asks %s", (_what, places, order) => {
    // A name in capitals makes a heading, so the tables can show headings and questions by
    // spelling alone.
    const kindOf = (name: string) =>
      name === "Thank you" ? "ThankPageText" : name === name.toUpperCase() ? "StaticText" : "Text";
    // A place of two numbers is used for phones as well. In `[3, 1, 0]` the phone row is 0 and the
    // phone column falls back to 1.
    const fields = Object.entries(places).map(([id, [row, col, rowMobile = row, colMobile = col]]) => ({
      id,
      componentType: kindOf(id),
      row,
      col,
      rowMobile,
      colMobile,
      ...(id === "Since when?" && { dependentFieldId: "Pain", dependentValue: "Yes" }),
    }));
    // Opening the link has already put the fields in order within the state, so the result is read
    // from there.
    const asked = ask(...fields)
      .get("interaction")
      ?.get("questionnaire")
      ?.get("fields");
    expect(asked?.map((field) => field.get("id")).join(", ")).toBe(order);
  });

  test("jumps only to questions of the form", () => {
    const start = ask(SMOKER, PICTURE);
    expect(place(advance(start, "GotoFormFieldUploadPage"))).toEqual([steps.STEP_NEW_UPLOAD_PHOTO, 1]);
    expect(place(advance(start, ["GotoFormFieldPage", persist(PICTURE)]))).toEqual([steps.STEP_NEW_UPLOAD_PHOTO, 1]);
    // A question is looked up by its key; one that the form lacks leaves the state as it was.
    expect(advance(start, ["GotoFormFieldPage", persist(THANKS)])).toBe(start);
    const withoutPicture = ask(SMOKER);
    expect(advance(withoutPicture, "GotoFormFieldUploadPage")).toBe(withoutPicture);
  });

  test("keeps the answers when the link is asked for anew, and when a picture is taken out", () => {
    // Completing the form copies "Yes" into the responses. What follows must keep it in both
    // places, although the server's copy still says "No" and the removed file has the same index
    // as the answer set.
    const done = advance(ask(SMOKER), ["UpdateFieldValue", "Yes"], ["AddImage", {}], "ShowNextFormField");
    const later = advance(
      done,
      ["RemoveImage", 0],
      ["FetchedInteractionFolder", { status: "Engaged", questionnaire: { fields: [SMOKER] } }],
    );
    expect(later.get("images").size).toBe(0);
    expect(later.getIn(["interaction", "status"])).toBe("Engaged");
    expect(later.getIn(["interaction", "questionnaire", "fields", 0, "value"])).toBe("Yes");
    expect(later.get("responses").toJS()).toEqual([{ fields_1: "Yes" }]);
  });
});

describe("whole questionnaires", () => {
  // Empty forms will do, as only the number of rounds is tested.
  const LINK = { type: "photo", questionnaire: { fields: [] }, secondaryQuestionnaire: { fields: [] } };

  /** How many are asked before the patient can look it all over. */
  function answerAll(secondaryQuestionnaireMode: string, files: number): State {
    const chosen = Array.from({ length: files }, (): Step => ["AddImage", {}]);
    let state = advance(openLink({ ...LINK, secondaryQuestionnaireMode }, false), ...chosen, ["ChosenImages", {}]);
    // The reducer decides when to stop: each round hands in one set, marked with its number so
    // that a test can tell which sets remain.
    for (let set = 0; state.get("step") === steps.STEP_QUESTIONNAIRE; set += 1) {
      state = advance(state, ["CompletedQuestionnaire", { fields: ImmutableMap({ set }) }]);
    }
    expect(state.get("step")).toBe(steps.STEP_CONFIRMATION);
    return state;
  }

  // "Once" asks the secondary questionnaire a single time however many further files there are,
  // while "PerFile" asks it for each: three files make 2 and 3 sets.
  test.each([
    ["Once", 1, 1],
    ["Once", 3, 2],
    ["PerFile", 3, 3],
  ])("%s for %i files: %i", (mode, files, sets) => {
    expect(answerAll(mode, files).get("responses").size).toBe(sets);
  });

  test("a file takes its answers with it", () => {
    // On the older page file and answer set share an index, so removing file 1 takes set 1 along.
    const remaining = advance(answerAll("PerFile", 3), ["RemoveImage", 1]);
    expect(remaining.get("images").size).toBe(2);
    expect(remaining.get("responses").toJS()).toEqual([{ set: 0 }, { set: 2 }]);
  });
});

test("each question for files asks for its own, and none keeps the patient from going on", () => {
  const question = (id: number, bounds: object) => ({ id, fieldKey: "FileUpload", ...bounds });
  const fields = [
    question(1, { required: true, numericValueMin: 1, numericValueMax: "1" }),
    question(2, { numericValueMin: "2", numericValueMax: 3 }),
  ];
  // The minimum adds up as far as the question itself: 1, then 1 + 2 = 3. The maximum is 1 + 3 = 4
  // for both, as all files go into one list. Bounds given as text count as numbers.
  const state = openLink({ type: "questionnaire", questionnaire: { fields } });
  expect([...askedQuestions(state).map((each) => fileBounds(state, each))]).toEqual([
    { least: 1, most: 4 },
    { least: 3, most: 4 },
  ]);
});

test("a file that is opened in the consultation joins its folder", () => {
  const start = openLink({ type: "videoconference", folder: { id: 7, files: [{ id: 1 }] } });
  // This is a user action, which the names that `advance` accepts do not include, so the reducer
  // is called directly.
  const open = patient(start, { type: "VCSelectedFile", args: { folder: { id: 7, selectedFileId: 1 } } });
  expect(open.get("showLightbox")).toBe(true);
  // The action's folder brings no files, and those held before must survive the merge.
  expect(open.get("interaction")?.get("folder")?.toJS()).toEqual({ id: 7, files: [{ id: 1 }], selectedFileId: 1 });
});
