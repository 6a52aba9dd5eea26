import type { Case } from "./Case";
import { specialistsOnCall } from "./callCapacity";
import { describeCase } from "./caseRecord";
import { caseSteps, type Situation } from "./caseSteps";

const MINUTE = 60_000;

/** When the specialists may be invited again. */
export const nextInviteTime = ({ ring }: Case): number => (ring ? ring.begun.at + MINUTE : 0);

/** The referrer waits in the case's video room, and the service's specialists on call learn of it. */
export function invite(situation: Situation): boolean {
  const { state, person, consultation } = situation;
  const { type, status } = consultation;
  if (type !== "VIDEO" || Date.now() < nextInviteTime(consultation)) return false;
  if (status === "CALLED" && !caseSteps.restart(situation, false)) return false;
  if (!caseSteps.call(situation, false)) return false;
  for (const specialist of specialistsOnCall(state, consultation.choice)) {
    if (specialist.id === person.id) continue;
    state.topics.push(specialist.id, { type: "invitation", call: describeCase(state, specialist, consultation) });
  }
  return true;
}

/** The first one joins; a repeated answer of the same specialist changes nothing. */
export function acceptInvitation(situation: Situation): boolean {
  const { person, consultation } = situation;
  if (consultation.type !== "VIDEO") return false;
  return consultation.specialist?.id === person.id || caseSteps.claim(situation);
}
