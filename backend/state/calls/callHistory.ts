/*
 * Prints the calls of a counted case as a page of text: who asked and when, then the entries of
 * the call trail, then a closing line if the ringing ended without a talk. The trail comes from
 * describeCallTrail, while the closing line is chosen by endOfCall and dated by the end of the
 * latest ring.
 */
import dayjs from "dayjs";
import { persist } from "../../../src/js/common/utils/store/persistent";
import { callRecordDescriptionLabel } from "../../../src/js/common/utils/texts/callRecordDescriptionLabel";
import type { Upload } from "../../fields";
import type { Case } from "../cases/Case";
import type { CountedCase } from "../figures/countedCases";
import { textPages } from "../files/textPages";
import type { State } from "../State";
import { describeCallTrail } from "./callTrail";

/** How the ringing ended: the case may have gone on in writing since, or have been taken back. */
export function endOfCall({ status, calls: { ring, talks } }: Case): Case["status"] {
  // Talks are looked at before the ring and the status, so a case that was taken back after a talk
  // still counts as COMPLETED and gets no closing line.
  if (talks.length > 0) return "COMPLETED";
  return ring?.ended?.event === "unanswered_call" ? "HUNGUP" : status;
}

/** Whom a case's calls reached, and how each attempt ended, to keep and to print. */
export function callHistory(state: State, { consultation, type }: CountedCase): Upload {
  const { id, requester, created, calls } = consultation;
  const callback = type === "callback";
  const called = persist({ callback, caller: { id: requester.id } });
  const trail = describeCallTrail(state, consultation).map((record) => {
    const { dateCreatedFormatted, user, firstOnCall } = record;
    const who = `${user?.fullname ?? "Baton Phone"}${firstOnCall ? " (first on call)" : ""}`;
    return `${dateCreatedFormatted}  ${who}: ${callRecordDescriptionLabel(called, persist(record))}`;
  });
  const at = (time: number) => dayjs(time).format("DD/MM/YYYY HH:mm");
  const ended = calls.ring?.ended;
  // Undefined for a status that ENDINGS does not hold. The closing line needs this text and an
  // ended ring, since its time is taken from there.
  const end = ENDINGS.get(endOfCall(consultation));
  const lines = [
    `${at(created)}  ${requester.fullname}: made ${callback ? "the call back request" : "the call"}.`,
    ...trail,
    ...(end && ended ? [`${at(ended.at)}  ${requester.fullname}: ${end}`] : []),
  ];
  return textPages(`Call history ${id}.pdf`, `Call history (Case ID: ${id})`, lines.join("\n\n"));
}

/**
 * It may stand below callHistory because it is read only when that function runs, after the module
 * has loaded.
 */
const ENDINGS = new Map<Case["status"], string>([
  ["HUNGUP", "No specialists were available to answer the call."],
  ["TERMINATED", "terminated the call before specialist answered."],
]);
