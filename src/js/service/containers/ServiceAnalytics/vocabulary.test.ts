/*
 * Pins the small shared rules for words and colours used around the analytics: percentages, the
 * colour of a name, the sentence for a call record and the ways of contact a service offers.
 */
import { expect, test } from "vitest";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { persist } from "../../../common/utils/store/persistent";
import { callRecordDescriptionLabel } from "../../../common/utils/texts/callRecordDescriptionLabel";
import { percentageLabel } from "./percentageLabel";
import { hashCode, intToRGB } from "./seriesColour";
import { supportedTypes } from "./supportedTypes";

// Covers both sides of the limits: 0.99 is still <1% while 1 is 1%, and 99.5 is rounded up to
// 100%.
test.each([
  [-3, "0%"],
  [0, "0%"],
  [0.4, "<1%"],
  [0.99, "<1%"],
  [1, "1%"],
  [12.4, "12%"],
  [99.5, "100%"],
])("%d is shown as %s", (percentage, expected) => {
  expect(percentageLabel(percentage)).toBe(expected);
});

// The colours are fixed because a change to the hash would recolour every name. The empty text
// hashes to 0, and abc to 96354, hexadecimal 17862, which needs the leading zero to fill six
// digits.
test.each([
  ["", "000000"],
  ["abc", "017862"],
  ["Paediatric dermatology – Süd", "5E24E3"],
])("the colour of %j", (name, expected) => {
  expect(intToRGB(hashCode(name))).toBe(expected);
});

// The caller has id 5 in every case. For a call back, a record of user 5 therefore reads as
// answered and one of user 6 as dialed, and the baton call needs no user. The outcome
// "constructor" is a name that plain objects inherit, and it must not find a label.
test.each([
  [{ callback: true }, { outcome: "Accepted", user: { id: 5 } }, "answered the call back."],
  [{ callback: true }, { outcome: "Accepted", user: { id: 6 } }, "dialed the call back."],
  [{ callback: false }, { outcome: "Accepted", user: { id: 5 } }, "answered and accepted the call."],
  [
    { callback: true },
    { outcome: "Accepted", batonPhoneCall: true, user: null },
    "The baton phone call was answered successfully.",
  ],
  [{ callback: true }, { outcome: "constructor", user: { id: 5 } }, undefined],
])("case %j, record %j", (call, record, expected) => {
  expect(callRecordDescriptionLabel(persist({ ...call, caller: { id: 5 } }), persist(record))).toBe(expected);
});

// Calls are switched on solely at the hub of the second pathway, and the first pathway has no hubs
// at all, so the search has to reach the deepest level and cope with a missing list.
test("a way of contact that one triage hub offers is one that the service offers", () => {
  const service: Partial<ServiceRecord> = {
    supportsMail: true,
    supportsVideo: false,
    pathways: [
      { id: 1, name: "Rash" },
      { id: 2, name: "Mole", triageHubs: [{ id: 3, name: "North", supportsCall: true }] },
    ],
  };
  const supports = supportedTypes(persist(service as ServiceRecord));
  // The order follows the table of settings, with call before text, and not the order in which the
  // service names them.
  expect(Object.entries(supports).filter(([, supported]) => supported)).toEqual([
    ["call", true],
    ["text", true],
  ]);
});
