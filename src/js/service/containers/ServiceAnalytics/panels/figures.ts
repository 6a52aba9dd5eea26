import type { Holding } from "../../../../common/utils/store/holding";
import type { ConsultationType } from "../caseTypes";

/** The cases of each type that an organisation's answer counts. */
export type ConsultationCounts = Holding<{ [Type in ConsultationType as `${Type}ConsultationCount`]?: number }>;

export const countOf = (analytics: ConsultationCounts, type: ConsultationType): number =>
  analytics.get(`${type}ConsultationCount`) ?? 0;

/** Of the consultations; a questionnaire is none. */
export const totalOf = (analytics: ConsultationCounts, types: readonly ConsultationType[]): number =>
  types.reduce((total, type) => total + (type === "patientQuestionnaire" ? 0 : countOf(analytics, type)), 0);

/** A count with its share of all of them. */
export const withShare = (count: number, total: number, label: (percentage: number) => string): string =>
  total > 0 ? `${count} (${label((count / total) * 100)})` : String(count);
