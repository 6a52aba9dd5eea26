/*
 * Lays out the specialist's waiting work: the shared inbox, the worklist and, on a phone, the
 * rota. It reads each panel's data and loading state from the store and passes them down. Changes
 * to the inbox's sorting or services run the other way: they are dispatched to the store's filter,
 * and then the inbox is fetched again.
 */
import type { ReactElement } from "react";
import type { StoreProps } from "../../../common/immutable-store";
import type { SharedInboxSort } from "../../../common/records/cases/DashboardData";
import type { Id } from "../../../common/records/people/UserRecord";
import { loadOf } from "../../../common/reducers/loads";
import { useIsPhone } from "../../../common/utils/screen/useMediaQuery";
import { useSteadyProps } from "../../../common/utils/screen/useSteadyProps";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { SpecialistState } from "../../store";
import { IncompleteCases } from "./IncompleteCases";
import { RotaPanel } from "./RotaPanel";
import { UnclaimedCases } from "./UnclaimedCases";

const { ChangeSharedFilter, FetchDashboard, FetchDashboardFilter } = SpecialistDashboardActions.Actions;

/** The work that waits. */
export function HomeView({ store, dispatch }: StoreProps<SpecialistState>): ReactElement {
  const onPhone = useIsPhone();
  const dashboard = store.get("dashboard");
  const user = store.get("user");
  const filter = dashboard.get("sharedFilter");

  // Names the unclaimed cases and no other list. It carries neither sorting nor services, so both
  // have to be in the store before it is dispatched.
  const fetchSharedInbox = (): void => {
    dispatch(FetchDashboard({ unclaimedCases: true, refreshOnly: true, ifFetchService: false }));
  };
  // The two filter handlers keep the same order, first the change and then the fetch; the other
  // way round the request would be dispatched under the old choice. A retry changes nothing and is
  // just the fetch.
  const handlers = useSteadyProps({
    onSortChange(sort: { sortType: SharedInboxSort }) {
      dispatch(ChangeSharedFilter(sort));
      fetchSharedInbox();
    },
    onFilterChange(serviceIds: Id[]) {
      dispatch(FetchDashboardFilter(serviceIds));
      fetchSharedInbox();
    },
    onRetry: fetchSharedInbox,
  });

  // The rota needs both a phone and the right to manage the roster. The first load of a list and
  // the request for more of it have separate states, so each panel can tell them apart.
  return (
    <>
      {onPhone && dashboard.get("canManageRoster") && (
        <RotaPanel
          data={dashboard.get("rota")}
          filter={dashboard.get("filter")}
          load={loadOf(store, "dashboard.additionInfo")}
          dispatch={dispatch}
        />
      )}
      <UnclaimedCases
        unclaimedCases={dashboard.get("unclaimedCases")}
        load={loadOf(store, "dashboard.unclaimedCases")}
        moreLoad={loadOf(store, "dashboard.moreUnclaimedCases")}
        recentlyClaimedCases={dashboard.get("recentlyClaimedCases")}
        user={user}
        sortType={filter.get("sortType")}
        filterServiceIds={filter.get("filterServiceIds")}
        dispatch={dispatch}
        {...handlers}
      />
      <IncompleteCases
        data={dashboard.get("incompleteCases")}
        load={loadOf(store, "dashboard.incompleteCases")}
        moreLoad={loadOf(store, "dashboard.moreIncompleteCases")}
        user={user}
        dispatch={dispatch}
      />
    </>
  );
}
