import type { Case } from "./Case";
import type { Choice } from "./choice";
import type { Folder, StoredFile } from "./folders";
import type { Organisation } from "./organisations";
import type { Person } from "./people";
import { Refusal } from "./Refusal";
import type { State } from "./State";

const CLOSED = ["draft", "booked"];

export const isOwn = ({ id }: Person, { requester, assistant }: Case) => id === requester.id || id === assistant?.id;

export function worksAt({ memberships }: State, person: Person, practice: Organisation): boolean {
  return memberships.find(person, practice) !== undefined;
}

export function answersFor({ memberships }: State, person: Person, choice: Choice | undefined): boolean {
  const { roles } = (choice && memberships.find(person, { kind: "service", id: Number(choice.service.id) })) ?? {};
  return roles?.isSpecialist === true;
}

/** The person answers for the service, and the case was sent there. */
export function isAtService(state: State, person: Person, { stage, choice }: Case): boolean {
  return !CLOSED.includes(stage) && answersFor(state, person, choice);
}

/** The referrer's colleagues may read a case, and so may the service once it was sent there. */
export function readableCase(state: State, person: Person, id: string): Case {
  const found = state.cases.withId(Number(id));
  if (!found) throw new Refusal(404, "There is no such case.");
  const isShared = state.cases
    .list()
    .some(({ specialist, sharedCases }) => specialist?.id === person.id && sharedCases.has(found));
  if (worksAt(state, person, found.patient.practice) || isAtService(state, person, found) || isShared) return found;
  throw new Refusal(403, "This case belongs to others.");
}

/** A folder is open to the patient's practice and to the readers of its case. */
export function readableFolder(state: State, person: Person, id: string): Folder {
  const folder = state.folders.withId(Number(id));
  if (!folder) throw new Refusal(404, "There is no such folder.");
  if (worksAt(state, person, folder.patient.practice)) return folder;
  const owner = state.cases.withFolder(folder);
  if (!owner) throw new Refusal(403, "These files belong to others.");
  return readableCase(state, person, String(owner.id)).folder;
}

/** Its files change with the case: by the referrer and the assistant. */
export function ownFolder(state: State, person: Person, id: string): Folder {
  const folder = readableFolder(state, person, id);
  const owner = state.cases.withFolder(folder);
  if (owner && !isOwn(person, owner)) throw new Refusal(403, "This is somebody else's case.");
  return folder;
}

/** Which files of a folder a person gets to see: a service those that were shared with it. */
export function visibleFiles(state: State, person: Person, folder: Folder): StoredFile[] {
  return folder.files.filter(({ record }) => record.shared || worksAt(state, person, folder.patient.practice));
}
