/*
 * Checks when the patient's registered practice is named as a recipient and when only the masked
 * address is shown. The name needs a known mailbox that doesn't differ from the address the report
 * went to.
 */
import { expect, test } from "vitest";
import { recipientsOf } from "./recipients";

test.each([
  ["got the report", "elm@nhs.net", "elm@nhs.net", "Elm Surgery 1 Elm Road"],
  ["is a new one, after it went to the former", "elm@nhs.net", "oak@nhs.net", "********@nhs.net"],
  ["has no mailbox, so that it went to the former", undefined, "oak@nhs.net", "********@nhs.net"],
  ["has a mailbox that the server doesn't name", "elm@nhs.net", undefined, "Elm Surgery 1 Elm Road"],
])("of a patient whose practice %s", (_, registeredPracticeMailbox, email, shown) => {
  const patientRecord = {
    id: 1,
    patient: { id: 2 },
    fullName: "Ada Elm",
    registeredPractice: "Elm Surgery",
    registeredPracticeAddress: "1 Elm Road",
    registeredPracticeMailbox,
  };
  const label = "Patient's registered GP practice: ";
  // A case can hold the decision as its main one or among the optional ones, with the address in a
  // different field. Both must give the same line.
  const main = { summaryDecision: "PatientPractice", summaryMailbox: email } as const;
  const further = { optionalSummaryDecisions: [{ decision: { name: "PatientPractice" as const }, email }] };
  for (const destination of [main, further]) {
    expect(
      recipientsOf({ id: 5, type: "TEXT", status: "COMPLETED", patient: { patientRecord }, ...destination }),
    ).toContainEqual([label, shown]);
  }
});
