/*
 * Shows the specialist's figures as a row of tiles, with the availability box at its end. Each
 * figure is read from the immutable `headline` record and may still be missing, in which case its
 * tile stands without a number. The props that are not about the figures are handed on to the
 * availability box.
 */
import type { MapOf } from "immutable";
import { memo, type ReactElement } from "react";
import { Icon } from "../../../common/components/controls/Icon";
import type { Load } from "../../../common/reducers/loads";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { DashboardState } from "../../reducers/dashboard";
import { Figures } from "../Dashboard/Figures";
import { FlexRow, Headline } from "./Headline";
import { HourMinute } from "./HourMinute";
import { RosterHeadline } from "./RosterHeadline";

/** With so many completed cases their ratings say something. */
const CASES_FOR_RATING = 100;
const HIGHEST_RATING = 5;

type HeadlineStatisticsProps = Pick<DashboardState, "canManageRoster" | "canClaimFirstOnCall"> & {
  data: DashboardState["headline"];
  user: MapOf<UserState>;
  load?: Load;
  dispatch: Dispatch;
};

/** How the specialist's work stands. */
export const HeadlineStatistics = memo(function HeadlineStatistics(props: HeadlineStatisticsProps) {
  // The rest holds the user, the rights and `dispatch`, and goes to `RosterHeadline` as it is. A
  // prop added to this component lands there too, unless it is taken out here.
  const { data, load, ...availability } = props;
  // Figures from an earlier load stay on screen when a later one fails; the notice takes the place
  // of the row only if there are none.
  if (load === "failed" && data.size === 0) {
    return <Figures load={load} dispatch={props.dispatch} what="figures" areAsked={false} />;
  }
  // Left undefined while unknown, so that no tile claims a 0. Bookings fall back to 0, since their
  // tile is hidden until there is at least one.
  const completed = data.get("completedCases")?.get("totalCount");
  const outstanding = data.get("outstandingCases")?.get("totalCount");
  const minutes = data.get("calls")?.get("totalMinutes");
  const bookings = data.get("bookings")?.get("totalCount") ?? 0;
  return (
    <FlexRow>
      <Headline
        title="Completed Cases"
        number={completed}
        unit={unitOf("case", completed)}
        href="#/consultations/completed"
        overlay="Number of completed cases (Training cases are not included)."
        footer={
          (completed ?? 0) >= CASES_FOR_RATING && <Rating average={data.get("score")?.get("averageRating") ?? 0} />
        }
      />
      <Headline
        title="Incomplete Cases"
        number={outstanding}
        unit={unitOf("case", outstanding)}
        warning={(outstanding ?? 0) > 0}
        href="#/consultations/outstanding"
        overlay="Number of incomplete cases (Training cases are not included)."
      />
      <Headline title="Minutes of Calls" number={minutes} unit={unitOf("minute", minutes)} />
      {bookings > 0 && (
        <Headline
          title="Bookings"
          number={bookings}
          unit={unitOf("booking", bookings)}
          href="#/consultations/bookings"
        />
      )}
      <Headline
        title="Time taken to complete report"
        number={<HourMinute minutes={data.get("reports")?.get("avgCompletionInMins")} />}
        unit="(avg)"
      />
      <RosterHeadline {...availability} />
    </FlexRow>
  );
});

/**
 * Only exactly 1 takes the singular: 0 and an unknown count give "cases".
 */
const unitOf = (thing: string, count: number | undefined): string => (count === 1 ? thing : `${thing}s`);

/**
 * An average of 4.5 becomes "4.50 (90%)", as 4.5 / 5 * 100 is 90. A missing average arrives as 0
 * and reads "0.00 (0%)".
 */
function Rating({ average }: { average: number }): ReactElement {
  return (
    <>
      <Icon type="medal" width={16} height={16} />
      <span>
        <i className="fa fa-star" aria-hidden="true" />{" "}
        {`${average.toFixed(2)} (${Math.round((average / HIGHEST_RATING) * 100)}%)`}
      </span>
    </>
  );
}
