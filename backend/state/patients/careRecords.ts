import type { CareRecordAnswer } from "../../../src/js/common/records/patients/CareRecordAnswer";
import { html, type Markup } from "../../../src/js/common/utils/texts/markup";
import { isAtService, isSpecialistOf, seesPatients } from "../cases/caseAccess";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Patient } from "./patients";

/** A table of what the practice noted; days as "YYYY-MM-DD". */
export type CareRecordSection = { columns: string[]; entries: { day: string; cells: string[] }[] };

/** A patient's record at their practice, by the national codes of its sections; or why nobody gets to see it. */
export type CareRecord = Record<string, CareRecordSection> | "service-unauthorised" | "unreachable";

/** Without a code only whether there is a record to be seen; an open end of the range leaves nothing out. */
type Asked = { code: string; display: string; start: string; end: string };

export function readCareRecord(state: State, patient: Patient, { code, display, start, end }: Asked): CareRecordAnswer {
  const record = state.careRecords.get(patient.nhsNumber);
  if (!record) return refused("gpc-unavailable", "The patient or the practice has opted out.");
  if (record === "unreachable") throw new Refusal(500, "The practice's system does not answer.");
  if (record === "service-unauthorised") return refused(record, "The service is not set up to see GP records.");
  if (!code) return { success: true, html: "" };

  const { columns = [], entries = [] } = record[code] ?? {};
  const shown = entries.filter(({ day }) => (!start || day >= start) && (!end || day <= end));
  const table = html`<table><thead><tr><th>Date</th>${columns.map(heading)}</tr></thead><tbody>${shown.map(row)}</tbody></table>`;
  const content = shown.length > 0 ? table : html`<p>No data found for this patient.</p>`;
  return { success: true, html: html`<h3>${display}</h3>${content}`.html };
}

/** The practice's own people, a service that was asked about the patient, and the specialist who is booked for them. */
export function patientOfRecord(state: State, person: Person, id: string): Patient {
  const patient = state.patients.withId(Number(id));
  if (!patient) throw new Refusal(404, "There is no such patient record.");
  const isAsked = state.cases
    .list()
    .filter((each) => each.patient.id === patient.id)
    .some((each) => isAtService(state, person, each) || isSpecialistOf(state, person, each));
  if (isAsked || seesPatients(state, person, patient.practice)) return patient;
  throw new Refusal(403, "This is another practice's patient.");
}

function refused(code: string, error: string): CareRecordAnswer {
  return { success: false, code, error };
}

const heading = (text: string): Markup => html`<th>${text}</th>`;
const cell = (text: string): Markup => html`<td>${text}</td>`;
const row = ({ day, cells }: CareRecordSection["entries"][number]): Markup =>
  html`<tr>${[day, ...cells].map(cell)}</tr>`;
