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
  for (const practiceId of new Set(news.map(({ patient }) => patient.practice.id))) {
    tellPractice(
      state,
      news.filter(({ patient }) => patient.practice.id === practiceId),
    );
  }
}

function isUnseen(state: State, found: Case): boolean {
  if (found.stage !== "draft" || hasReferrer(state, found)) return false;
  const { practice } = found.patient;
  return !state.memberships.members(practice).some((person) => managesDrafts(state, person, practice));
}

/** Its managers, who can make somebody a secretary; without any, whoever reads its mail. */
function tellPractice(state: State, drafts: Case[]): void {
  const [draft] = drafts;
  if (!draft) return;
  const { practice } = draft.patient;
  const text = [
    `${practice.name} has no secretary to finish the drafts of clinicians who can't do so any more:`,
    ...drafts.map(({ id, requester }) => `- case ${id} of ${requester.fullname}`),
    'Whoever is given the permission level "Secretary" finds them under "Draft cases".',
  ].join("\n");
  const managers = state.memberships
    .members(practice)
    .filter((person) => state.memberships.find(person, practice)?.rights.canWrite)
    .map(({ username }) => username);
  const mailbox = mailboxInstead(state, draft);
  for (const to of managers.length > 0 || !mailbox ? managers : [mailbox]) {
    state.outbox.send({ by: "email", to, subject: "Drafts that nobody sees", text });
  }
}
