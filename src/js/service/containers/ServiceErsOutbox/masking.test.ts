/*
 * Checks that a masked case keeps its id and the kind of its patient while each identifying value
 * is gone or starred, and that the configured domains decide who counts as support staff. The
 * first test needs no rendering: it feeds a persisted entry straight to maskedCase.
 */
import { expect, test, vi } from "vitest";
import type { ErsOutboxEntry } from "../../../common/records/cases/ErsLists";
import type { PatientRecord } from "../../../common/records/patients/PatientRecord";
import { persist } from "../../../common/utils/store/persistent";
import { maskedCase } from "./masking";

test("of a masked case nobody learns whose it is, and its report can't be taken away", () => {
  const nhsNumber = "900-000-3407";
  const patientRecord = {
    id: 5,
    fullName: "Agatha Bloom",
    firstName: "Agatha",
    surname: "Bloom",
    nhsNumber,
    dateOfBirth: "19/02/1946",
    address: "1 Fern Hill",
    email: "agatha@home.test",
    allPhoneNumbers: "07700900123",
    patient: { id: 6, nhsNumber },
  } satisfies PatientRecord;
  const entry: ErsOutboxEntry = {
    id: 12,
    type: "TEXT",
    status: "COMPLETED",
    nhsNumber,
    patientName: "Agatha Bloom",
    patientPhoneNumber: "07700900123",
    folder: { id: 3, nhsNumber, files: [] },
    patient: { type: "Verified", fullName: "Agatha Bloom", nhsNumber, patientRecord },
  };
  const masked = maskedCase(persist(entry));
  // The whole entry is searched as text, so a value left behind at any depth is caught, such as
  // the NHS number repeated in the folder and the patient.
  expect(JSON.stringify(masked)).not.toMatch(/agatha|bloom|fern|900|1946/i);
  expect(masked.toJS()).toMatchObject({
    id: 12,
    masked: true,
    patient: { type: "Verified", patientRecord: { fullName: "****** *****", address: "* **** ****" } },
  });
});

test.each([
  ["staff.test, help.test", "judy@staff.test", true],
  ["staff.test", "judy@nhs.test", false],
  ["staff.test", undefined, false],
  ["", "judy@staff.test", false],
])("with the domains %j, %s is of the support staff: %s", async (domains, username, expected) => {
  // The domains are fixed when the modules load, so the registry is emptied before the import;
  // otherwise each row would meet the domains of an earlier load.
  vi.resetModules();
  vi.stubEnv("VITE_STAFF_EMAIL_DOMAINS", domains);
  const { isSupportStaff } = await import("./masking");
  vi.unstubAllEnvs();
  expect(isSupportStaff(username)).toBe(expected);
});
