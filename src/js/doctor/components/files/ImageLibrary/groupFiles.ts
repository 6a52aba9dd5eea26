/*
 * Sorts a page of files into groups with headings, by day, patient, uploader or file type. Each
 * way of grouping is a rule of two functions: one makes the key that decides which files belong
 * together, the other makes the heading from that key or from the group's first file. groupFiles
 * picks the rule and applies it, and leaves the files within a group in their given order.
 */
import dayjs from "dayjs";
import type { List } from "immutable";
import type { PatientFileRecord } from "../../../../common/records/files/PatientFolderRecord";
import type { ImageSearchFields } from "../../../../common/reducers/images";
import { formatNHSNumber } from "../../../../common/utils/cases/formatNHSNumber";
import { dateOfBirthLabel } from "../../../../common/utils/cases/patientDates";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { ukTime } from "../../../../common/utils/times/ukTime";

export type LibraryFile = Persistent<PatientFileRecord>;
export type Grouping = ImageSearchFields["groupBy"];

/** Files under one heading, whose parts stand side by side. */
export type FileGroup = { key: string; headingLabel: string[]; files: LibraryFile[] };

/**
 * Two files share a group exactly when their keys are equal, so a key has to tell apart whatever
 * should not be merged, even if the headings look the same.
 */
type Rule = { keyOf: (file: LibraryFile) => string; headingLabel: (file: LibraryFile, key: string) => string[] };

/**
 * The functions named here are declared further down, which works because function declarations
 * are hoisted. As const arrow functions they would fail when the module loads.
 */
const RULES: Record<Grouping, Rule> = {
  date: { keyOf: dayOf, headingLabel: (_file, day) => [dayLabel(day)] },
  patient: { keyOf: patientKey, headingLabel: patientLabel },
  uploader: { keyOf: (file) => file.getIn(["uploader", "fullname"]) ?? "", headingLabel: (_file, name) => [name] },
  fileType: { keyOf: fileType, headingLabel: (_file, type) => [type] },
};

/** The groups follow the order of their first files. */
export function groupFiles(files: List<LibraryFile>, groupBy: Grouping): FileGroup[] {
  const { keyOf, headingLabel } = RULES[groupBy];
  // A group exists because some file had its key, so there is always a first member to make the
  // heading from.
  return [...files.groupBy(keyOf)].map(([key, members]) => ({
    key,
    headingLabel: headingLabel(members.first() as LibraryFile, key),
    files: members.toArray(),
  }));
}

const DAY = "DD-MM-YYYY";

function dayOf(file: LibraryFile): string {
  // Cuts the time off: "09-01-2024 08:00" becomes "09-01-2024", the ten characters of DAY. Files
  // without a date share the key "".
  return (file.get("date") ?? "").slice(0, DAY.length);
}

function dayLabel(text: string): string {
  const day = dayjs(text, DAY, true);
  // Text that is no valid day, such as the empty key, serves as its own heading.
  if (!day.isValid()) return text;
  if (day.isSame(ukTime(), "day")) return "Today";
  if (day.isSame(ukTime().subtract(1, "day"), "day")) return "Yesterday";
  return day.format("DD MMM YYYY");
}

/** Those whose NHS number is not known are still different people. */
function patientKey(file: LibraryFile): string {
  const record = file.get("patientRecord");
  // An empty number falls back to the record's id as well, giving "record 2" for id 2. Files
  // without any patient record all end up in one group.
  return record?.get("nhsNumber") || `record ${record?.get("id")}`;
}

function patientLabel(file: LibraryFile): string[] {
  const record = file.get("patientRecord");
  // A number that is not verified still groups the files but is left out of the heading. The
  // filter below drops such empty parts.
  const isVerified = record?.get("type") === "Verified";
  return [
    record?.get("fullName") ?? "",
    isVerified ? formatNHSNumber(record.get("nhsNumber")) : "",
    dateOfBirthLabel(record?.get("dateOfBirth")),
  ].filter(Boolean);
}

function fileType(file: LibraryFile): string {
  const contentType = file.get("contentType") ?? "";
  const metadata = file.get("metadata");
  if (contentType.startsWith("image/")) return "Images";
  // The metadata splits videos and PDFs further: with a videoConsultationId a video is a virtual
  // consultation. Whatever fits no test, a missing content type included, falls through to
  // "Documents".
  if (contentType.startsWith("video/"))
    return metadata?.get("videoConsultationId") ? "Virtual consultations" : "Videos";
  if (contentType === "application/pdf") return metadata?.get("Vornalix/QuestionnaireId") ? "Questionnaire" : "PDF";
  return "Documents";
}
