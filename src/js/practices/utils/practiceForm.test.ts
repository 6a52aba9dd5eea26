/*
 * Checks the way of a practice from its record to the form's fields, and from there to the body
 * that is sent. edit builds the fields and lays changes over them; practiceBody and practiceFault
 * then work on the result.
 */
import { expect, test } from "vitest";
import type { AdministeredPractice } from "../../common/records/practices/PracticeRecord";
import { persist } from "../../common/utils/store/persistent";
import {
  getEditingDataBySelectedItem,
  onSystem,
  type PracticeFields,
  practiceBody,
  practiceFault,
} from "./practiceForm";

/**
 * The address has uneven blanks around its commas, which the first test sees trimmed. There is no
 * serverAddress, which shows how a missing member is treated.
 */
const PRACTICE: AdministeredPractice = {
  id: 6,
  name: "Granary Road Surgery",
  odsCode: "N81906",
  address: "17 Granary Road,  Northmoor , NM5 2TR",
  parentCcg: 2,
  organisationType: "GP practice",
  systemConfig: { type: "EMIS", organisationId: "62017", username: "granary", apiPassword: "stored" },
};

const edit = (changes: Partial<PracticeFields> = {}, practice = PRACTICE): PracticeFields => ({
  ...getEditingDataBySelectedItem(persist(practice)),
  ...changes,
});

test("an address is edited line by line and stored with commas", () => {
  const fields = edit();
  expect(fields.address).toBe("17 Granary Road\nNorthmoor\nNM5 2TR");
  expect(practiceBody(fields)).toMatchObject({ address: "17 Granary Road, Northmoor, NM5 2TR", parentCcg: "2" });
  // Splitting gives "", "17 Granary Road", "" and "Northmoor". The empty lines in front are cut
  // off, while the one in the middle stays as an empty part between two commas.
  expect(practiceBody(edit({ address: "\n 17 Granary Road \n\nNorthmoor" })).address).toBe(
    "17 Granary Road, , Northmoor",
  );
  expect(edit({}, { ...PRACTICE, address: ", Northmoor" }).address).toBe("Northmoor");
});

// JSON leaves out undefined members but writes null ones. So the untouched connection goes back
// without serverAddress, while EMIS chosen anew sends four nulls.
test.each([
  {
    what: "an untouched connection goes back as it came",
    changes: {},
    sent: { type: "EMIS", organisationId: "62017", username: "granary", apiPassword: "stored" },
  },
  {
    what: "a change of system takes nothing along",
    changes: { ...onSystem("SystemOne"), apiKey: "7f3a" },
    sent: { type: "SystemOne", apiKey: "7f3a" },
  },
  {
    what: "nor does the way back",
    changes: onSystem("EMIS"),
    sent: { type: "EMIS", organisationId: null, serverAddress: null, username: null, apiPassword: null },
  },
  { what: "a connection that is off has no members", changes: onSystem("Disabled"), sent: { type: "Disabled" } },
  { what: "no system", changes: onSystem(null), sent: null },
])("GP system: $what", ({ changes, sent }) => {
  // systemConfig is JSON text or null; the fallback text parses to null, so that "no system" is
  // compared like the other cases.
  expect(JSON.parse(practiceBody(edit(changes)).systemConfig ?? "null")).toEqual(sent);
});

// One fault is told at a time, in the order of the checks: a wrong report address hides the
// missing CCG, which in turn hides the missing type. Blanks around an address are forgiven, but
// blanks alone are not the same as an empty field.
test.each<[changes: Partial<PracticeFields>, fault: string | undefined]>([
  [{ reportEmailAddress: " reports@nhs.net ", contactEmail: "desk@" }, undefined],
  [{ reportEmailAddress: "  ", parentCcg: "" }, "The report email address you have entered is not a valid."],
  [{ contactEmail: "front desk@nhs.net" }, "The contact email address you have entered is not a valid."],
  [{ parentCcg: "", organisationType: "" }, "Please select a parent CCG"],
  [{ organisationType: "" }, "Please select a Organisation Type"],
])("%j keeps a practice from being saved: %s", (changes, fault) => {
  // The email faults come wrapped in markup, which is stripped before comparing. No fault becomes
  // the empty text on both sides.
  expect(String(practiceFault(edit(changes)) ?? "").replace(/<[^>]*>/g, "")).toBe(fault ?? "");
});
