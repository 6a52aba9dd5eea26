import type { State } from "../State";
import type { Case } from "./Case";
import { hasReferrer, managesDrafts } from "./caseAccess";
import { mailboxInstead } from "./caseMails";

/**
 * What clinicians leave unfinished, or send to their practice's secretaries, waits for these. A practice without any is
 * told, as nobody there would see to it.
 */
export function tellOfUnseenDrafts(state: State): void {
  const news = state.cases.list().filter((each) => {
    const wasUnseen = each.review.isUnseen;
    each.review.isUnseen = isUnseen(state, each);
    return each.review.isUnseen && !wasUnseen;
  });
  tellPractices(state, news, (practice) => ({
    subject: "Drafts that nobody sees",
    beginning: `${practice} has no secretary to finish the drafts that wait for one:`,
    end: 'Whoever is given the permission level "Secretary" finds them under "Draft cases".',
  }));
}

function isUnseen(state: State, found: Case): boolean {
  const isLeft = !hasReferrer(state, found) || (found.review.isWanted && !hasAssistant(state, found));
  if (found.stage !== "draft" || !isLeft) return false;
  const { practice } = found.patient;
  return !state.memberships.members(practice).some((person) => managesDrafts(state, person, practice));
}

/** Who puts a draft back still finds it among their own. */
function hasAssistant({ memberships }: State, { requester, assistant, patient }: Case): boolean {
  const people = assistant ? [requester, assistant] : [requester];
  return people.some((person) => memberships.atWork(person, patient.practice)?.roles.isDoctorAssistant);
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
