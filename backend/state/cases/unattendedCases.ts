import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { serviceKey } from "../people/organisations";
import type { State } from "../State";
import type { Service } from "../services/services";
import { isStaffed } from "../services/specialists";
import type { Case } from "./Case";
import { hasReferrer } from "./caseAccess";
import { tellPractices } from "./unseenDrafts";

/** Whoever has removed the last specialist by mistake puts it right sooner. */
const PATIENCE = 60 * 60_000;

/** When somebody last answered for each service, and of which of its cases people have heard since. */
export type Attendance = Map<Id, { at: number; told?: Set<Case> }>;

/**
 * The last specialist has left: nobody opens the service's shared inbox. Its managers hear of it, and who waits there. To
 * be called from time to time.
 */
export function tellOfUnattendedCases(state: State): void {
  const now = Date.now();
  const news = state.services.list().flatMap((service) => {
    if (isStaffed(state, service)) state.attendance.set(service.id, { at: now });
    const last = state.attendance.get(service.id);
    if (!last || now - last.at < PATIENCE) return [];
    const cases = state.cases
      .list()
      .filter((each) => each.isUnclaimed && !each.training)
      .filter((each) => each.choice?.service.id === service.id && !last.told?.has(each));
    // More may come back to the inbox later, as when e-RS refuses a report.
    if (!last.told || cases.length > 0) tellManagers(state, service, cases);
    last.told = new Set([...(last.told ?? []), ...cases]);
    return cases;
  });
  tellReferrers(state, news);
}

function tellManagers(state: State, service: Service, cases: Case[]): void {
  const text = [
    `${service.name} has no specialist any more, and GPs can't turn to it. Please add one.`,
    ...(cases.length > 0 ? ["These cases wait in its shared inbox:", ...cases.map(({ id }) => `- case ${id}`)] : []),
  ].join("\n");
  for (const { person, rights } of state.memberships.at(serviceKey(service))) {
    if (!rights.canWrite || !person.canSignIn) continue;
    state.outbox.send({ by: "email", to: person.username, subject: `${service.name} has no specialist`, text });
  }
}

const LETTER = {
  subject: "Cases that nobody can answer at the moment",
  beginning: "Nobody can answer these cases at the moment, as their service has no specialist:",
  end: "They will be seen once it has one. If a patient can't wait, please turn to another service.",
};

/** One mail each, whichever services their cases are with. For those who have left, their practice hears of it. */
function tellReferrers(state: State, cases: Case[]): void {
  const { subject, beginning, end } = LETTER;
  const theirOwn = cases.filter((each) => hasReferrer(state, each));
  for (const { id, username } of new Set(theirOwn.map(({ requester }) => requester))) {
    const list = theirOwn
      .filter(({ requester }) => requester.id === id)
      .map((each) => `- case ${each.id} (${each.choice?.service.name})`);
    state.outbox.send({ by: "email", to: username, subject, text: [beginning, ...list, end].join("\n") });
  }
  tellPractices(
    state,
    cases.filter((each) => !theirOwn.includes(each)),
    () => LETTER,
  );
}
