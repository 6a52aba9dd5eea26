/*
 * Draws the dashboard panel with the specialist's bookings, either as case cards or as a month
 * with its booked days. Which of the two is shown is kept in the store's filter, not in the
 * component. The title buttons dispatch the switch and then a fetch, and the panel is drawn again
 * from the new filter and data. Figures stands between the two: it shows the content as loaded
 * while the data fits the chosen view, and otherwise goes by the state of the shared request.
 */
import type { MapOf } from "immutable";
import { type MouseEvent, memo } from "react";
import { TitleChoice } from "../../../common/components/controls/TitleChoice";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import type { CaseListEntry, CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { UserState } from "../../../common/reducers/user";
import { followLink } from "../../../common/utils/pages/history";
import type { Persistent } from "../../../common/utils/store/persistent";
import { ISO_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { DashboardState } from "../../reducers/dashboard";
import { CaseCard } from "../CaseCard";
import { monthOf } from "../SpecialistBookingsPanel/bookingViews";
import { SpecialistBookingMonthDetails } from "../SpecialistBookingsPanel/SpecialistBookingMonthDetails";
import classes from "./Dashboard.module.css";
import { type FigureProps, Figures } from "./Figures";

const { FetchSpecialistAllData, SwitchBookingType } = SpecialistDashboardActions.Actions;

/**
 * The first word of each entry is the value that goes to the store, the second its label. With "as
 * const" the first words stay literal types, so showAs takes "Upcoming" or "ThisMonth" and no
 * other string.
 */
const VIEWS = [
  ["Upcoming", "List", "list"],
  ["ThisMonth", "This month", "calendar_today"],
] as const;

type BookingsProps = Pick<DashboardState, "filter"> &
  FigureProps & {
    /**
     * Undefined until bookings have been answered, which is not the same as an empty list:
     * undefined leaves the panel unfolded and draws neither cards nor notice, while an empty list
     * folds it.
     */
    data?: DashboardState["bookings"];
    user: MapOf<UserState>;
  };

/** What is booked with the specialist, and the way to the agenda. */
export const Bookings = memo(function Bookings({ data, filter, load, user, dispatch }: BookingsProps) {
  const items = data?.get("items");
  const shown = filter.get("bookingType");
  // The click stops here, so that handlers on elements around the card do not act on it as well.
  const openCase = (event: MouseEvent, consultation: Persistent<CaseRecord>): void => {
    event.stopPropagation();
    dispatch(LiveCallActions.Actions.OpenRequest(consultation));
  };

  // The fetch names no view of its own, so the switch has to be dispatched first.
  const showAs = (type: (typeof VIEWS)[number][0]): void => {
    dispatch(SwitchBookingType(type));
    dispatch(FetchSpecialistAllData({ additionInfo: {} }));
  };

  // Data without a type counts as fitting the chosen view, because the lookup falls back to it.
  // Data of type "Upcoming" while "ThisMonth" is chosen does not fit, so Figures shows the
  // request's state. The dates come with slashes and are handed on with hyphens: "2021/03/01"
  // becomes "2021-03-01".
  return (
    <DashboardPanel
      title="Upcoming Bookings"
      collapsible
      defaultCollapsed={items?.isEmpty()}
      // Without any it is folded, which only the answer tells.
      startOver={!data}
      moreAction={() => followLink("/consultations/bookings")}
      titleButtons={<TitleChoice options={VIEWS} chosen={shown} onChoose={showAs} />}
    >
      <Figures load={load} dispatch={dispatch} what="bookings" areAsked={data?.get("type", shown) === shown}>
        {data && shown === "ThisMonth" && (
          <div className={classes.month}>
            <SpecialistBookingMonthDetails
              availableDates={data
                .get("dates")
                .toArray()
                .map((day) => day.replaceAll("/", "-"))}
              searchDate={monthOf(ukTime().format(ISO_DATE))}
            />
          </div>
        )}
        {shown === "Upcoming" &&
          items?.map((booking) => (
            <CaseCard
              key={booking.get("id")}
              item={booking.get("consultation") as Persistent<CaseListEntry>}
              booking={booking}
              user={user}
              showPatient
              showId
              onClick={(event) => openCase(event, booking.get("consultation"))}
            />
          ))}
        {shown === "Upcoming" && items?.isEmpty() && (
          <EmptyListNotice glyph="thumbs-up">You don't have any upcoming bookings.</EmptyListNotice>
        )}
      </Figures>
    </DashboardPanel>
  );
});
