/*
 * Builds the plain record of a case that the client shows, cut to what one viewer may see.
 * describeCase collects the case's own fields and spreads in the parts that the helpers below and
 * neighbouring modules describe; where two parts carry the same key, the later one wins, so the
 * order of the spreads matters. The viewer has a say in files, recordings, a patient's answers,
 * replying and reassigning. The current choice supplies the service and the outcomes, while the
 * form templates come from the first one.
 */
import type { CasePatient, CaseRecord, PatientQuestionnaire } from "../../../src/js/common/records/cases/CaseRecord";
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { PatientFolderRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import { ersLinkOf } from "../../../src/js/common/utils/cases/ersLinkOf";
import { formatNHSNumber } from "../../../src/js/common/utils/cases/formatNHSNumber";
import { toShownDate } from "../../../src/js/common/utils/times/dates";
import { describeCall } from "../calls/callRecord";
import type { Folder } from "../files/folders";
import { EVENTS } from "../journal";
import { describeWithPractice, shownPracticeOf } from "../patients/patientForCase";
import type { Patient } from "../patients/patients";
import { describeClinician, describeSpecialist } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import { type Choice, caseSettingsOf } from "../services/choice";
import { rulesFor } from "../services/reassignmentRules";
import type { Case } from "./Case";
import { hearsRecording, isForSecretaries, isReferrerOf, readsAnswers, secretaryOf, visibleFiles } from "./caseAccess";
import { finishedAt } from "./Exchange";
import { describeErsReferral } from "./ersRecord";
import { describeExchange, describeOutcome, describeService, written } from "./exchangeRecord";
import { draftToday, offeredOutcomes } from "./offeredOutcomes";
import { describeDestination, describeReferralEmails } from "./reportDestination";
import { describeReportUnderway } from "./reportUnderway";

/** As long as no outcome names another link. */
const ANY_REFERRAL = { isErs: true };

/** A case as this person may see it. */
export function describeCase(state: State, viewer: Person, shown: Case): CaseRecord {
  const { patient, choice, requester, assistant, specialist, folder, questionnaire } = shown;
  const { exchange, feedback } = shown;
  // A draft's secretary is worked out anew by secretaryOf at each call; once the case is no draft
  // any more, the review's own entry counts.
  const secretary = shown.stage === "draft" ? secretaryOf(state, shown) : shown.review.secretary;
  const { outcomes } = choice ? caseSettingsOf(choice) : {};
  // Goes by the first choice, so that a case which has been sent on to another service still shows
  // the forms of the one it was first meant for. Without a first choice both templates stay
  // undefined.
  const referral = exchange.firstChoice ? caseSettingsOf(exchange.firstChoice) : {};
  const { name, address, odsCode, directDialNumber, ccgIds, location, logo } = patient.practice;
  const practice = { name, address, odsCode, directDialNumber, picture: logo && { id: logo.id } };
  // Withheld recordings are still admitted to: with two talks and a viewer who may not hear them,
  // hasRecording and hasMaskedRecording are both true while the lists of times and names are
  // empty.
  const isHeard = hearsRecording(state, viewer, shown);
  const { talks } = shown.calls;
  // Undefined before the first report, which leaves summarySubmittedTimestamp and
  // dateLastResponded out. The two differ: one is when the report was entered, the other what
  // finishedAt makes of it.
  const lastReport = exchange.reports.at(-1);
  // No release means that the case has nothing to do with that GP system. Hence the two flags for
  // each: a release awaiting approval gives initiated true and approved false, no release gives
  // false for both.
  const [emis, systmOne] = [exchange.releaseTo("EMIS"), exchange.releaseTo("SystmOne")];
  return {
    id: shown.id,
    type: shown.type,
    subType: questionnaire && "PatientQuestionnaire",
    status: shown.status,
    draft: shown.stage === "draft",
    callback: shown.callback,
    training: shown.training,
    pin: shown.pin,
    ...describeCall(state, shown),
    ...(choice && describeChoice(state, viewer, shown, choice)),
    externalHospitalEmails: describeReferralEmails(state, shown),
    questionnaire: describeQuestionnaire(state, viewer, shown),

    patient: describeCasePatient(state, patient),
    nhsNumber: patient.nhsNumber,
    patientName: patient.fullName,
    practice: name,
    practiceId: patient.practice.id,
    practiceVersion: logo?.id,
    ccgName: state.organisations.ccgsOf(ccgIds)[0]?.name,
    patientRegisteredPracticeLocation: shownPracticeOf(state, patient)?.location,
    doctor: { ...describeClinician(state, requester), company: name, practice, address, location },
    doctorName: requester.fullname,
    secretary: secretary && describeClinician(state, secretary, patient.practice),
    requiresSecretarialReview: isForSecretaries(state, shown),
    doctorAssistant: assistant && { ...describeClinician(state, assistant, patient.practice), practice, address },
    caller: { id: requester.id },
    specialistId: specialist?.id,
    specialist: specialist && describeSpecialist(state, specialist, choice),

    ...describeExchange(state, shown),
    ...describeReportUnderway(state, viewer, shown),
    ...describeErsReferral(state, viewer, shown),
    inputFormTemplate: referral.inputForm ?? undefined,
    prescreenFormTemplate: referral.prescreenForm ?? undefined,
    prescreenFieldValues: shown.prescreenValues,
    pathwaySelectionReason: shown.pathwaySelectionReason,
    specialistOutcomes: knownOutcomes(state, shown).flatMap((outcome) => describeOutcome(outcome) ?? []),
    outcomes,
    requesterComment: feedback.comment,
    requesterFiles: feedback.commentFiles.map(({ record }) => record),
    ...describeDestination(state, shown),
    emisInitiatedCase: emis !== undefined,
    emisReportApproved: emis?.isApproved === true,
    emisSyncStatus: emis?.syncStatus,
    systemOneInitiatedCase: systmOne !== undefined,
    systemOneReportApproved: systmOne?.isApproved === true,
    systemOneSyncStatus: systmOne?.syncStatus,
    readByRequester: exchange.isRead,
    summarySubmittedTimestamp: lastReport?.entry.at,
    clarified: exchange.openQuestion !== undefined,
    isAddendum: exchange.openQuestion?.kind === "addendum",
    replyable: exchange.isReplyable && isReferrerOf(state, viewer, shown),
    rating: feedback.rating,
    hasRecording: talks.length > 0,
    hasMaskedRecording: talks.length > 0 && !isHeard,
    recordingFileTimes: isHeard ? talks.map(({ ended }) => written(ended.at)) : [],
    recordingFileNames: isHeard ? talks.map((_, part) => `Case ${shown.id}, part ${part + 1}.wav`) : [],

    folder: describeFolder(state, viewer, folder),
    patientFolderId: folder.id,
    hasUpload: folder.files.some(({ record }) => !record.hidden),
    sharedCaseIds: [...shown.sharedCases].map(({ id }) => id),

    dateCreated: written(shown.created),
    lastUpdated: written(shown.updated),
    dateLastResponded: lastReport && written(finishedAt(lastReport)),
    meaningfulUpdateDate: written(shown.updated),
    meaningfulUpdateType: EVENTS[shown.latest.event],
  };
}

/** Those that its reports ended with are told as they were then: what the referrer may add goes by them. */
function knownOutcomes(state: State, { choice, exchange }: Case): OutcomeDefinition[] {
  // The map keeps one outcome per id, and the later entry replaces the earlier one in its place.
  // Offered 1, 2, 3 and reported 2 and 9 give 1, 2 as reported, 3, 9. Reported ones therefore have
  // to come second, and among reports with the same outcome the latest counts.
  const offered = choice ? offeredOutcomes(state, choice) : [];
  const reported = exchange.reports.flatMap(({ outcome }) => outcome ?? []);
  return [...new Map([...offered, ...reported].map((outcome) => [outcome.id, outcome])).values()];
}

export function describeFolder(state: State, viewer: Person, folder: Folder): PatientFolderRecord {
  const { id, patient, selectedFileId, specialistSelectedFileId, consultationId } = folder;
  const reader = state.cases.withFolder(folder)?.specialist;
  // Unread is meant for the specialist who holds the folder's case, whoever is looking: a referrer
  // gets the ids that the specialist has yet to open. Without such a case or specialist the list
  // is empty. Hidden files don't count.
  const unread = reader
    ? visibleFiles(state, reader, folder).filter(({ record, seenBy }) => !record.hidden && !seenBy.has(reader.id))
    : [];
  return {
    id,
    nhsNumber: patient.nhsNumber,
    consultationId,
    files: visibleFiles(state, viewer, folder).map(({ record }) => record),
    selectedFileId,
    specialistSelectedFileId,
    unreadFileIds: unread.map(({ record }) => record.id),
  };
}

function describeCasePatient(state: State, patient: Patient): CasePatient {
  const { patientId: id, nhsNumber, details } = patient;
  const formattedNhsNumber = formatNHSNumber(nhsNumber);
  // A date that toShownDate makes nothing of is passed on as it is stored, so the page still has
  // something to show.
  const { dateOfBirth = "" } = details;
  // Reports show it as it stands here.
  const patientRecord = {
    ...describeWithPractice(state, patient),
    dateOfBirth: toShownDate(dateOfBirth) || dateOfBirth,
  };
  return { id, type: details.type, nhsNumber, formattedNhsNumber, patientRecord };
}

function describeQuestionnaire(state: State, viewer: Person, shown: Case): PatientQuestionnaire | undefined {
  if (!shown.questionnaire) return undefined;
  // Form and answer are taken out because all the rest is spread into the record unchecked. A
  // field added to the questionnaire reaches every viewer unless it is taken out here, too.
  const { form, answer, ...sent } = shown.questionnaire;
  const files = visibleFiles(state, viewer, shown.folder)
    .map(({ record }) => record)
    .filter(({ uploadFromPatient, hidden }) => uploadFromPatient && !hidden);
  // Whoever may not read the answers still learns that and when the patient completed them; the
  // list of responses is then empty.
  return {
    ...sent,
    status: answer ? "Completed" : "Invited",
    formTemplate: form,
    dateInvited: written(shown.created),
    ...(answer && {
      dateCompleted: written(answer.entry.at),
      questionnaireResponses: readsAnswers(state, viewer, shown) ? [{ fieldValues: answer.fieldValues, files }] : [],
    }),
  };
}

function describeChoice(state: State, viewer: Person, shown: Case, choice: Choice): Partial<CaseRecord> {
  const { service, pathway, triageHub } = choice;
  const { phoneNumber, contactEmail } = describeService(state, service);
  // The e-RS link follows the outcome that today's draft has picked, if that is an e-RS one, and
  // ANY_REFERRAL otherwise. The service is looked up afresh for it; the copy within the choice
  // serves when the state no longer knows its id.
  const outcome = draftToday(state, shown)?.content.outcome;
  return {
    departmentId: service.id,
    department: service.name,
    hospitalId: service.hospitalId,
    hospital: service.hospitalName,
    canReassign: rulesFor(state, viewer, service.id).length > 0,
    ersServiceLink: ersLinkOf(state.services.withId(service.id) ?? service, outcome?.isErs ? outcome : ANY_REFERRAL),
    departmentPhoneNumber: phoneNumber,
    departmentContactEmail: contactEmail,
    isExternalHospital: service.isExternal,
    pathwayId: pathway?.id,
    pathway: pathway?.name,
    pathwayUrgent: pathway?.urgent === true,
    triageHubId: triageHub?.id,
    triageHub: triageHub?.name,
    triageHubUrgent: triageHub?.urgent === true,
  };
}
