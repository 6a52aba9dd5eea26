/*
 * Turns a case's report, or patient details typed for a trial, into the text of an HL7 message. A
 * caller first picks a report with reportFor and then hands it to caseMessage; trialMessage needs
 * no case at all. Both fill records of numbered fields and pass them to message, which adds the
 * header and the fixed fields and joins the segments. Nothing is sent, queued or changed here.
 */
import dayjs from "dayjs";
import type { TieMessageType } from "../../../../src/js/common/records/administration/HospitalTieMessageConfig";
import type { PdsPatient } from "../../../../src/js/common/records/patients/PdsPatient";
import type { Id } from "../../../../src/js/common/records/people/UserRecord";
import { isoDateOfBirth } from "../../../../src/js/common/utils/cases/patientDates";
import type { Case } from "../../cases/Case";
import { textOfReport } from "../../cases/caseText";
import { finishedAt, type Report } from "../../cases/Exchange";
import { isRestricted } from "../../patients/patientForCase";
import type { Person } from "../../people/people";
import type { State } from "../../State";
import { randomToken } from "../../secrets";
import { header, type NumberedFields, segment } from "./hl7";

/** The latest report of a kind; where a hospital is named, by one of its services. */
export function reportFor(
  { exchange }: Case,
  type: TieMessageType,
  hospitalId?: Id,
  reports = exchange.reports,
): Report | undefined {
  // Reports and answers are compared as objects, so an addendum is recognised only while its
  // question and the list of reports hold the same one. A question without an answer gives
  // undefined, which matches no report.
  const addenda = exchange.questions.filter(({ kind }) => kind === "addendum").map(({ answer }) => answer);
  // With a first report, then an addendum, then another report, "T06" finds the second and any
  // other type the third.
  return reports.findLast(
    (report) =>
      addenda.includes(report) === (type === "T06") &&
      // A service outside the system has reported nothing here.
      report.entry.person !== undefined &&
      (hospitalId === undefined || report.choice.service.hospitalId === hospitalId),
  );
}

/** For the hospital whose service has written the report. */
export function caseMessage(
  state: State,
  consultation: Case,
  type: TieMessageType,
  report: Report,
  isTrial = consultation.training,
): string {
  const { id, patient, requester, exchange } = consultation;
  const { details } = patient;
  // Only verified details let the number go out as an NHS number; otherwise it is marked as this
  // system's own.
  const isKnownNationally = details.type === "Verified";
  // For a restricted patient, address and phone number go out empty, while name, date of birth and
  // number are still sent.
  const isWithheld = isRestricted(state, patient);
  const { reports } = exchange;
  // Counts from one by the place among all reports of the case, whoever wrote them: the second
  // report of case 12 is "12-2". The numbers hold only as long as reports are neither reordered
  // nor taken out.
  const number = (one: Report | undefined) => (one ? `${id}-${reports.indexOf(one) + 1}` : "");
  // An addendum may be sent again when others have reported since.
  const earlier = reports.slice(0, reports.indexOf(report));
  // The time comes from the report, so sending it again later gives the document the same time.
  // Header and event carry the time at which the text is built.
  const at = timestamp(finishedAt(report));
  const author = clinician(report.entry.person);
  // Document field 13 ties an addendum to the hospital's latest ordinary report before it. If case
  // 7 has a report, its addendum and then a newer report, all from one hospital, the addendum
  // names "7-1" even when built after the third. It stays empty if there is no earlier one.
  return message({
    type,
    isTrial,
    odsCode: state.services.hospitalOf(report.choice.service)?.odsCode,
    patient: {
      ...describe(details),
      3: isKnownNationally ? [patient.nhsNumber, "", "", "NHS", "NH"] : [patient.nhsNumber, "", "", "VORNALIX", "PI"],
      11: isWithheld ? "" : homeOf(details),
      13: isWithheld ? "" : (details.phoneNumber ?? ""),
    },
    visit: { 7: author, 8: clinician(requester), 19: String(id) },
    document: {
      4: at,
      5: author,
      12: number(report),
      13: type === "T06" ? number(reportFor(consultation, "T02", report.choice.service.hospitalId, earlier)) : "",
    },
    texts: [textOfReport(report), ...report.files.map(({ upload }) => `Attachment: ${upload.name}`)],
  });
}

/** As administrators type it. */
export type TypedPatient = Record<
  "nhsNumber" | "firstName" | "surname" | "dob" | "gender" | "postalCode" | "odsCode",
  string
>;

/** To try a connection with. */
export const trialMessage = (type: TieMessageType, typed: TypedPatient): string =>
  message({
    type,
    isTrial: true,
    odsCode: typed.odsCode,
    patient: {
      ...describe({ ...typed, dateOfBirth: typed.dob }),
      3: [typed.nhsNumber, "", "", "NHS", "NH"],
      11: ["", "", "", "", typed.postalCode],
    },
    visit: {},
    document: { 4: timestamp(Date.now()), 12: "TEST-1", 13: type === "T06" ? "TEST-1" : "" },
    texts: [type === "T06" ? "This is an addendum to a test message." : "This is a test message."],
  });

/**
 * The three records are keyed by field number and laid over the fixed fields of their segments.
 */
type Parts = {
  type: TieMessageType;
  /** Nobody is to act on it. */
  isTrial: boolean;
  odsCode?: string;
  texts: string[];
} & Record<"patient" | "visit" | "document", NumberedFields>;

/** One segment a line, for those who read it here; an engine would get each ended by a carriage return. */
function message({ type, isTrial, odsCode = "", patient, visit, document, texts }: Parts): string {
  // Read once, so that header and event cannot differ by a second.
  const now = timestamp(Date.now());
  // What is spread later wins: a caller's fields could replace 1 to 3 of a segment, but not 17 and
  // 19 of the document. Each text gets its own OBX segment, numbered from 1.
  return [
    header({
      3: "VORNALIX",
      5: "TIE",
      6: odsCode,
      7: now,
      9: ["MDM", type, "MDM_T02"],
      10: randomToken().slice(0, 20),
      11: isTrial ? "T" : "P",
      12: "2.4",
      17: "GBR",
      18: "UNICODE UTF-8",
    }),
    segment("EVN", { 1: type, 2: now }),
    segment("PID", { 1: "1", ...patient }),
    segment("PV1", { 1: "1", 2: "N", ...visit }),
    segment("TXA", { 1: "1", 2: "CN", 3: "FT", ...document, 17: "AU", 19: "AV" }),
    ...texts.map((text, place) => segment("OBX", { 1: String(place + 1), 2: "FT", 3: "REPORT", 5: text, 11: "F" })),
  ].join("\n");
}

/**
 * In the time zone of the running process, with its offset at the end, as in 20300102030405+0000.
 */
const timestamp = (at: number): string => dayjs(at).format("YYYYMMDDHHmmssZZ");

/**
 * Keys must be lower case, because describe lowers what it looks up.
 */
const SEXES: Record<string, string> = { female: "F", male: "M", nonbinary: "O", other: "O" };

/**
 * An absent or unlisted gender becomes "U", and absent names become empty texts. A date of
 * 1970-01-01 is written 19700101.
 */
const describe = ({ surname, firstName, dateOfBirth, gender }: PdsPatient): NumberedFields => ({
  5: [surname ?? "", firstName ?? ""],
  7: isoDateOfBirth(dateOfBirth).replaceAll("-", ""),
  8: SEXES[gender?.toLowerCase() ?? ""] ?? "U",
});

/** The postcode has a place of its own. */
function homeOf({ address, postalCode }: PdsPatient): string[] {
  // "1 High Street AB1 2CD" with the postcode "AB1 2CD" leaves "1 High Street" first and the
  // postcode fifth. Without a postcode, the address stays whole.
  const code = postalCode ?? "";
  return [(address ?? "").replace(code, "").trim(), "", "", "", code];
}

/**
 * The defaults stand in for undefined and the ?? below for null, so that an unknown person still
 * gives three empty texts.
 */
const clinician = (person: Person | undefined): string[] => {
  const { professionalId = "", surname = "", firstName = "" } = person?.profile ?? {};
  return [professionalId ?? "", surname ?? "", firstName ?? ""];
};
