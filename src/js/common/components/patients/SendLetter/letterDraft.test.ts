/*
 * Tests the draft rules as plain functions, without rendering anything. The checks start from one
 * complete draft to an NHS trust and spoil some of its fields; the cases about the patient's own
 * address start from startDraft with an e-mail address and replay a series of edits through
 * changeDraft. The expected faults are the very strings that invalidInput returns, so rewording
 * one there breaks tests here.
 */
import { expect, test } from "vitest";
import type { PatientRecord } from "../../../records/patients/PatientRecord";
import {
  changeDraft,
  invalidForDownload,
  invalidInput,
  isRecipient,
  type LetterDraft,
  startDraft,
  switchRecipientType,
} from "./letterDraft";

const patient = { id: 5, fullName: "Ann Bell", address: "12 High Street" } as PatientRecord;

const ANN = "ann@nhs.test";
const EYES = "eyes@nhs.test";

const VALID: LetterDraft = {
  ...startDraft({ correspondenceType: "EMAIL", text: "She may drive again.", patient }),
  recipients: [EYES],
  type: "NHS Trust",
  trust: { id: 1, name: "Northmoor Hospitals" },
  recipient: { name: "Dr Lennox", address: "Northmoor Hospitals", department: "Eyes" },
  ccGP: true,
  ccGPName: "Abbey Lane Surgery",
};

/** In the order in which they are looked at. */
const FAULTS: [result: string, fields: Partial<LetterDraft>][] = [
  ["no recipients", { recipients: [] }],
  ["no practice", { type: "GP Practice", practice: null }],
  ["no trust", { type: "NHS Trust", trust: null }],
  ["name is blank", { recipient: { name: " ", address: "", department: "" } }],
  ["address is blank", { recipient: { name: "Dr Lennox", address: " ", department: "" } }],
  ["text is blank", { text: "\n", recipient: { ...VALID.recipient, department: "" } }],
  ["department is blank", { recipient: { ...VALID.recipient, department: " " } }],
  ["GP name is blank", { ccGPName: null }],
];

// The index goes along with each result because a case needs its own row and those that follow it.
test.each(FAULTS.map(([result], index) => [result, index] as const))(
  "%s: found before the faults that come after it",
  (result, index) => {
    const faults = FAULTS.slice(index).map(([, fields]) => fields);
    // Later arguments of Object.assign win, so the reversed order lets the earliest fault
    // overwrite the others. With index 1, "no trust" first sets the type to NHS Trust, then "no
    // practice" sets it to GP Practice, and that is the fault reported.
    const draft: LetterDraft = Object.assign({}, VALID, ...faults.reverse());
    expect(invalidInput(draft)).toBe(result);
    // On paper the missing recipients do not count, so the first row falls through to the second
    // fault, the missing practice.
    expect(invalidForDownload({ ...draft, recipients: [] })).toBe(index === 0 ? "no practice" : result);
  },
);

test("a letter that is complete is sent; on paper it needs no e-mail address", () => {
  expect(invalidInput(VALID)).toBeUndefined();
  expect(invalidForDownload({ ...VALID, recipients: [] })).toBeUndefined();
});

test("another addressee takes nothing over but what the user can see and change", () => {
  const custom = switchRecipientType(VALID, "Custom", patient);
  expect(custom.recipient).toEqual({ name: "Dr Lennox", address: "Northmoor Hospitals", department: "" });
  // The trust is still in the draft, so its address is built anew, while the name Dr Lennox is not
  // brought back.
  const back = switchRecipientType(custom, "NHS Trust", patient);
  expect(back.recipient).toEqual({ name: "", address: "Northmoor Hospitals", department: "" });
  expect(switchRecipientType(VALID, "GP Practice", patient)).toMatchObject({ ccGP: false, ccGPName: null });
});

test.each<[what: string, changes: Partial<LetterDraft>[], recipients: string[]]>([
  ["is the patient's", [], [ANN]],
  ["is somebody else's", [{ recipients: [ANN, EYES] }, { type: "Custom" }], [EYES]],
  ["is copied to them", [{ type: "Custom" }, { recipients: [EYES] }, { ccPatient: true }], [EYES, ANN]],
  ["is no longer copied", [{ type: "Custom" }, { ccPatient: true }, { ccPatient: false }], []],
  ["becomes theirs again", [{ type: "Custom" }, { type: "Patient" }], [ANN]],
  ["goes to an address typed by hand", [{ type: "Custom" }, { recipients: [ANN] }, { text: "Dear Ann" }], [ANN]],
  ["has lost it by hand", [{ recipients: [] }, { type: "Custom" }, { ccPatient: true }, { type: "Patient" }], []],
])("a letter that %s has the patient's address or not", (_what, changes, recipients) => {
  const draft = startDraft({ correspondenceType: "EMAIL", text: "", patient: { ...patient, email: ANN } });
  // Each change sees the outcome of the one before. With Custom, then EYES typed, then the copy
  // ticked, the list goes from ANN to nothing, to EYES, and to EYES and ANN.
  expect(changes.reduce(changeDraft, draft).recipients).toEqual(recipients);
});

test("the patient's copy is not sent without the letter", () => {
  const copied = { ...VALID, patientEmail: ANN, ccPatient: true };
  // The only entry is the patient's address and they are merely copied, so no actual addressee is
  // left.
  expect(invalidInput({ ...copied, recipients: [ANN] })).toBe("no recipients");
  expect(invalidInput({ ...copied, recipients: [ANN, EYES] })).toBeUndefined();
  expect(invalidForDownload({ ...copied, recipients: [ANN] })).toBeUndefined();
});

test.each([
  ["SMS", "07700900556", true],
  ["SMS", "07700 900 556", true],
  ["SMS", "0161 496 0000", false],
  ["EMAIL", " Ann.Bell@NHS.test ", true],
  ["EMAIL", "Ann Bell <ann@nhs.test>", true],
  ["EMAIL", "ann@[192.168.1.20]", true],
  ["EMAIL", "ann@nhs", false],
  ["EMAIL", "ann.nhs.test", false],
] as const)("%s to %j: %j", (type, entry, isValid) => {
  expect(isRecipient(entry, type)).toBe(isValid);
});
