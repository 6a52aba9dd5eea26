/*
 * Shows a message before it is sent, or tries it out at an address. The default case and typed
 * patients get made-up texts, while a real case gets its actual message, marked as a trial when it
 * is tried. Every trial passes tryAddress, which decides whether anybody is there, and then
 * transmit. The queue and the journal are not touched.
 */
import type {
  TieMessageType,
  TieSendAnswer,
  TieSettings,
} from "../../../../src/js/common/records/administration/HospitalTieMessageConfig";
import type { Case } from "../../cases/Case";
import { isDefaultCase } from "../../cases/defaultCase";
import type { Report } from "../../cases/Exchange";
import type { State } from "../../State";
import { caseMessage, reportFor, type TypedPatient, trialMessage } from "./messages";
import { notSent, transmit } from "./sending";

/** The one integration engine that answers before a hospital has confirmed it. */
export const TRIAL_HOST = "engine.vornalix.test";

type Address = Pick<TieSettings, "ip" | "port">;

/** The default case is about nobody: numbers that begin like this one are never given to patients. */
const NOBODY: TypedPatient = {
  nhsNumber: "9990000018",
  firstName: "Test",
  surname: "Patient",
  dob: "01/01/1970",
  gender: "",
  postalCode: "",
  odsCode: "",
};

/** Nothing for a case that has no such message. */
function shown(
  { cases }: State,
  caseId: string,
  type: TieMessageType,
): { consultation: Case; report: Report } | undefined {
  // No hospital is given, so this is the latest report of that type from any of them.
  const consultation = cases.withId(Number(caseId));
  const report = consultation && reportFor(consultation, type);
  return report && { consultation, report };
}

/**
 * Unlike a trial, the preview of a real case leaves the trial mark to the case's own training
 * flag.
 */
export function preview(state: State, caseId: string, type: TieMessageType): string | undefined {
  if (isDefaultCase(caseId)) return trialMessage(type, NOBODY);
  const found = shown(state, caseId, type);
  return found && caseMessage(state, found.consultation, type, found.report);
}

/** Somebody's case goes nowhere but where its hospital has confirmed that it receives them. */
export function tryWithCase(state: State, caseId: string, type: TieMessageType, address: Address): TieSendAnswer {
  // Comes first, as the default case is answered from NOBODY without being looked up.
  if (isDefaultCase(caseId)) return tryWithPatient(state, NOBODY, type, address);
  const found = shown(state, caseId, type);
  if (!found) return notSent(`There is no message ${type} of case ${caseId}.`);
  const { consultation, report } = found;
  const engine = state.hospitalEngines.get(report.choice.service.hospitalId);
  // This check cannot be left to tryAddress, which also accepts TRIAL_HOST and addresses that
  // other hospitals have confirmed. Here it must be the engine of the very hospital that wrote the
  // report.
  if (!isConfirmedAt(address, engine)) {
    return notSent(`The hospital of case ${caseId} has not confirmed this address.`);
  }
  return tryAddress(state, address, type, caseMessage(state, consultation, type, report, true));
}

export const tryWithPatient = (
  state: State,
  typed: TypedPatient,
  type: TieMessageType,
  address: Address,
): TieSendAnswer => tryAddress(state, address, type, trialMessage(type, typed));

/**
 * Text without a real case may go to the trial host at any port, or to whatever address and port
 * some hospital has confirmed.
 */
function tryAddress(state: State, address: Address, type: TieMessageType, text: string): TieSendAnswer {
  if (!address.ip || !address.port) return notSent("The hospital's address or port is missing.");
  const engines = [...state.hospitalEngines.values()];
  const isKnown = address.ip === TRIAL_HOST || engines.some((engine) => isConfirmedAt(address, engine));
  if (!isKnown) return notSent(`Nobody answers at ${address.ip}:${address.port}.`);
  return transmit(state, address, `Test message ${type}`, text);
}

/**
 * Both parts must match: a confirmed host with another port is not confirmed. A hospital without
 * an engine gives false.
 */
const isConfirmedAt = ({ ip, port }: Address, engine: TieSettings | undefined): boolean =>
  engine?.confirmed === true && engine.ip === ip && engine.port === port;
