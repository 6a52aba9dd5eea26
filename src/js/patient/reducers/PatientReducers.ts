/*
 * Computes the next state of a patient's link page from each action, chiefly by choosing the
 * `step` that is to be shown. A fetched link leads to the identity check, a verified one to its
 * task, and from there files and answers are gathered until the confirmation and the result of
 * sending. Two pages share this state: the newer one asks question by question and leaves its
 * moves to the functions of `questions`, the older one hands in whole answer sets. For these,
 * `questionnaireIndex` says which entry of `responses` is being filled.
 */
import { Map as ImmutableMap, type MapOf } from "immutable";
import type { UserActions } from "../../common/actions/UserActions";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import { type Waits, withoutWait, withWait } from "../../common/reducers/waits";
import type { AnswerChange } from "../../common/utils/cases/referralForm";
import { createReducer, type Reducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../common/utils/store/persistent";
import type { PatientActions } from "../actions/PatientActions";
import { type AnswerSet, initialPatientState, type PatientState } from "./PatientState";
import {
  answerQuestion,
  closingText,
  showNextQuestion,
  showPreviousQuestion,
  showSameQuestion,
  showUpload,
  startQuestions,
} from "./questions";
import * as steps from "./steps";

/** The slices of the page that a patient's link opens. */
export { images } from "../../common/reducers/images";
export { ui } from "../../common/reducers/ui";
export * from "./steps";

type State = MapOf<PatientState>;

/**
 * `newQuestionnaire` is fixed when the initial state is made and no reaction changes it, so a link
 * stays on one page throughout.
 */
const onEitherPage = (state: State, newer: number, older: number): State =>
  state.set("step", state.get("newQuestionnaire") ? newer : older);

/**
 * Serves both the first request and a refused one. The specialist's report has the newer step on
 * either page.
 */
function askIdentity(state: State): State {
  const isReport = state.get("interaction")?.get("type") === "specialist_download_report";
  return onEitherPage(
    state,
    steps.STEP_NEW_CONFIRM_IDENTITY,
    isReport ? steps.STEP_NEW_CONFIRM_IDENTITY : steps.STEP_CONFIRM_IDENTITY,
  );
}

/**
 * The newer page also needs its first question chosen, which `startQuestions` does; the older one
 * shows the form that `questionnaireIndex` points to.
 */
function askQuestions(state: State): State {
  return state.get("newQuestionnaire") ? startQuestions(state) : state.set("step", steps.STEP_QUESTIONNAIRE);
}

/** What the link was made for, once its patient has proved who they are. */
function beginTask(state: State, interaction: Persistent<PatientInteraction>): State {
  const type = interaction.get("type");
  const status = interaction.get("status");
  // This comes before the types, so a finished link of whatever kind is closed, except that a
  // report can still be downloaded.
  if (status === "Completed") {
    return state.set("step", type === "download_report" ? steps.STEP_DOWNLOAD_REPORT : steps.STEP_COMPLETED);
  }
  switch (type) {
    case "videoconference":
      if (status === "Cancelled") return state.set("step", steps.STEP_COMPLETED);
      // Any status other than "Interacted" that gets this far, even a missing one, opens the
      // consultation.
      return state.set("step", status === "Interacted" ? steps.STEP_WAITING_ROOM : steps.STEP_VIDEO_CONSULTATION);
    case "questionnaire":
      return askQuestions(state);
    case "doctor_download_report":
      return state.set("step", steps.STEP_DOCTOR_DOWNLOAD_REPORT);
    case "specialist_download_report":
      return state.set("step", steps.STEP_SPECIALIST_DOWNLOAD_REPORT);
    // Takes "photo" and every type not named above.
    default:
      return state.set("step", steps.STEP_UPLOAD_FILE);
  }
}

/** The patient's answers stand in the questionnaire: what the server has of it must not replace them. */
function refresh(state: State, answer: PatientInteraction): State {
  // Everything but the questionnaire is taken from the server, such as a new status. If none is
  // held yet, the server's is used.
  const questionnaire = state.get("interaction")?.get("questionnaire");
  const interaction = persist(answer);
  return state.set("interaction", questionnaire ? interaction.set("questionnaire", questionnaire) : interaction);
}

/** On the newer page the answers belong to the questionnaire alone, on the older one also to the files. */
function removeFile(state: State, index: number): State {
  // Later files move down by one, and on the older page the answer sets must move with them, as
  // set 2 belongs to file 2.
  const remaining = state.update("images", (files) => files.delete(index));
  return state.get("newQuestionnaire") ? remaining : remaining.update("responses", (sets) => sets.delete(index));
}

/**
 * Writes a single answer into the current set, which is begun if there is none: id 7 is kept under
 * `fields_7`. Unlike `answerQuestion`, it leaves the questionnaire itself alone, and `formOf` puts
 * the answers back into the form.
 */
function keepAnswer(state: State, { id, value }: AnswerChange): State {
  const index = state.get("questionnaireIndex");
  const answers: AnswerSet = state.get("responses").get(index) ?? ImmutableMap();
  return state.update("responses", (sets) => sets.set(index, answers.set(`fields_${id}`, value)));
}

/** The older page: the questionnaire, then the secondary one for the further files. */
function storeAnswers(state: State, answers: AnswerSet): State {
  const index = state.get("questionnaireIndex");
  const interaction = state.get("interaction");
  const stored = state.update("responses", (sets) => sets.set(index, ImmutableMap(answers)));
  const isAskedOnce = interaction?.get("secondaryQuestionnaireMode") === "Once";
  // Three files give indexes 0 to 2. With "Once" the sets 0 and 1 are asked and index 1 ends it;
  // otherwise the questions go on until index 2, the last file.
  const isMoreToAsk =
    Boolean(interaction?.get("secondaryQuestionnaire")) &&
    index < state.get("images").size - 1 &&
    !(isAskedOnce && index === 1);
  // While there is more to ask, only the index moves and the step stays, so the next form appears
  // in the same place.
  return isMoreToAsk ? stored.set("questionnaireIndex", index + 1) : stored.set("step", steps.STEP_CONFIRMATION);
}

/**
 * `busy` is derived from the waits each time, so it stays true until the last of several has
 * ended.
 */
const showWaits = (state: State, waits: NonNullable<Waits>): State => patch(state, { waits, busy: !waits.isEmpty() });

const reduce = createReducer(initialPatientState())
  .reactToEvery<typeof PatientActions>({
    Busy: (state, wait) => showWaits(state, withWait(state.get("waits"), wait)),
    NotBusy: (state, wait) => showWaits(state, withoutWait(state.get("waits"), wait)),
  })
  .reactTo<typeof PatientActions>({
    FetchedInteraction: (state, answer) => {
      // An earlier interaction is dropped if no answer came. A refusal is kept in the state, and
      // both errors use the same step on either page.
      const fetched = state.set("interaction", answer ? persist(answer) : null);
      if (!answer) return fetched.set("step", steps.STEP_ERROR);
      return answer.success ? askIdentity(fetched) : fetched.set("step", steps.STEP_NEW_ERROR);
    },
    FetchedInteractionFolder: refresh,
    VerifyInteraction: (state, { dateOfBirth }) => state.set("dateOfBirth", dateOfBirth),
    VerifiedInteraction: (state, answer) => {
      // The verified answer replaces the fetched one entirely before the task is chosen from it.
      const interaction = persist(answer);
      return beginTask(state.set("interaction", interaction), interaction);
    },
    FailedToVerifyInteraction: (state) => askIdentity(state).set("error", true),

    BackToUpload: (state) => state.set("step", steps.STEP_UPLOAD_FILE),
    // New files go to the end, so the indexes that tie earlier files to their answer sets stay
    // valid.
    AddImage: (state, chosen) => state.update("images", (files) => files.push(mapOf(chosen))),
    RemoveImage: removeFile,
    SetConsented: (state, { consented }) => state.set("consented", consented),
    ChosenImages: (state, { consented }) => {
      // Asking starts over at the first set, but answers already stored remain. A link without a
      // questionnaire goes straight to the confirmation.
      const chosen = patch(state, { consented, questionnaireIndex: 0 });
      return state.get("interaction")?.get("questionnaire")
        ? askQuestions(chosen)
        : onEitherPage(chosen, steps.STEP_NEW_CONFIRMATION, steps.STEP_CONFIRMATION);
    },

    UpdateFieldValue: answerQuestion,
    UpdateAnswer: keepAnswer,
    GotoFormFieldUploadPage: showUpload,
    GotoFormFieldPage: showSameQuestion,
    ShowPrevFormField: showPreviousQuestion,
    ShowNextFormField: showNextQuestion,
    CompletedQuestionnaire: (state, { fields }) => storeAnswers(state, fields),
    // The next `CompletedQuestionnaire` then overwrites the set at this index.
    EditQuestionnaire: (state, index) => patch(state, { step: steps.STEP_QUESTIONNAIRE, questionnaireIndex: index }),

    // The closing text depends on the question reached or on the stored answers, not on the step,
    // so it can be read from the state as it was.
    UploadedImages: (state) =>
      onEitherPage(state, steps.STEP_NEW_UPLOAD_COMPLETED, steps.STEP_UPLOAD_COMPLETED).set(
        "uploadSuccessMessage",
        closingText(state),
      ),
    // Files and answers stay in the state, only the step and the reason change.
    UploadImagesError: (state, failure) =>
      onEitherPage(state, steps.STEP_NEW_UPLOAD_ERROR, steps.STEP_UPLOAD_ERROR).set("sendingFailure", failure),

    EvaluatedDoctor: (state, { evaluateStar }) =>
      state.update("interaction", (interaction) => interaction && patch(interaction, { evaluateStar })),
  })
  .reactTo<typeof UserActions>({
    // An action without a folder just opens the lightbox. Otherwise its fields are laid over the
    // folder held, so that files it does not mention remain; with no folder held it becomes the
    // folder, and with no interaction there is nothing to join and null stays.
    VCSelectedFile: (state, { folder }) => {
      const shown = state.set("showLightbox", true);
      if (!folder) return shown;
      return shown.update(
        "interaction",
        (interaction) =>
          interaction?.update("folder", (held) => (held ? patch(held, persist(folder).toObject()) : persist(folder))) ??
          null,
      );
    },
    // The folder keeps its `selectedFileId`, as only the flag says whether a file is open.
    VCDeselectedFile: (state) => state.set("showLightbox", false),
  })
  .build();

/** The page says which of the two it is only shortly before its store is made. */
export const patient: Reducer<State> = (state = initialPatientState(), action) => reduce(state, action);
