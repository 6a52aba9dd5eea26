import type { BookingEntry } from "../calls/BookingEntry";
import type { ServiceReferrerStatistics } from "../figures/ReferrerStatistics";
import type { Id } from "../people/UserRecord";
import type { ServiceRecord } from "../services/ServiceRecord";
import type { CaseListEntry } from "./CaseRecord";
import type { ServiceMember } from "./IntermediateCases";

/** The first cases of a list, and how many there are in all; null before the first answer. */
export type CaseCollection = { items: CaseListEntry[]; count: number | null };

export type SharedInboxSort = "latestCase" | "dateCreated" | "dateUpdated" | "urgent";

export type DashboardHeadline = {
  completedCases?: { totalCount: number };
  outstandingCases?: { totalCount: number };
  calls?: { totalMinutes: number };
  bookings?: { totalCount: number };
  reports?: { avgCompletionInMins: number };
  score?: { averageRating: number };
};

/** What the requests of a specialist's dashboard answer; each of them brings some of it. */
export type DashboardData = {
  headline?: DashboardHeadline;
  /** Claimed, and still without a report. */
  incompleteCases?: CaseCollection;
  /** The shared inbox of the specialist's services, and what left it a short while ago. */
  unclaimedCases?: CaseCollection;
  recentlyClaimedCases?: Partial<CaseCollection>;
  recentCompletedCases?: CaseListEntry[];
  /** One count for each of the periods: the specialist's own cases, and the whole service's. */
  completedCases?: {
    timePeriods: string[];
    counts: number[];
    serviceCounts?: number[];
    /** Noted by the page, as the rota's week and the bookings' type are: which one was asked for. */
    period?: string;
  };
  /** By day, as "YYYY/MM/DD". */
  rota?: { dates: Record<string, { from: string; to: string }[]>; week?: string };
  bookings?: { items: BookingEntry[]; dates: string[]; type?: string };
  canManageRoster?: boolean;
  canClaimFirstOnCall?: boolean;
  referralsPersonal?: ServiceReferrerStatistics;
  referralsAll?: ServiceReferrerStatistics;
};

export type HistoricalCasesType = "MyCaseOnly" | "AllService" | "Deleted";

/** The search for past cases answers a page of them, or that the only case meant was deleted. */
export type HistoricalCasesAnswer =
  | { count: number; items: CaseListEntry[]; deleteCaseId?: null }
  | { deleteCaseId: Id; count?: undefined; items?: undefined };

export type PracticeListEntry = { id: Id; name: string; address?: string; directDialNumber?: string };

/** The service that the specialist answers for. */
export type DashboardService = Partial<Omit<ServiceRecord, "specialists">> & { specialists?: ServiceMember[] };
