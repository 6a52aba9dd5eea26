/*
 * Holds what the referral panels share: the choice of whose cases are counted, their props, and a
 * frame that shows either the figures or the state of their load.
 */
import type { ReactElement, ReactNode } from "react";
import { Loaded } from "../../../common/components/lists/Loaded";
import type { DashboardService } from "../../../common/records/cases/DashboardData";
import type { Persistent } from "../../../common/utils/store/persistent";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { DashboardState } from "../../reducers/dashboard";
import type { FigureProps } from "./Figures";

/** Whose cases are counted. */
export const WHOSE = [
  ["Personal", "My cases"],
  ["All", "All service cases"],
] as const;

/**
 * Derived from WHOSE, so a new pair there widens this type too. The values also end the names of
 * the state fields, as in referralsPersonal.
 */
export type Whose = (typeof WHOSE)[number][0];

export type ReferralPanelProps = Pick<DashboardState, "referralsPersonal" | "referralsAll"> &
  FigureProps & { service?: Persistent<DashboardService> };

/** The place of what is drawn of the referrals. */
export function ReferralFigures({ load, dispatch, children }: FigureProps & { children: ReactNode }): ReactElement {
  // Children that are present are passed off as loaded, so figures already held stay in place
  // during a later load or failure.
  const retry = () => dispatch(SpecialistDashboardActions.Actions.FetchDashboardReferrals());
  return (
    <Loaded load={children ? "loaded" : load} what="referrals" onRetry={retry}>
      {children}
    </Loaded>
  );
}
