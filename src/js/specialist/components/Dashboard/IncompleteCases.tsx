/*
 * Draws the worklist, one card per case with a way to complete it. A refresh brings just the first
 * cases, while the count covers all of them, and a button to fetch the rest appears where the two
 * differ. The panel dispatches its requests and draws whatever list the store then holds; opening
 * a case is a change of address, done by each row itself.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type MouseEvent, memo } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { Loaded } from "../../../common/components/lists/Loaded";
import { trackEvent } from "../../../common/mixpanel";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { Load } from "../../../common/reducers/loads";
import type { UserState } from "../../../common/reducers/user";
import { followLink } from "../../../common/utils/pages/history";
import { path } from "../../../common/utils/server/path";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { DashboardState } from "../../reducers/dashboard";
import { isToBeDialled } from "../../utils/isToBeDialled";
import { CaseCard } from "../CaseCard";
import { ShowMore } from "./ShowMore";
import { withCount } from "./withCount";

/** As many as a refresh brings. */
const FIRST_CASES = 2;

/**
 * The two states belong to different requests: load decides whether the list is shown at all,
 * moreLoad concerns just the button below it.
 */
type IncompleteCasesProps = {
  data: DashboardState["incompleteCases"];
  load: Load;
  moreLoad: Load;
  user: MapOf<UserState>;
  dispatch: Dispatch;
};

/** The worklist: what the specialist has taken on and not reported yet. */
export const IncompleteCases = memo(function IncompleteCases(props: IncompleteCasesProps) {
  const { data, load, moreLoad, user, dispatch } = props;
  const items = data.get("items");
  const count = data.get("count");
  const showMore = (): void => {
    dispatch(SpecialistDashboardActions.Actions.FetchMoreIncompleteCases());
  };
  // Asks for the worklist alone, as a refresh, so the list starts again with its first cases.
  const retry = (): void => {
    dispatch(SpecialistDashboardActions.Actions.FetchSpecialistAllData({ incompleteCases: { refreshOnly: true } }));
  };
  // A count of 0 folds the panel; an unknown count does not. The button for more needs a count
  // above 2 and exactly 2 cases shown: with 5 counted and 2 shown it is there, and it goes once
  // further cases are listed. With 2 counted, or no count yet, which is taken as 0, it is absent.
  return (
    <DashboardPanel
      title={withCount("My worklist", count)}
      collapsible
      defaultCollapsed={count === 0}
      startOver={count}
    >
      <Loaded
        load={load}
        what="cases"
        onRetry={retry}
        isEmpty={items.isEmpty()}
        empty={<EmptyListNotice glyph="thumbs-up">Great! You don't have any outstanding cases.</EmptyListNotice>}
      >
        {items.map((item) => (
          <IncompleteCase key={item.get("id")} item={item} user={user} />
        ))}
        {(count ?? 0) > FIRST_CASES && items.size === FIRST_CASES && <ShowMore load={moreLoad} onClick={showMore} />}
      </Loaded>
    </DashboardPanel>
  );
});

type IncompleteCaseProps = { item: Persistent<CaseListEntry>; user: MapOf<UserState> };

/**
 * Drawn again only when its item or user is another object than before, so a change to one case
 * leaves the other rows alone. It is defined below its use, which works because IncompleteCases
 * reads it when rendering, after the module has run.
 */
const IncompleteCase = memo(function IncompleteCase({ item, user }: IncompleteCaseProps) {
  const id = item.get("id");
  // Used twice: for the click on the card and, with a hash in front, as the button's link.
  const address = path`/cases/${id}`;
  // The click is kept from elements around the card, then the address changes and the opening is
  // tracked under the case's number.
  const open = (event: MouseEvent): void => {
    event.stopPropagation();
    followLink(address);
    trackEvent("Open case", { caseId: id });
  };
  // The type is shown just for a case that is still to be dialled. That check takes a plain
  // object, so the store's item is converted first. Having an href, the button is a real link,
  // with the case number in its accessible name to tell the rows apart.
  return (
    <CaseCard
      item={item}
      user={user}
      showPatient
      showId
      showCaseType={isToBeDialled(plain<CaseListEntry>(item))}
      showUrgent
      showService
      onClick={open}
      actionButton={
        <Button type="primary" size="small" aria-label={`Complete case ${id}`} href={`#${address}`}>
          Complete
        </Button>
      }
    />
  );
});
