/*
 * Shows the cases that wait to be claimed, with ways to sort them, narrow them by service and
 * fetch more, and below them those claimed lately. Items, count, sort and filter come from the
 * parent, and changes go back to it through callbacks; only further items and claims are
 * dispatched from here. All the waiting cards share one claim function, which holds back repeated
 * presses. When some of the user's services are left out of the filter, that shows in the warning,
 * in the empty notice and in whether the panel starts collapsed.
 */
import { Button } from "antd";
import dayjs from "dayjs";
import type { List, MapOf } from "immutable";
import { type MouseEvent, memo, useState } from "react";
import { TitleChoice } from "../../../common/components/controls/TitleChoice";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { Loaded } from "../../../common/components/lists/Loaded";
import { trackEvent } from "../../../common/mixpanel";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { SharedInboxSort } from "../../../common/records/cases/DashboardData";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Load } from "../../../common/reducers/loads";
import type { UserState } from "../../../common/reducers/user";
import { later } from "../../../common/utils/pages/later";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { DashboardState } from "../../reducers/dashboard";
import { firstInAWhile } from "../../utils/firstInAWhile";
import { ownServices } from "../../utils/ownServices";
import { CaseCard } from "../CaseCard";
import classes from "./Dashboard.module.css";
import { ShowMore } from "./ShowMore";
import { withCount } from "./withCount";

/**
 * The select is imported apart from this module, as it is rendered only for a user with more than
 * one service.
 */
const ServiceChoice = later(async () => (await import("./ServiceChoice")).ServiceChoice);

/**
 * Button labels and the sort values they stand for. The order of the keys is the order of the
 * buttons, and satisfies rejects a value that SharedInboxSort does not have.
 */
export const SORT_MAP = {
  "Latest case": "latestCase",
  "Oldest created": "dateCreated",
  "Recently updated": "dateUpdated",
  "Urgent case": "urgent",
} as const satisfies Record<string, SharedInboxSort>;

export const SORT_LIST = Object.keys(SORT_MAP) as (keyof typeof SORT_MAP)[];

/** A claim takes a while; who presses again meanwhile means the same one. */
const CLAIM_REST = 8000;

type UnclaimedCasesProps = Pick<DashboardState, "unclaimedCases" | "recentlyClaimedCases"> & {
  load: Load;
  /**
   * For the cases added by "Show more", kept apart from load so that a failure there leaves the
   * list in place.
   */
  moreLoad: Load;
  user: MapOf<UserState>;
  sortType: SharedInboxSort;
  filterServiceIds: List<Id>;
  onSortChange: (sort: { sortType: SharedInboxSort }) => void;
  onFilterChange: (serviceIds: Id[]) => void;
  onRetry: () => void;
  dispatch: Dispatch;
};

/** The shared inbox: what nobody has taken on yet. */
export const UnclaimedCases = memo(function UnclaimedCases(props: UnclaimedCasesProps) {
  const { unclaimedCases, recentlyClaimedCases, user, sortType, filterServiceIds, dispatch } = props;
  // Made once per mounted panel. A new function at each render would forget the recent presses and
  // also make every memoised card render again.
  const [claim] = useState(() => claimOnce(dispatch));
  const items = unclaimedCases.get("items");
  const count = unclaimedCases.get("count");
  const services = ownServices(user);
  // Only the numbers are compared: 2 chosen out of 3 services gives true. This relies on the
  // filter holding ids of the user's own services, without repeats.
  const hidesCases = services.size !== filterServiceIds.size;

  const sortBy = (label: keyof typeof SORT_MAP): void => {
    props.onSortChange({ sortType: SORT_MAP[label] });
    trackEvent(`Click sort ${label}`);
  };
  const showMore = (): void => {
    // The number of cases already held is where the next part begins: with 20 on screen, the
    // offset is 20.
    dispatch(SpecialistDashboardActions.Actions.FetchMoreUnclaimedCases({ offset: items.size }));
  };

  // The panel starts collapsed only when the count is exactly 0 and no service is left out; a
  // count not yet known does not collapse it. The startOver text changes with either of the two,
  // for example from "0 false" to "3 false". Further down, "Show more" appears while the count
  // exceeds the cases held, and an unknown count is taken as 0 there.
  return (
    <DashboardPanel
      title={withCount("Shared inbox", count)}
      collapsible
      defaultCollapsed={count === 0 && !hidesCases}
      startOver={`${count} ${hidesCases}`}
      titleButtons={
        <TitleChoice
          options={SORT_LIST.map((label) => [label, label])}
          chosen={SORT_LIST.find((label) => SORT_MAP[label] === sortType)}
          onChoose={sortBy}
        />
      }
    >
      {services.size > 1 && (
        <ServiceChoice services={services} chosen={filterServiceIds} onChange={props.onFilterChange} />
      )}
      {hidesCases && (
        <p className={classes.warning}>
          <i className="fa fa-exclamation-triangle" aria-hidden="true" /> Some cases are not being shown because you
          have not selected all your services
        </p>
      )}
      <Loaded
        load={props.load}
        what="cases"
        onRetry={props.onRetry}
        isEmpty={items.isEmpty()}
        empty={
          <EmptyListNotice glyph={hidesCases ? "info-circle" : "thumbs-up"}>
            {hidesCases
              ? "There are no cases for the services that you have selected."
              : "Great! There are no more new referrals or dEvedude requests."}
          </EmptyListNotice>
        }
      >
        {items.map((item) => (
          <UnclaimedCase key={item.get("id")} item={item} user={user} sortType={sortType} onClaim={claim} />
        ))}
        {(count ?? 0) > items.size && <ShowMore load={props.moreLoad} onClick={showMore} />}
      </Loaded>
      {Boolean(recentlyClaimedCases?.get("count")) && <h3 className={classes.separator}>Recently claimed cases</h3>}
      {recentlyClaimedCases?.get("items")?.map((item) => (
        <ClaimedCase key={item.get("id")} item={item} user={user} sortType={sortType} />
      ))}
    </DashboardPanel>
  );
});

type ClaimCase = (id: Id) => void;

/**
 * Wraps the claim in a guard whose memory lives in this closure. A press that the guard turns down
 * dispatches nothing. If the claim comes back unsuccessful, a fresh guard takes its place, so the
 * user can try again at once instead of waiting out the 8 seconds. After a success the old guard
 * stays.
 */
function claimOnce(dispatch: Dispatch): ClaimCase {
  let isFirst = firstInAWhile(CLAIM_REST);
  return async (id) => {
    if (!isFirst(id)) return;
    const isClaimed = await dispatch(LiveCallActions.Actions.ClaimMessage(id));
    if (!isClaimed) isFirst = firstInAWhile(CLAIM_REST);
  };
}

type CaseProps = { item: Persistent<CaseListEntry>; user: MapOf<UserState>; sortType: SharedInboxSort };

const UnclaimedCase = memo(function UnclaimedCase({
  item,
  user,
  sortType,
  onClaim,
}: CaseProps & { onClaim: ClaimCase }) {
  const id = item.get("id");
  // Shared by the button and the card. The button calls it directly; the card's handler also stops
  // the event from going further up and tracks the click.
  const start = (): void => onClaim(id);
  const startFromCard = (event: MouseEvent): void => {
    event.stopPropagation();
    start();
    trackEvent("Claim case", { caseId: id });
  };
  return (
    <CaseCard
      item={item}
      user={user}
      sortType={sortType}
      showCaseType
      showPatient
      showId
      showUrgent
      showService
      onClick={startFromCard}
      actionButton={
        <Button type="primary" size="small" aria-label={`Start case ${id}`} onClick={start}>
          Start
        </Button>
      }
    />
  );
});

/**
 * Here for information only: the card is disabled and gets no click handler or button, and its
 * title says who claimed the case and when.
 */
const ClaimedCase = memo(function ClaimedCase({ item, user, sortType }: CaseProps) {
  const title = `Claimed by ${item.getIn(["specialist", "name"])} on ${dayjs(item.get("dateSpecialistAssigned")).format("DD/MM/YYYY HH:mm a")}`;
  return <CaseCard item={item} user={user} sortType={sortType} title={title} disabled showCaseType />;
});
