import type { Id } from "../people/UserRecord";
import type { CaseListEntry, CasePerson } from "./CaseRecord";

/** A case in the tables of a service that sees the cases of others first. Days are "DD/MM/YYYY". */
export type IntermediateCaseEntry = Pick<
  CaseListEntry,
  | "id"
  | "patient"
  | "doctor"
  | "practice"
  | "pathway"
  | "triageHub"
  | "pathwayUrgent"
  | "triageHubUrgent"
  | "postedDate"
> & {
  dateAppointment?: string | null;
  /** Who is to deal with it. */
  assignee?: CasePerson | null;

  /** Of completed cases, in milliseconds since 1970. */
  selectedDateAppointment?: number | null;
  completedDate?: number | null;
  completedUser?: CasePerson | null;
  selectedOutcome?: { name: string } | null;
};

/** A pathway to which cases were sent, and its triage hub if they went on to one. */
export type CasePathway = { pathwayId?: Id; pathwayName?: string; triageHubId?: Id; triageHubName?: string };

/** A member of the service. */
export type ServiceMember = CasePerson & { firstName?: string | null; surname?: string | null };

/** A page of a table, and what the table can be filtered by. */
export type IntermediateTabAnswer = {
  items: IntermediateCaseEntry[];
  count: number;
  pathways: CasePathway[];
  specialists: ServiceMember[];
  outcomesData?: { id: Id; name: string }[];
};

/** What a table is asked for; a selection that is null means all. */
export type IntermediateTabFilter = {
  offset: number;
  searchKey?: string | null;
  /** When the referrer sent the case, as far as it is typed. */
  from: string | null;
  to: string | null;
  selectedSpecialistIds: Id[] | null;
  /** Of a pathway's and a triage hub's ids, joined by "_". */
  selectedPathwayIds: string[] | null;
  sortByUrgent: boolean;
  departmentId?: Id | null;
  isBooking?: boolean;
  selectedOutcomeIds?: Id[] | null;
};
