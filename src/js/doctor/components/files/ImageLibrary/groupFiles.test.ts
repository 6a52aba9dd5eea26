/*
 * Checks groupFiles for dates, patients and file types: which files share a heading, how the
 * heading reads and in which order the groups come. Each case lists files and the expected
 * headings with the positions of their files.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import type { PatientFileRecord } from "../../../../common/records/files/PatientFolderRecord";
import { persist } from "../../../../common/utils/store/persistent";
import { type Grouping, groupFiles } from "./groupFiles";

type File = Partial<PatientFileRecord>;

/**
 * Reckoned from the current time, so that "Today" and "Yesterday" hold on whatever day the test
 * runs.
 */
const daysAgo = (days: number): string => dayjs().subtract(days, "day").format("DD-MM-YYYY HH:mm");

const ANNE = { id: 1, nhsNumber: "943-476-5919", type: "Verified", fullName: "Anne Bell", dateOfBirth: "05/03/1975" };
/**
 * Without an NHS number these patients are told apart by id, and their headings show just name and
 * date of birth.
 */
const unknown = (id: number, fullName: string) => ({ id, fullName, dateOfBirth: "01/02/1980" });

test.each<[Grouping, File[], Record<string, number[]>]>([
  [
    "date",
    [{ date: daysAgo(0) }, { date: daysAgo(1) }, { date: "09-01-2024 08:00" }, { date: daysAgo(0) }],
    { Today: [0, 3], Yesterday: [1], "09 Jan 2024": [2] },
  ],
  [
    "patient",
    [
      { patientRecord: unknown(2, "Bo One") },
      { patientRecord: ANNE },
      { patientRecord: unknown(3, "Cy Two") },
      { patientRecord: ANNE },
    ],
    { "Bo One|01 Feb 1980": [0], "Anne Bell|943-476-5919|05 Mar 1975": [1, 3], "Cy Two|01 Feb 1980": [2] },
  ],
  [
    "fileType",
    [
      { contentType: "video/mp4", metadata: { videoConsultationId: 4 } },
      { contentType: "video/mp4" },
      { contentType: "application/pdf", metadata: { "Vornalix/QuestionnaireId": "5" } },
      { contentType: "application/pdf" },
      { contentType: "image/png" },
      { contentType: "application/dicom" },
    ],
    { "Virtual consultations": [0], Videos: [1], Questionnaire: [2], PDF: [3], Images: [4], Documents: [5] },
  ],
])("files by %s", (groupBy, files, expected) => {
  // The id is set last and equals the position in the list, which is what the expected numbers
  // refer to.
  const records = persist(files.map((file, id) => ({ name: "", ...file, id })));
  const groups = groupFiles(records, groupBy).map(({ headingLabel, files: members }) => [
    headingLabel.join("|"),
    members.map((file) => file.get("id")),
  ]);
  // Comparing lists of entries checks the order of the groups as well, which comparing two objects
  // would not.
  expect(groups).toEqual(Object.entries(expected));
});
