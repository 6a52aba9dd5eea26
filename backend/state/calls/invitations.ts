import type { Case } from "../cases/Case";
import { describeCase } from "../cases/caseRecord";
import { caseSteps, type Situation } from "../cases/caseSteps";
import { demandOpenService } from "../cases/newCase";
import type { State } from "../State";

const MINUTE = 60_000;

/** When the specialists may be invited again. A call that was cancelled begins anew. */
export const nextInviteTime = ({ calls: { ring } }: Case): number => (ring && !ring.ended ? ring.begun.at + MINUTE : 0);

/** The referrer waits in the case's video room, and the service's specialists on call learn of it. */
export function invite(situation: Situation): boolean {
  const { state, consultation } = situation;
  if (consultation.specialist || Date.now() < nextInviteTime(consultation)) return false;
  demandOpenService(situation, "videoAvailable");
  if (!caseSteps.invite(situation)) return false;
  inviteRung(state, consultation);
  return true;
}

/** Where they are rung one after another, each is invited when their turn comes. */
export function followInvitations(state: State): void {
  for (const each of state.cases.list()) {
    if (each.type === "VIDEO" && each.status === "ASSIGNED" && !each.specialist) inviteRung(state, each);
  }
}

function inviteRung(state: State, consultation: Case): void {
  const { rung = [], invited = new Set() } = consultation.calls.ring ?? {};
  for (const { person } of rung) {
    if (invited.has(person)) continue;
    invited.add(person);
    state.topics.push(person.id, { type: "invitation", call: describeCase(state, person, consultation) });
  }
}

/** The first one joins, as long as the referrer waits; a repeated answer of the same specialist changes nothing. */
export function acceptInvitation(situation: Situation): boolean {
  const { person, consultation } = situation;
  const { type, specialist, calls } = consultation;
  const isCancelled = calls.ring?.ended && !calls.ring.answered && calls.ring.invited.has(person);
  if (type !== "VIDEO" || isCancelled) return false;
  return specialist?.id === person.id || caseSteps.claim(situation);
}

/** Either side opens the room of a booked call; without a booking the specialists are invited first. */
export function startVideoCall(situation: Situation): boolean {
  const { person, consultation } = situation;
  if (!consultation.booked) return invite(situation);
  const isSpecialists = person.id === consultation.specialist?.id;
  return isSpecialists ? caseSteps.joinRoom(situation) : caseSteps.openRoom(situation);
}
