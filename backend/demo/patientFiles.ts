/*
 * Stores sample files for patients of Abbey Lane, in folders that belong to no case. Each call of
 * the inner keep finds the patient, makes a new folder, stores one file there in the referrer's
 * name and then dates it back.
 */
import type { Upload } from "../fields";
import { INFECTION } from "../state/files/downloads";
import type { Patient } from "../state/patients/patients";
import type { State } from "../state/State";
import { DAY, hoursAgo, picture } from "./caseParts";
import { letter, photograph, recording } from "./files/attachments";
import { chestScan, heartScan, scanArchive } from "./files/scans";
import { ORGANISATIONS } from "./organisations";
import { demoPerson } from "./people";
import { NHS_NUMBERS } from "./register";

/** The referrer's own files of patients, which go with no case yet: one of every kind. */
export function addPatientFiles(state: State): void {
  const referrer = demoPerson(state, "referrer");
  keep(NHS_NUMBERS.usual, 3, photograph(), { consented: true });
  keep(NHS_NUMBERS.usual, 3, picture("Left forearm, marked.svg", "#e3b59a", "#6d3f2c"), { sensitiveFlag: true });
  keep("9434765870", 9, chestScan);
  keep("9434765870", 8, heartScan);
  keep("9434765870", 7, scanArchive);
  keep("9434765870", 6, recording());
  keep("9000000009", 4, letter());
  keep("9000000009", 5, { name: "Infected letter.pdf", type: "application/pdf", bytes: Buffer.from(INFECTION) });

  // Content may be a function, for scans that are made from the patient's own record. Each call
  // creates a folder, so two files of one patient lie apart. An unknown number adds nothing.
  function keep(nhsNumber: string, days: number, content: Upload | ((patient: Patient) => Upload), marks = {}): void {
    const patient = state.patients.withNumber(ORGANISATIONS.abbeyLane, nhsNumber);
    if (!patient) return;
    const upload = typeof content === "function" ? content(patient) : content;
    const { record } = state.folders.store(state.folders.create(patient), upload, marks, referrer);
    // Set after storing, on the record that the store returns: 3 means three days before now.
    record.dateCreated = hoursAgo(0) - days * DAY;
  }
}
