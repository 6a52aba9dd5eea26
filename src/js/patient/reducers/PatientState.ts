import { type Map as ImmutableMap, List, type MapOf } from "immutable";
import type { FieldAnswer } from "../../common/records/forms/ReferralForm";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import type { ImagesState } from "../../common/reducers/images";
import type { UIState } from "../../common/reducers/ui";
import type { Waits } from "../../common/reducers/waits";
import type { RequestFailure } from "../../common/utils/server/http";
import { mapOf, type Persistent } from "../../common/utils/store/persistent";
import { STEP_LOADING } from "./steps";

declare global {
  /** Set before the store is made: the page asks one question at a time. */
  var vornalixFromNewPage: boolean | undefined;
}

/** The thumbnail is a data URL; only pictures have one. */
export type ChosenFile = { file: File; thumbnail: string | null };

/** One filled-in questionnaire: answers by "fields_" and the field's id. */
export type AnswerSet = ImmutableMap<string, FieldAnswer | undefined>;

/** `isFormerThere`: what the patient had sent before changing it has arrived, and nothing else is taken any more. */
export type SendingFailure = RequestFailure & { isFormerThere?: boolean };

export type PatientState = {
  interaction: Persistent<PatientInteraction> | null;
  step: number;
  images: List<MapOf<ChosenFile>>;
  dateOfBirth: string | null;
  /** The first belongs to the questionnaire, the others to the secondary one. */
  responses: List<AnswerSet>;
  consented: boolean | null;
  /** Which of the responses is being filled in. */
  questionnaireIndex: number;
  currentFormFieldIndex: number;
  newQuestionnaire: boolean;
  busy?: boolean;
  waits?: Waits;
  /** A date of birth was refused. */
  error?: boolean;
  /** Why nothing was sent. */
  sendingFailure?: SendingFailure;
  /** A file of the video consultation is open. */
  showLightbox?: boolean;
  /** The questionnaire's own closing text, as HTML. */
  uploadSuccessMessage?: string | null;
};

export type PatientPageState = {
  patient: MapOf<PatientState>;
  ui: MapOf<UIState>;
  images: MapOf<ImagesState>;
};

export function initialPatientState(): MapOf<PatientState> {
  return mapOf<PatientState>({
    interaction: null,
    step: STEP_LOADING,
    images: List(),
    dateOfBirth: null,
    responses: List(),
    consented: null,
    questionnaireIndex: 0,
    currentFormFieldIndex: 0,
    newQuestionnaire: Boolean(globalThis.vornalixFromNewPage),
  });
}
