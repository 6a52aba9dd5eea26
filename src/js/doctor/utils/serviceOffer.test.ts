/*
 * Checks how a service's status, contact lines, response time and use by assistants follow from
 * its settings. Each case lays a few settings over one base service and, where time matters,
 * passes a fixed moment, so that results don't depend on the day of the run. One table feeds both
 * openStatus and contactLines, because the two can differ: a service may be open while its calls
 * are closed.
 */
import { describe, expect, test } from "vitest";
import type { ServiceOffer } from "../../common/records/services/ServiceOffer";
import { canUseDEvedude, contactLines, isUsableBy, openStatus, responseTime } from "./serviceOffer";

/**
 * Has no way of contact by itself, so each row has to name those that it tests. The settings are
 * spread last and replace the defaults: with workingDays of ["Mon"], the Wednesday is gone.
 */
const service = (settings: Partial<ServiceOffer>): ServiceOffer => ({
  id: 1,
  name: "Cardiology",
  hospitalName: "Northmoor General Hospital",
  workingDays: ["Weds"],
  workingHourFromMins: 9 * 60,
  workingHourToMins: 17 * 60,
  ...settings,
});

const pathway = { id: 11, name: "Chest pain" };
const hub = { id: 111, name: "Rapid access clinic" };

/** A Wednesday. */
const at = (time: string): Date => new Date(`2025-03-05T${time}`);

const CALLS = { supportsCall: true };
const WRITING = { supportsMail: true };

/**
 * Minutes left decide first: 16:30 leaves 1020 - 990 = 30, which still counts as closing soon, and
 * 17:00 leaves 0. With none left, writing or signposting keeps the status at "Open", as in the
 * rows at night.
 */
const OFFERS: [offer: string, settings: Partial<ServiceOffer>, time: string, status: string, lines: string[]][] = [
  ["calls, at work", CALLS, "10:00", "Open", ["Calls: Available 09:00 - 17:00"]],
  ["calls, half an hour before the end", CALLS, "16:30", "Closing soon", ["Calls: Available 09:00 - 17:00"]],
  ["calls, at the end", CALLS, "17:00", "Closed", ["Calls: Currently closed. Available 09:00 - 17:00"]],
  ["calls, on another weekday", { ...CALLS, workingDays: ["Mon"] }, "10:00", "Closed", ["Calls: Currently closed. "]],
  [
    "calls of a triage hub, on a day off",
    { pathways: [{ ...pathway, triageHubs: [{ ...hub, ...CALLS }] }], nonWorkingDays: [{ date: "2025-03-05" }] },
    "10:00",
    "Closed",
    ["Calls: Currently closed. Available 09:00 - 17:00"],
  ],
  ["writing alone, at night", WRITING, "23:00", "Open", ["dEvedude: Available, responded to within 3 days"]],
  [
    "writing, with a promise of its own",
    { ...WRITING, dEvedudeResponseTimeDescription: "Answered by the next morning" },
    "23:00",
    "Open",
    ["dEvedude: Answered by the next morning"],
  ],
  ["writing to another provider", { ...WRITING, isExternalHospital: true }, "23:00", "Open", ["Email"]],
  [
    "advice on a pathway, at night",
    { pathways: [{ ...pathway, enableSignposting: true }] },
    "23:00",
    "Open",
    ["Signpost"],
  ],
  [
    "everything, at night",
    { ...CALLS, ...WRITING, hasPrescreenForm: true },
    "23:00",
    "Open",
    ["Calls: Currently closed. Available 09:00 - 17:00", "dEvedude: Available, responded to within 3 days", "Signpost"],
  ],
  [
    "passing cases on",
    { ...CALLS, ...WRITING, intermediateServices: [{ id: 2, name: "Triage", hospitalName: "Elsewhere" }] },
    "10:00",
    "Open",
    ["Redirecting: Cases sent here will be forwarded onto other departments"],
  ],
];

test.each(OFFERS)("%s", (_offer, settings, time, status, lines) => {
  expect(openStatus(service(settings), at(time))).toBe(status);
  // Email and Signpost lines carry no text, hence the empty default.
  expect(contactLines(service(settings), at(time)).map(({ label, text = "" }) => label + text)).toEqual(lines);
});

// Zero counts as no promise and falls back to the usual 72 hours, so 3 days. Above one day the
// hours are rounded up: 25 / 24 becomes 2 days.
test.each([
  [undefined, "3 days"],
  [0, "3 days"],
  [1, "1 hours"],
  [24, "a day"],
  [25, "2 days"],
  [48, "2 days"],
])("an answer within %s hours is due within %s", (hours, label) => {
  expect(responseTime(hours)).toBe(label);
});

describe("an assistant may write", () => {
  test.each([
    ["to a service without pathways", WRITING, true],
    ["to a pathway without triage hubs", { pathways: [{ ...pathway, ...WRITING, triageHubs: [] }] }, true],
    ["not to a pathway with triage hubs", { pathways: [{ ...pathway, ...WRITING, triageHubs: [hub] }] }, false],
    ["to a triage hub", { pathways: [{ ...pathway, triageHubs: [{ ...hub, ...WRITING }] }] }, true],
    ["not to a service whose pathways don't take it", { ...WRITING, pathways: [pathway] }, false],
  ])("%s", (_case, settings, expected) => {
    expect(canUseDEvedude(service(settings))).toBe(expected);
    // An assistant needs a place to write to and the service's consent. With consent the answer
    // equals canUseDEvedude; without it the answer is no, even where writing is possible. Others
    // aren't held to either condition.
    expect(isUsableBy(service({ ...settings, allowAssistant: true }), true)).toBe(expected);
    expect(isUsableBy(service(settings), true)).toBe(false);
    expect(isUsableBy(service(settings), false)).toBe(true);
  });
});
