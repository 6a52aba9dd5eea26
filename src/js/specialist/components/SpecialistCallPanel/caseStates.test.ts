/*
 * Checks the rules by which the panel tells whether a referrer can be called again, whether the
 * calls are over and whether the service's own form is in use. Each case of a table lays a few
 * fields over CALL, a finished call without an end date, so that a row names just what matters to
 * it. The end dates are reckoned back from the present, because canCallAgain compares them with
 * the clock.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { canCallAgain, isOver, isServiceFormUsed } from "./caseStates";

const CALL: OpenCase = { id: 1, type: "CALL", status: "COMPLETED" };
/**
 * The default format writes 14:05 as "14:05 pm", hours to 24 with the half of the day added.
 * readMoment takes 14 % 12 + 12 = 14 there, and 2 % 12 + 12 = 14 for "02:05 pm", so both read
 * alike.
 */
const endedAgo = (minutes: number, format = "DD/MM/YYYY HH:mm a") => dayjs().subtract(minutes, "minute").format(format);

test.each<[string, Partial<OpenCase>, boolean]>([
  ["just now", { callEndedDate: endedAgo(1) }, true],
  ["in hours that count to 12", { callEndedDate: endedAgo(1, "DD/MM/YYYY hh:mm a") }, true],
  ["without the half of the day", { callEndedDate: endedAgo(1, "DD/MM/YYYY HH:mm") }, true],
  ["an hour ago", { callEndedDate: endedAgo(61) }, false],
  ["nobody knows when", { callEndedDate: "soon" }, false],
  ["from a telephone that can't be called back", { callEndedDate: endedAgo(1), pinCall: true }, false],
  ["and goes on again", { callEndedDate: endedAgo(1), followupCallStatus: "CONNECTED" }, false],
  ["was a video call", { callEndedDate: endedAgo(1), type: "VIDEO" }, false],
])("whether the referrer can be called again when the call ended: %s", (_, call, isOffered) => {
  // "soon" doesn't match the pattern, so its hours become NaN and the moment is invalid: an
  // unreadable date refuses the call instead of throwing.
  expect(canCallAgain({ ...CALL, ...call })).toBe(isOffered);
});

test("a call is over when the last one is", () => {
  expect(isOver(CALL)).toBe(true);
  expect(isOver({ ...CALL, followupCallStatus: "DIALING" })).toBe(false);
  // The status of the follow-up call, once there is one, outweighs that of the first, whichever
  // way the two differ.
  expect(isOver({ ...CALL, status: "ASSIGNED", followupCallStatus: "COMPLETED" })).toBe(true);
});

/**
 * Only the presence of a form is asked for, so an id is enough to stand for a whole one.
 */
const OWN_FORM = { id: 1, form: { id: 5 } as ReferralForm };
const NO_FORM = { id: 2 };

test.each<[string, Partial<OpenCase>, boolean]>([
  ["no outcome has a form", { specialistOutcomes: [NO_FORM] }, true],
  ["some have one, none is chosen", { specialistOutcomes: [OWN_FORM, NO_FORM] }, false],
  ["one with a form", { specialistOutcomes: [OWN_FORM, NO_FORM], draftSummary: { outcome: OWN_FORM } }, false],
  ["one without", { specialistOutcomes: [OWN_FORM, NO_FORM], draftSummary: { outcome: NO_FORM } }, true],
  ["a further question", { specialistOutcomes: [OWN_FORM], clarified: true }, true],
])("whether the report is written on the service's own form: %s", (_, call, isUsed) => {
  expect(isServiceFormUsed({ ...CALL, ...call })).toBe(isUsed);
});
