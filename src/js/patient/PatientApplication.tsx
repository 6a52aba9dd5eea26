import { ConfigProvider, type ThemeConfig } from "antd";
import type { ComponentType, ReactElement } from "react";
import { PresetChoice } from "../common/components/controls/FormField/presetChoice";
import { Dialogs } from "../common/components/dialogs/Dialogs";
import type { StoreProps } from "../common/immutable-store";
import { patientName } from "../common/utils/cases/patientName";
import * as steps from "./reducers/steps";
import { AnswersSent } from "./screens/AnswersSent";
import { ConsultationEnded } from "./screens/ConsultationEnded";
import { Identity } from "./screens/Identity";
import { LinkClosed, LinkFailure, LinkLoading, LinkRefused } from "./screens/LinkStates";
import { PatientOfLink } from "./screens/patientOfLink";
import { Question } from "./screens/Question";
import { Questionnaire } from "./screens/Questionnaire";
import { Report } from "./screens/Report";
import { Review } from "./screens/Review";
import type { ScreenProps } from "./screens/ScreenProps";
import { SendingFailed } from "./screens/SendingFailed";
import { UploadFiles } from "./screens/UploadFiles";
import { VideoConsultation } from "./screens/VideoConsultation";
import { WaitingRoom } from "./screens/WaitingRoom";
import type { PatientApplicationState } from "./store";

/** For a phone held in one hand. Nothing moves: on a slow phone, buttons went on loading after their work was done. */
const LARGE: ThemeConfig = {
  token: { fontSize: 18, controlHeight: 48, controlHeightLG: 56, borderRadius: 6, motion: false },
  // With cells as large as the rest, a week would be wider than a phone's screen.
  components: { DatePicker: { cellWidth: 36 } },
};

const SCREENS: Record<number, ComponentType<ScreenProps>> = {
  [steps.STEP_LOADING]: LinkLoading,
  [steps.STEP_ERROR]: LinkFailure,
  [steps.STEP_NEW_ERROR]: LinkRefused,
  [steps.STEP_CONFIRM_IDENTITY]: Identity,
  [steps.STEP_NEW_CONFIRM_IDENTITY]: Identity,
  [steps.STEP_WAITING_ROOM]: WaitingRoom,
  [steps.STEP_VIDEO_CONSULTATION]: VideoConsultation,
  [steps.STEP_COMPLETED]: LinkClosed,
  [steps.STEP_UPLOAD_FILE]: UploadFiles,
  [steps.STEP_QUESTIONNAIRE]: Questionnaire,
  [steps.STEP_NEW_UPLOAD_PHOTO]: Question,
  [steps.STEP_NEW_QUESTIONNAIRE]: Question,
  [steps.STEP_CONFIRMATION]: Review,
  [steps.STEP_NEW_CONFIRMATION]: Review,
  [steps.STEP_UPLOAD_COMPLETED]: AnswersSent,
  [steps.STEP_NEW_UPLOAD_COMPLETED]: AnswersSent,
  [steps.STEP_UPLOAD_ERROR]: SendingFailed,
  [steps.STEP_NEW_UPLOAD_ERROR]: SendingFailed,
  [steps.STEP_DOWNLOAD_REPORT]: Report,
  [steps.STEP_DOCTOR_DOWNLOAD_REPORT]: Report,
  [steps.STEP_SPECIALIST_DOWNLOAD_REPORT]: Report,
};

/** Where nobody has proved yet that they may know whose link it is; a later check may have failed. */
const UNPROVED = [
  steps.STEP_LOADING,
  steps.STEP_ERROR,
  steps.STEP_NEW_ERROR,
  steps.STEP_CONFIRM_IDENTITY,
  steps.STEP_NEW_CONFIRM_IDENTITY,
];

/** The page that a patient's link opens: one thing at a time, nothing around it. */
export function PatientApplication({ store, dispatch }: StoreProps<PatientApplicationState>): ReactElement {
  return (
    <ConfigProvider theme={LARGE}>
      <PresetChoice value={false}>
        <CurrentScreen store={store} dispatch={dispatch} />
      </PresetChoice>
      <Dialogs store={store} dispatch={dispatch} />
    </ConfigProvider>
  );
}

function CurrentScreen(props: ScreenProps): ReactElement {
  const patient = props.store.get("patient");
  const step = patient.get("step");
  const interaction = patient.get("interaction");
  const isConsultation = interaction?.get("type") === "videoconference";
  const Screen = (step === steps.STEP_COMPLETED && isConsultation ? ConsultationEnded : SCREENS[step]) ?? LinkFailure;
  const person = UNPROVED.includes(step) ? undefined : interaction?.get("patient");
  return (
    <PatientOfLink value={patientName(person?.get("firstName"), person?.get("surname"))}>
      <Screen {...props} />
    </PatientOfLink>
  );
}
