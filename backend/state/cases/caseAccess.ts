import type { ServiceRights } from "../../../src/js/common/records/people/UserRecord";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { administersCases } from "../administration/systemRights";
import type { Folder, StoredFile } from "../files/folders";
import type { Patient } from "../patients/patients";
import type { Rights } from "../people/memberships";
import { isSame, type Organisation, type OrganisationKey, serviceKey } from "../people/organisations";
import type { Person } from "../people/people";
import { hasStanding, type Standing } from "../practices/managedPractice";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import type { Case } from "./Case";

/** One of them opens the practice's inbox. */
export const CASE_RIGHTS = ["canWrite", "canManageDraftCases", "isDoctorAssistant"] as const satisfies Standing[];

/** Not with the service. */
const UNSENT = ["draft", "booked"];

export const isSent = ({ stage }: Case) => !UNSENT.includes(stage);

export const isOwn = ({ id }: Person, { requester, assistant }: Case) => id === requester.id || id === assistant?.id;

export function worksAt({ memberships }: State, person: Person, practice: Organisation): boolean {
  return memberships.find(person, practice) !== undefined;
}

/** Whoever leaves the practice leaves its cases there. */
export function isReferrerOf(state: State, person: Person, found: Case): boolean {
  return isOwn(person, found) && worksAt(state, person, found.patient.practice);
}

/** Clinicians, and who may send cases on behalf of them. */
export function refersPatients({ memberships }: State, person: Person, practice: Organisation): boolean {
  const { roles } = memberships.atWork(person, practice) ?? {};
  return Boolean(roles?.isDoctor || roles?.isDoctorAssistant);
}

/** As the practice's clinicians do, and those who look after their cases. */
export function seesPatients(state: State, person: Person, practice: Organisation): boolean {
  const { roles } = state.memberships.find(person, practice) ?? {};
  if (practice.kind === "service") return roles?.isSpecialist === true;
  return Boolean(roles?.isDoctor || looksAfterCases(state, person, practice));
}

/** The practice's managers and secretaries do, whoever has sent them. */
export function looksAfterCases({ memberships }: State, person: Person, practice: Organisation): boolean {
  const membership = memberships.find(person, practice);
  return membership !== undefined && hasStanding(membership, ...CASE_RIGHTS);
}

/** Whoever it was begun for still reads what comes of it. */
export const hasReferrer = (state: State, { requester, patient }: Pick<Case, "requester" | "patient">): boolean =>
  refersPatients(state, requester, patient.practice);

export function managesDrafts({ memberships }: State, person: Person, practice: Organisation): boolean {
  return memberships.atWork(person, practice)?.rights.canManageDraftCases === true;
}

/** The practice's secretaries are to complete it: they were asked to, or its clinician has left. */
export const isForSecretaries = (state: State, found: Case): boolean =>
  found.review.isWanted || (found.stage === "draft" && !hasReferrer(state, found));

/** An assistant may go on as a secretary with what is their own: saved as a draft, it is looked for there. */
export function isForSecretary(state: State, person: Person, found: Case): boolean {
  const { isDoctorAssistant } = state.memberships.atWork(person, found.patient.practice)?.roles ?? {};
  return isForSecretaries(state, found) || (isDoctorAssistant === true && isOwn(person, found));
}

/** Who has claimed the draft, unless they have ceased to be a secretary of the practice. */
export function secretaryOf(state: State, { review: { secretary }, patient }: Case): Person | undefined {
  return secretary && managesDrafts(state, secretary, patient.practice) ? secretary : undefined;
}

/** Who is there to see to the case, and to change its files. */
export const keeperOf = (state: State, found: Case): Person | undefined =>
  hasReferrer(state, found) ? found.requester : secretaryOf(state, found);

/** The secretary completes a draft as its own people do. */
export function isWriter(state: State, person: Person, found: Case): boolean {
  return isOwn(person, found) || secretaryOf(state, found)?.id === person.id;
}

/** The practice's record of a patient, by its own id. */
export function readablePatient(state: State, person: Person, id: string): Patient {
  const patient = state.patients.withId(Number(id));
  if (!patient) throw new Refusal(404, "There is no such patient record.");
  if (!seesPatients(state, person, patient.practice)) throw new Refusal(403, "This is another practice's patient.");
  return patient;
}

export function answersFor({ memberships }: State, person: Person, choice: Choice | undefined): boolean {
  const { roles } = (choice && memberships.atWork(person, serviceKey(choice.service))) ?? {};
  return roles?.isSpecialist === true;
}

/** Also with whom it is booked, before the service has it. Whoever leaves the service leaves its cases there. */
export function isSpecialistOf(
  state: State,
  person: Person,
  { specialist, choice }: Pick<Case, "specialist" | "choice">,
): boolean {
  return specialist?.id === person.id && answersFor(state, person, choice);
}

/** To whom its cases can be given. */
export function specialistsOf(state: State, choice: Choice): Person[] {
  return state.people.list().filter((person) => answersFor(state, person, choice));
}

/** Where the case is, and those that have reported on it. */
export function servicesOf(found: Case): ServiceRecord[] {
  const choices = [found.choice, ...found.exchange.reports.map(({ choice }) => choice)];
  return isSent(found) ? choices.flatMap((choice) => choice?.service ?? []) : [];
}

/** The practice's patient, or with the service. */
export function isCaseOf(organisation: OrganisationKey, found: Case): boolean {
  const places = organisation.kind === "practice" ? [found.patient.practice] : servicesOf(found).map(serviceKey);
  return places.some((place) => isSame(place, organisation));
}

/** Somebody's right at a service holds for all its cases. */
export function hasRight({ memberships }: State, person: Person, found: Case, right: keyof ServiceRights): boolean {
  return servicesOf(found).some((service) => memberships.find(person, serviceKey(service))?.rights[right]);
}

/** Whoever sees one of a service's lists opens the cases in it. */
function findsInList(state: State, person: Person, found: Case): boolean {
  const { ersReferral, resolvedReferral, reports } = found.exchange;
  const isFollowed = reports.some(({ outcome }) => outcome?.commentable);
  return (
    hasRight(state, person, found, "canReport") ||
    ((ersReferral ?? resolvedReferral) !== undefined && hasRight(state, person, found, "canBookErs")) ||
    (isFollowed && hasRight(state, person, found, "canManagePatientFlow"))
  );
}

/** The person answers for the service, and the case was sent there. */
export function isAtService(state: State, person: Person, found: Case): boolean {
  return isSent(found) && answersFor(state, person, found.choice);
}

/** Those who release cases to e-RS read reports that wait for it. */
export function readsBeforeRelease(state: State, person: Person, found: Case): boolean {
  return found.exchange.awaitsRelease && findsInList(state, person, found);
}

/** The person manages the service where the case is now. */
export function managesCase(
  { memberships }: State,
  person: Person,
  found: Case,
  right: keyof Rights = "canWrite",
): boolean {
  const { service } = (isSent(found) && found.choice) || {};
  return service !== undefined && memberships.find(person, serviceKey(service))?.rights[right] === true;
}

/** Or the person's service has reported on it before it went on to another. */
export function concernsService(state: State, person: Person, found: Case): boolean {
  return (
    isAtService(state, person, found) || found.exchange.reports.some(({ choice }) => answersFor(state, person, choice))
  );
}

/** They answer for how their practice or service deals with its cases. */
function reportsOn(state: State, person: Person, found: Case): boolean {
  const atPractice = isSent(found) ? state.memberships.find(person, found.patient.practice) : undefined;
  return atPractice?.rights.canReport === true || hasRight(state, person, found, "canReport");
}

/** Whoever only looks after the same patient reads a case without hearing what was said. */
export function hearsRecording(state: State, person: Person, found: Case): boolean {
  return isOwn(person, found) || concernsService(state, person, found) || reportsOn(state, person, found);
}

/** Until it is sent, a case is its own people's and theirs who manage the practice's drafts. */
function isAtPractice(state: State, person: Person, found: Case): boolean {
  const { practice } = found.patient;
  if (isSent(found)) return seesPatients(state, person, practice);
  if (isOwn(person, found)) return worksAt(state, person, practice);
  return managesDrafts(state, person, practice);
}

/** An earlier case that goes with one which the specialist holds. */
function isSharedWith(state: State, person: Person, found: Case): boolean {
  const isHeld = state.cases.list().some((each) => each.sharedCases.has(found) && isSpecialistOf(state, person, each));
  return isHeld && isSent(found);
}

/** For whoever asks next who may do something with it. */
export function existingCase({ cases }: State, id: string): Case {
  const found = cases.withId(Number(id));
  if (!found) throw new Refusal(404, "There is no such case.");
  return found;
}

/** The referrer's colleagues may read a case, and once it is sent so may the service, and the managers of both. */
export function readableCase(state: State, person: Person, id: string): Case {
  const found = existingCase(state, id);
  if (isReader(state, person, found)) return found;
  throw new Refusal(403, "This case belongs to others.");
}

/** Whose report somebody may take along: whoever administers the system's cases reads any that they have found. */
export const reportedCase = (state: State, person: Person, id: string): Case =>
  administersCases(person) ? existingCase(state, id) : readableCase(state, person, id);

/** Also of a case that was deleted. */
export function isReader(state: State, person: Person, found: Case): boolean {
  const readers = [isSpecialistOf, isAtPractice, concernsService, isSharedWith, findsInList, reportsOn];
  return readers.some((reads) => reads(state, person, found));
}

/** Its report is kept for those who could read the case, and for those who look after the system's cases. */
export function readsDeleted(state: State, person: Person, deleted: Case): boolean {
  return isReader(state, person, deleted) || administersCases(person);
}

/** A folder is open to the readers of its case; without one, to the patient's practice. */
export function readableFolder(state: State, person: Person, id: string): Folder {
  const folder = state.folders.withId(Number(id));
  if (!folder) throw new Refusal(404, "There is no such folder.");
  if (folder.isReply) return ownReply(state, person, folder);
  const owner = state.cases.withFolder(folder);
  if (owner) return readableCase(state, person, String(owner.id)).folder;
  if (seesPatients(state, person, folder.patient.practice)) return folder;
  throw new Refusal(403, "These files belong to others.");
}

/**
 * Whoever administers a service looks at the files of its cases without opening these; of any case, also of one that was
 * deleted, who administers the system's cases.
 */
export function viewableFolder(state: State, person: Person, id: string): Folder {
  const deleted = state.cases.deleted.find(
    ({ folder: { id: folderId, isDeleted } }) => isDeleted && String(folderId) === id,
  );
  if (deleted && administersCases(person)) return deleted.folder;
  const folder = state.folders.withId(Number(id));
  const owner = folder && state.cases.withFolder(folder);
  const isAdministrator = owner && (hasRight(state, person, owner, "canRead") || administersCases(person));
  return isAdministrator ? folder : readableFolder(state, person, id);
}

/** Until a case is sent, most of the practice can't open it, nor its files. */
export function findsFolder(state: State, person: Person, folder: Folder): boolean {
  const owner = state.cases.withFolder(folder);
  return seesPatients(state, person, folder.patient.practice) && (!owner || isReader(state, person, owner));
}

/** Nobody but its author sees a report that is still being written. */
function ownReply(state: State, person: Person, folder: Folder): Folder {
  const answered = state.cases.withReply(folder);
  const isReader = answered && (isSpecialistOf(state, person, answered) || readsBeforeRelease(state, person, answered));
  if (!isReader) throw new Refusal(403, "These files belong to another specialist.");
  return folder;
}

/** Its files change with the case: by those who write it; those of a reply by its author. */
export function ownFolder(state: State, person: Person, id: string): Folder {
  const folder = readableFolder(state, person, id);
  if (state.cases.withReply(folder)?.exchange.draft?.queued) throw new Refusal(400, "The report is on its way.");
  const owner = state.cases.withFolder(folder);
  if (owner && !isWriter(state, person, owner)) throw new Refusal(403, "This is somebody else's case.");
  return folder;
}

/**
 * Which files of a folder a person gets to see: a service those that were shared with it, and only the clinician who
 * was there the recording of a video consultation.
 */
export function visibleFiles(state: State, person: Person, folder: Folder): StoredFile[] {
  const { files, patient, interaction } = folder;
  const isTheirs = seesPatients(state, person, patient.practice);
  const hears = interaction?.owner.id === person.id;
  return files.filter(({ record }) => (record.shared || isTheirs) && (hears || !record.metadata?.videoConsultationId));
}

/** What the patient of a case has answered; its practice does in any case. */
export const readsAnswers = (state: State, person: Person, found: Case): boolean =>
  !found.keepsAnswersBack || worksAt(state, person, found.patient.practice);

export function visibleFile(state: State, person: Person, folder: Folder, id: string): StoredFile {
  const file = visibleFiles(state, person, folder).find(({ record }) => String(record.id) === id);
  if (!file) throw new Refusal(404, "There is no such file in this folder.");
  return file;
}
