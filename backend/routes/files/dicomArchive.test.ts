/*
 * Checks how a zip of scans is recognised, listed and served. Most of the tests hand an archive
 * built in memory straight to archiveMetadata and look at the names that it lists. The first one
 * goes through the demo server instead: it uploads a study and fetches the listed scans by name.
 * Whole scans come from dicomFile, and cutting their bytes short gives the damaged ones and those
 * without a picture.
 */
import dayjs from "dayjs";
import { zipSync } from "fflate";
import { expect, test } from "vitest";
import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import type { PatientFileRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import { formEncode } from "../../../src/js/common/utils/server/formEncode";
import { dicomFile } from "../../demo/files/dicomFile";
import { archiveMetadata } from "../../state/files/dicomArchive";
import { startDemo } from "../../testing";

/**
 * Each entry holds "of " and its own name, so the text of a fetched entry proves that the right
 * one was served.
 */
const zip = (...names: string[]) => zipSync(Object.fromEntries(names.map((name) => [name, Buffer.from(`of ${name}`)])));

/** A scan of one dot. */
function scan(day: string, instance: number): Buffer {
  const details = { firstName: "Thomas", surname: "Okafor", dateOfBirth: "1978-11-03", gender: "male" } as const;
  const patient = { nhsNumber: "9434765870", details };
  return dicomFile({ patient, taken: dayjs(day), size: 1, frames: [Uint8Array.of(0)], instance });
}

/** The names of an archive's scans, in order. */
function scansIn(files: Record<string, Uint8Array>): string[] {
  // What is left without dicomzip and entries are the names, in the order in which their keys were
  // inserted. Metadata of null gives an empty list, so a refused archive shows as one without
  // scans.
  const { dicomzip, entries, ...names } =
    archiveMetadata({ name: "x", type: "application/zip", bytes: Buffer.from(zipSync(files)) }) ?? {};
  return Object.values(names) as string[];
}

test("each scan of an archive is fetched by its name", async () => {
  const { openBrowser } = await startDemo();
  const browser = openBrowser();
  await browser.signIn("referrer");
  const { cases } = (await browser.get("/consultation?drafts=true")).json as { cases: CaseListEntry[] };
  const [{ nhsNumber, patientFolderId: folderId } = {}] = cases;
  const names = ["a#1+2.dcm", "b & c.dcm"];
  const { json } = await browser.upload("/consultation/uploadFileToPatientFolder", {
    folderId: String(folderId),
    nhsNumber: String(nhsNumber),
    metadata: "{}",
    // As Windows names the type; the archive comes from a Mac.
    file: new File([zip(...names, "__MACOSX/._b & c.dcm")], "study.zip", { type: "application/x-zip-compressed" }),
  });
  const file = json.file as PatientFileRecord;
  expect(file.contentType).toBe("application/zip");
  // Three entries went in and two are counted: the one under "__MACOSX/" is neither listed nor
  // numbered.
  expect(file.metadata).toEqual({ dicomzip: "true", entries: "2", "entry.0": names[0], "entry.1": names[1] });

  const fetchEntry = (entry: string) =>
    browser.get(`/consultation/patientFile?${formEncode({ folderId, fileId: file.id, entry })}`);
  for (const name of names) expect((await fetchEntry(name)).text).toBe(`of ${name}`);
  // Every plain object answers to this key, so a lookup that didn't check for an entry of its own
  // would find something here.
  expect((await fetchEntry("__proto__")).status).toBe(404);
});

test("scans come as the scanner has numbered them, one study after the other, and damaged ones last by name", () => {
  const damaged = scan("2026-03-02", 1).subarray(0, 200);
  const names = scansIn({
    "IM10.dcm": damaged,
    "IM9.dcm": damaged,
    "a.dcm": scan("2026-03-02", 10),
    "b.dcm": scan("2026-03-03", 1),
    "c.dcm": scan("2026-03-02", 9),
    "d.dcm": scan("2026-03-03", 11),
  });
  // The later day comes first, and within a day 9 comes before 10 whatever the files are called.
  // The damaged ones are ordered by the number in their name as well: as plain text, "IM10" would
  // come before "IM9".
  expect(names).toEqual(["b.dcm", "d.dcm", "c.dcm", "a.dcm", "IM9.dcm", "IM10.dcm"]);
});

test("a hospital's CD holds scans without an ending, beside reports, programs and what can't be read", () => {
  const [first, second] = [scan("2026-03-02", 1), scan("2026-03-02", 2)];
  // The bytes must occur in the scan: indexOf would otherwise give -1, and subarray(0, -1) would
  // cut off only the last byte and leave the picture in.
  const withoutPicture = first.subarray(0, first.indexOf(Buffer.of(0x28, 0, 0x02, 0)));
  const names = scansIn({
    DICOMDIR: withoutPicture,
    "DICOM/SE1/SR1": withoutPicture,
    "DICOM/SE1/IM1": second,
    "DICOM/SE1/IM2": first,
    "DICOM/SE1/IM3.dcm": scan("2026-03-02", 3),
    "DICOM/SE1/IM4": first.subarray(0, 200),
    "VIEWER.EXE": new Uint8Array(5000),
  });
  // IM4 is cut after 200 bytes like the damaged scans of the test above, but has no .dcm ending,
  // and so it is left out rather than listed last.
  expect(names).toEqual(["DICOM/SE1/IM2", "DICOM/SE1/IM1", "DICOM/SE1/IM3.dcm"]);
});

test.each<[what: string, type: string, bytes: Uint8Array]>([
  ["an archive of letters", "application/zip", zip("letter.pdf")],
  ["what only says that it is an archive", "application/zip", Buffer.from("PK")],
  ["another file", "application/pdf", zip("scan.dcm")],
])("%s is no study", (_what, type, bytes) => {
  // The last case does hold a .dcm entry, so there it is the type alone that rules the archive
  // out. The second has the right type, but two bytes are no readable zip.
  expect(archiveMetadata({ name: "x", type, bytes: Buffer.from(bytes) })).toBeNull();
});
