import type { CasePerson } from "../cases/CaseRecord";
import type { Id } from "../people/UserRecord";
import type { CasesByHour } from "./ReferrerStatistics";

type Counted = "call" | "callback" | "text" | "video";

/** Days are written "DD-MM-YYYY". */
type Day = { date: string };

/** Somebody to choose; those who have left are among them. */
export type ReportedPerson = CasePerson & {
  surname?: string;
  roles?: { id: Id }[];
  removed?: boolean;
  archived?: boolean;
};

/** What both organisations are told of a period's cases. Durations are seconds; without any cases there is none. */
export type CaseFigures = Record<`${Counted}ConsultationCount`, number> &
  Record<`${Counted}Consultation${"Completed" | "Incompleted"}Count`, number> & {
    averageCallDurationInSecs: number | null;
    averageVideoDurationInSecs: number | null;
    averageCallWaitDurationInSecs: number | null;
    callBookingCount: number;
    videoBookingCount: number;
    textBookingCount: number;
    caseStatistics: (Day & { completed: number; incomplete: number })[];
  };

type BySpecialist<Figure extends string> = ({ doctor: string; introduction?: string | null } & Record<
  Figure,
  number
>)[];

export type ServiceAnalyticsResult = CaseFigures & {
  specialists: (ReportedPerson & { isSpecialist?: boolean })[];
  callNotConnectedCount: number;
  /** From 0 to 5. */
  averageRating?: number | null;
  casesBySpecialists: BySpecialist<"completed">;
  incompleteCasesBySpecialists: BySpecialist<"incomplete">;
  notConnectedCasesBySpecialists: BySpecialist<"notConnected">;
  rotaBySpecialists: BySpecialist<"hours">;
  casesByHours: CasesByHour[];
  /** By month, the same ones in each list: seconds, and shares of a hundred. A month without any of them has none. */
  monthlyAverageCallWaitDuration?: (Day & { averageCallWait: number | null })[];
  monthlyAverageRating?: { averageRating: number | null }[];
  monthlyAverageUnconnectedCallCount?: { notConnectedCalls: number | null }[];
};

export type PracticeAnalyticsResult = CaseFigures & {
  doctors: ReportedPerson[];
  emailConsultationCount: number;
  patientQuestionnaireConsultationCount: number;
  casesByDoctors: BySpecialist<"created">;
};

/** Cases by outcome: "so" are those that specialists record, "ro" those of referrers. */
export type OutcomeSide = "so" | "ro";

export type OutcomeFlowDay = Day &
  /** By outcome, and then by the pathway's id. */
  Record<OutcomeSide, Record<string, Record<string, number>>> &
  /** By outcome, from the beginning of the period. */
  Record<`${OutcomeSide}c`, Record<string, number>>;

export type OutcomeFlowResult = Record<OutcomeSide, string[]> & {
  data: OutcomeFlowDay[];
  pathways: { id: Id; name: string }[];
};
