/*
 * Checks that the patient details read the same whether the patient comes as one stored object or
 * as separate props. Each row renders both forms, compares their whole text and then looks for the
 * expected lines.
 */
import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import type { PdsPatient } from "../records/patients/PdsPatient";
import { persist } from "../utils/store/persistent";
import { PatientInfoOther } from "./PatientInfoOther";

const ANN: PdsPatient = { firstName: "ann", surname: "Bell", dateOfBirth: "1970-05-04", nhsNumber: "9434765919" };

test.each<[what: string, patient: PdsPatient, lines: string[]]>([
  [
    "all there is to know",
    {
      ...ANN,
      type: "Verified",
      gender: "notstated",
      address: "12 High Street",
      phoneNumber: "07700900123",
      email: "a@b",
    },
    ["Gender:Not stated", "NHS number:943-476-5919", "Address:12 High Street", "Phone and email:07700900123 a@b"],
  ],
  ["an unverified number", { ...ANN, email: "a@b" }, ["NHS number: - ", "Email:a@b"]],
  ["a restricted record", { ...ANN, address: "12 High Street", sensitiveCode: "R" }, ["Address:** **** ******"]],
])("%s, however the patient is held", async (_what, patient, lines) => {
  const addressee = { hospital: "Northmoor", service: "Dermatology" };
  const held = await render(<PatientInfoOther patient={persist(patient)} {...addressee} />);
  const given = await render(<PatientInfoOther {...patient} {...addressee} />);
  // Text content joins neighbouring elements without a space, hence "Gender:Not stated" in the
  // rows above.
  const shown = held.container.textContent;
  expect(given.container.textContent).toBe(shown);
  for (const line of ["Name:Ann BELL", "DOB:04 May 1970", ...lines]) expect(shown).toContain(line);
  // The end anchor also proves that no pathway follows the service, as none was passed.
  expect(shown).toMatch(/Provider: Northmoor\s*Service: Dermatology$/);
});
