/*
 * Turns the server's answers about practice cases into one shape for the lists. pageIn picks a
 * list's own fields out of an answer and yields an InboxPage; offeredIn does the like for the
 * clinicians and services that can be searched for. Deleted cases differ most, so they pass
 * through asCase, and their filter labels through labelled and ofAnyService.
 */
import type {
  DeletedPracticeCaseEntry,
  Labelled,
  OfferedPathway,
  OfferedService,
  PracticeConsultationFilterAnswer,
  PracticeConsultationsAnswer,
  PracticeInboxEntry,
  PracticeInboxList,
  ReferringClinician,
} from "../../common/records/cases/PracticeInbox";
import type { Id } from "../../common/records/people/UserRecord";

export type Choice = { id: Id; name: string };

/** What the cases that a search has found can be narrowed to. */
export type InboxChoices = {
  services: Choice[];
  pathways: OfferedPathway[];
  outcomes: Choice[];
};

/**
 * A pathway has pathwayId in place of id, and its presence decides which one is read.
 */
export const idOf = (choice: Choice | OfferedPathway): Id => ("pathwayId" in choice ? choice.pathwayId : choice.id);

export type InboxPage = {
  items: PracticeInboxEntry[];
  count: number;
  /** Only when they were asked for. */
  choices?: InboxChoices;
};

/** One list's part of the answer, where each list has names of its own. */
export const pageIn: Record<PracticeInboxList, (answer: PracticeConsultationsAnswer) => InboxPage> = {
  // Absent items and counts become an empty page. Without inboxPathways, choices stays undefined;
  // an empty array is truthy and still yields choices.
  inbox: ({ inboxItems = [], inboxCount = 0, inboxPathways, inboxOutcomes = [] }) => ({
    items: inboxItems,
    count: inboxCount,
    choices: inboxPathways && { services: [], pathways: inboxPathways, outcomes: inboxOutcomes },
  }),
  awaiting: ({ awaitingItems = [], awaitingCount = 0, awaitingPathways }) => ({
    items: awaitingItems,
    count: awaitingCount,
    choices: awaitingPathways && { services: [], pathways: awaitingPathways, outcomes: [] },
  }),
  // Here too the pathways decide whether there are choices; services or outcomes missing beside
  // them become empty lists.
  deleted: ({ deletedItems = [], deletedCount = 0, ...offered }) => ({
    items: deletedItems.map(asCase),
    count: deletedCount,
    choices: offered.deletedFilterPathways && {
      services: (offered.deletedFilterServices ?? []).map(labelled),
      pathways: offered.deletedFilterPathways.map(ofAnyService),
      outcomes: (offered.deletedFilterOutcomes ?? []).map(labelled),
    },
  }),
};

/**
 * pageIn refers to this before its definition, which works because its functions run only after
 * the module has loaded.
 */
const labelled = ({ id, label }: Labelled): Choice => ({ id, name: label });

/** Those of deleted cases come without their services. */
const ofAnyService = ({ id, label }: Labelled): OfferedPathway => ({
  pathwayId: id,
  pathwayName: label,
  departmentId: "",
  departmentName: "",
});

function asCase(deleted: DeletedPracticeCaseEntry): PracticeInboxEntry {
  // Taken out by name, so that these fields do not travel along in entry.
  const { caseId, dateCreatedOfCase, dateCreated, outcome, ...entry } = deleted;
  // The case's own creation date becomes postedDate, while dateCreated goes to
  // dateSpecialistAssigned, with null turned into undefined.
  return {
    ...entry,
    id: caseId,
    status: "COMPLETED",
    postedDate: dateCreatedOfCase,
    dateSpecialistAssigned: dateCreated ?? undefined,
    latestOutcome: outcome,
  };
}

/** Whose cases, and of which services, the lists can be searched for. */
export type OfferedCases = Record<"inbox" | "awaiting", { clinicians: ReferringClinician[]; services: Choice[] }>;

export const offeredIn = (answer: PracticeConsultationFilterAnswer): OfferedCases => ({
  inbox: { clinicians: answer.inboxClinicians, services: answer.inboxServices.map(named) },
  awaiting: { clinicians: answer.awaitingClinicians, services: answer.awaitingServices.map(named) },
});

const named = ({ id, departmentName }: OfferedService): Choice => ({ id, name: departmentName });
