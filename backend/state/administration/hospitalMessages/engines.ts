/*
 * Keeps the settings of hospitals' integration engines and has somebody at the hospital confirm
 * them by mail. saveEngine stores what was given together with a state of confirmation: none,
 * awaited (confirmed is false) or given (true). confirmationLeft decides how much of an earlier
 * one survives new settings, both when they are saved and when the mailed link is followed.
 */
import dayjs from "dayjs";
import type {
  HospitalTieMessageConfig,
  TieSettings,
} from "../../../../src/js/common/records/administration/HospitalTieMessageConfig";
import { DATE_TIME_FORMAT } from "../../../../src/js/common/utils/times/dates";
import { versionOf } from "../../../recordVersion";
import { Refusal } from "../../Refusal";
import type { State } from "../../State";
import type { Hospital } from "../../services/services";

type Confirmation = Pick<TieSettings, "confirmed" | "confirmTime" | "confirmEmailSendTime">;
/**
 * The form's settings leave out the confirmation, which is worked out here and not taken from the
 * request.
 */
export type EngineSettings = Omit<TieSettings, keyof Confirmation>;

/** As the form sends them. */
export const ENGINE_FIELDS = [
  ...(["available", "paused", "ip", "port", "attachmentType", "requireLoginToSeeAttachment"] as const),
  ...(["notifyEmail", "confirmEmail"] as const),
];

export const describeEngine = ({ hospitalEngines }: State, hospital: Hospital): HospitalTieMessageConfig => ({
  hospitalId: hospital.id,
  hospitalName: hospital.name,
  odsCode: hospital.odsCode,
  config: hospitalEngines.get(hospital.id),
  version: versionOf(hospitalEngines.get(hospital.id) ?? {}, ENGINE_FIELDS),
});

/** Patients' reports go there only once somebody at the hospital has said that it is theirs. */
export function saveEngine(state: State, hospital: Hospital, given: EngineSettings, asksToConfirm: boolean): void {
  if (asksToConfirm && !(given.ip && given.port && given.confirmEmail)) {
    throw new Refusal(400, "Without an address, a port and somebody to ask nothing can be confirmed.");
  }
  // Asking again sets confirmed back to false, even for an engine that was confirmed before.
  const confirmation = asksToConfirm
    ? { confirmed: false, confirmEmailSendTime: now() }
    : confirmationLeft(state.hospitalEngines.get(hospital.id), given);
  const engine = { ...given, ...confirmation };
  state.hospitalEngines.set(hospital.id, engine);
  if (asksToConfirm) askToConfirm(state, hospital, engine);
}

const now = (): string => dayjs().format(DATE_TIME_FORMAT);

/** It is for one address and port; while it is awaited, also from the one person who was asked. */
function confirmationLeft(former: TieSettings | undefined, given: EngineSettings): Confirmation {
  const isSameEngine = former?.ip === given.ip && former.port === given.port;
  // A confirmed engine keeps its confirmation when only confirmEmail changes; an awaited one loses
  // it, and confirmed is then absent.
  if (!isSameEngine || (!former.confirmed && former.confirmEmail !== given.confirmEmail)) return {};
  const { confirmed, confirmTime, confirmEmailSendTime } = former;
  return { confirmed, confirmTime, confirmEmailSendTime };
}

function askToConfirm({ hospitalEngines, confirmations }: State, { id, name }: Hospital, asked: TieSettings): void {
  confirmations.ask({
    to: asked.confirmEmail,
    subject: `Messages to ${name}`,
    text: `Vornalix is to send the reports on cases of ${name} to ${asked.ip}, port ${asked.port}. Is this the hospital's integration engine?`,
    confirm() {
      // Read when the link is followed, so that settings saved since the mail, such as a pause,
      // are kept. If port 6000 was asked about and 6001 is stored by now, confirmationLeft gives
      // nothing and the answer is false.
      const engine = hospitalEngines.get(id);
      // Whoever was asked twice may say yes twice.
      const isStillMeant = engine?.confirmed !== undefined && confirmationLeft(asked, engine).confirmed === false;
      if (isStillMeant) hospitalEngines.set(id, { ...engine, confirmed: true, confirmTime: now() });
      // False makes Confirmations answer with 409; the link is used up either way.
      return isStillMeant;
    },
  });
}
