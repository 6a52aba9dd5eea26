/*
 * Merges three sources into one list sorted by time: the attempts of the case's rings, the retries
 * noted in the journal, and the call-backs that connected. Each is first brought into the shape of
 * an Attempt, so that one mapping can describe them together.
 */
import dayjs from "dayjs";
import type { CallTrailEntry } from "../../../src/js/common/records/figures/AnalyticsCases";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import type { Case } from "../cases/Case";
import type { Entry } from "../journal";
import { describeClinician } from "../people/clinicianRecord";
import type { State } from "../State";
import { isFirstOnCall } from "../services/firstOnCall";
import type { Attempt } from "./Ring";

/** Whom a case's calls reached, in order. Who is being rung is still to come. */
export function describeCallTrail(state: State, consultation: Case): CallTrailEntry[] {
  const service = consultation.choice?.service;
  return attemptsOf(state, consultation).flatMap(({ since, outcome, person, isBatonPhone }) => {
    // Without an outcome the attempt is still open, and the empty list makes flatMap drop it.
    if (!outcome) return [];
    // The day of the attempt, not today's, as a trail may be read long after the call.
    const day = dayjs(since).format(ISO_DATE);
    return {
      outcome,
      batonPhoneCall: isBatonPhone === true,
      user: person ? describeClinician(state, person) : null,
      firstOnCall: Boolean(person && service && isFirstOnCall(state, person, service, day)),
      dateCreatedFormatted: dayjs(since).format("DD/MM/YYYY HH:mm"),
    };
  });
}

const RETRIES: Entry["event"][] = ["restart_call", "start_follow_up"];

function attemptsOf({ journal }: State, consultation: Case): Attempt[] {
  const { calls, requester } = consultation;
  const { rings } = calls;
  // If nothing has rung, no time reaches infinity and all retries are left out.
  const begun = rings[0]?.begun.at ?? Number.POSITIVE_INFINITY;
  const retries = journal
    .of(consultation)
    .filter(({ event, at }) => RETRIES.includes(event) && at >= begun)
    .map(({ at: since, person }): Attempt => ({ since, outcome: "Redialed", person }));
  // Rings that are no call-backs, or never connected, give an empty list and vanish.
  const calledBack = rings.flatMap(({ isCallback, connected }) => (isCallback && connected) || []);
  // Sorting is stable, so the order here settles ties: a retry at 1000 stays ahead of the attempt
  // it set off at 1000. A connected call-back gives two entries of equal time, the specialist's
  // before the requester's.
  return [
    // Some set off a ring in the same moment.
    ...retries,
    ...rings.flatMap(({ attempts }) => attempts),
    ...calledBack.flatMap(({ at: since, person }): Attempt[] => [
      { since, outcome: "Accepted", person },
      { since, outcome: "Accepted", person: requester },
    ]),
  ].sort((a, b) => a.since - b.since);
}
