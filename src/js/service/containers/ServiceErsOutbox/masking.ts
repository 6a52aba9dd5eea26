/*
 * Replaces what identifies the patient of an outbox case before it is shown to somebody who must
 * not know it. rowsOf sends the rows of a page through maskedCase when asked to, and else returns
 * them unchanged; the stored page itself is not altered, since persistent data is copied on
 * change.
 */
import type { List } from "immutable";
import type { CasePatient } from "../../../common/records/cases/CaseRecord";
import type { ErsOutboxEntry } from "../../../common/records/cases/ErsLists";
import type { PatientRecord } from "../../../common/records/patients/PatientRecord";
import { staffEmailDomains } from "../../../common/utils/server/settings";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import { starred } from "../../../common/utils/texts/starred";
import type { ShownPage } from "../../actions/ServiceActions/ersLists";

export type Entry = Persistent<ErsOutboxEntry>;

/** Support staff look after the cases without knowing whose they are. */
export const isSupportStaff = (username: string | null | undefined): boolean =>
  staffEmailDomains.some((domain) => username?.endsWith(domain));

const SHOWN = ["fullName", "firstName", "surname", "address", "nhsNumber"] as const;

/** The case as somebody may read it who must not learn the patient's name. */
export function maskedCase(entry: Entry): Entry {
  const patient = entry.get("patient");
  const record = patient?.get("patientRecord");
  const fields = SHOWN.map((name) => [name, starred(record?.get(name) ?? "")]);
  // The patient is built anew instead of being stripped, so a field of the record that isn't named
  // in SHOWN, such as the email, stays out unless somebody adds it there.
  const masked: CasePatient = {
    type: patient?.get("type"),
    patientRecord: { ...Object.fromEntries(fields), dateOfBirth: "**/**/****" } as PatientRecord,
  };
  // The number is also held by both folders, so it has to be deleted there too.
  return patch(entry, {
    masked: true,
    patient: persist(masked),
    patientName: undefined,
    nhsNumber: undefined,
    patientPhoneNumber: undefined,
    folder: entry.get("folder")?.delete("nhsNumber"),
    draftSpecialistFolder: entry.get("draftSpecialistFolder")?.delete("nhsNumber"),
  });
}

export const rowsOf = (page: Persistent<ShownPage>, isMaskedPatient: boolean): List<Entry> =>
  isMaskedPatient ? page.get("items").map(maskedCase) : page.get("items");
