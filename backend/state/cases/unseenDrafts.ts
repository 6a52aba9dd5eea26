import type { State } from "../State";
import type { Case } from "./Case";
import { hasReferrer, managesDrafts } from "./caseAccess";
import { mailboxInstead } from "./caseMails";

/**
 * What clinicians leave unfinished waits for their practice's secretaries. A practice without any is told, as nobody there
 * would see it.
 */
export function tellOfUnseenDrafts(state: State): void {
  const news = state.cases.list().filter((each) => {
    const wasUnseen = each.review.isUnseen;
    each.review.isUnseen = isUnseen(state, each);
    return each.review.isUnseen && !wasUnseen;
  });
  tellPractices(state, news, (practice) => ({
    subject: "Drafts that nobody sees",
    beginning: `${practice} has no secretary to finish the drafts of clinicians who can't do so any more:`,
    end: 'Whoever is given the permission level "Secretary" finds them under "Draft cases".',
  }));
}

function isUnseen(state: State, found: Case): boolean {
  if (found.stage !== "draft" || hasReferrer(state, found)) return false;
  const { practice } = found.patient;
  return !state.memberships.members(practice).some((person) => managesDrafts(state, person, practice));
}

type Letter = { subject: string; beginning: string; end: string };

/** One mail to each practice, about all of its cases. */
export function tellPractices(state: State, cases: Case[], letterTo: (practice: string) => Letter): void {
  for (const practiceId of new Set(cases.map(({ patient }) => patient.practice.id))) {
    tellPractice(
      state,
      cases.filter(({ patient }) => patient.practice.id === practiceId),
      letterTo,
    );
  }
}

/** Its managers, who can see to it; without any, whoever reads its mail. */
function tellPractice(state: State, cases: Case[], letterTo: (practice: string) => Letter): void {
  const [first] = cases;
  if (!first) return;
  const { practice } = first.patient;
  const { subject, beginning, end } = letterTo(practice.name);
  const list = cases.map(({ id, requester }) => `- case ${id} of ${requester.fullname}`);
  const text = [beginning, ...list, end].join("\n");
  const managers = state.memberships
    .members(practice)
    .filter((person) => state.memberships.find(person, practice)?.rights.canWrite)
    .map(({ username }) => username);
  const mailbox = mailboxInstead(state, first);
  for (const to of managers.length > 0 || !mailbox ? managers : [mailbox]) {
    state.outbox.send({ by: "email", to, subject, text });
  }
}
