import type { ReactElement } from "react";

/** Where the dashboard's further panels will stand. */
export const HeadlineStatistics = nothingYet;
export const RosterHeadline = nothingYet;
export const RotaPanel = nothingYet;
export const ProfileCompletenessPanel = nothingYet;
export const CompletedCases = nothingYet;
export const CasesByHours = nothingYet;
export const Referrals = nothingYet;

function nothingYet(): ReactElement | null {
  return null;
}
