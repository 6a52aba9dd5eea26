/*
 * Lays out the dashboard from the store: the heading of the service and three tabs, each with its
 * own state and its own load. Until a service is selected, only the state of its loading is shown,
 * with a retry. The tabs are rendered even while hidden, so their tables exist from the start and
 * not from the first click. Which tab is active is kept in the store; a click dispatches the new
 * key, which comes back as a prop.
 */
import type { ReactElement } from "react";
import { DrawerButton } from "../../../common/components/DrawerButton";
import { ServiceHeadingRow } from "../../../common/components/frame/ServiceHeadingRow";
import { CaseTabs } from "../../../common/components/lists/FilteredCases/CaseTabs";
import { Loaded } from "../../../common/components/lists/Loaded";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import { loadOf } from "../../../common/reducers/loads";
import { isDesktop } from "../../../common/utils/screen/device";
import type { Persistent } from "../../../common/utils/store/persistent";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { IntermediateTabState } from "../../reducers/dashboard/DashboardState";
import type { SpecialistState } from "../../store";
import classes from "./IntermediateServiceDashboard.module.css";
import { IntermediateCompletedTable, IntermediateInboxTable, IntermediateMyCasesTable } from "./tables";

const { ChangeIntermediateData, FetchDashboardService } = SpecialistDashboardActions.Actions;

/**
 * The completed tab has no entry, because its event is the fallback in `showTab`.
 */
const EVENTS: Record<string, string> = { inbox: "IS - Shared inbox", my: "IS - My cases" };

/** Where the members of a service that passes cases on share them out. */
export function IntermediateServiceDashboard(props: StoreProps<SpecialistState>): ReactElement {
  // `props` is also kept whole, as the drawer button at the end gets all of it.
  const { store, dispatch } = props;
  const service = store.get("dashboard").get("selectedService");
  const tabs = store.get("dashboard").get("intermediate");
  // Without a service there is nothing to pass to the heading or to the tables, so this return
  // must come before they are built. Once there is one, its load is no longer looked at, and each
  // tab answers for its own.
  if (!service) {
    const load = loadOf(store, "service");
    return <Loaded load={load} what="service" onRetry={() => dispatch(FetchDashboardService())} />;
  }

  const user = store.get("user");
  const [inbox, myCases] = [tabs.get("inbox"), tabs.get("myCases")];
  // For the two tables of waiting cases. The completed one takes no `user`, so it gets its props
  // one by one.
  const shared = { service, user, dispatch };
  // `activeKey` is one of the keys given to the items below. A renamed key must also be renamed in
  // `EVENTS`, or its clicks are counted as completed cases.
  const showTab = (activeKey: string): void => {
    dispatch(ChangeIntermediateData({ activeKey }));
    trackEvent(EVENTS[activeKey] ?? "IS - Completed cases");
  };

  return (
    <div className={classes.dashboard}>
      <ServiceHeadingRow service={service} user={user} dispatch={dispatch} />
      <CaseTabs
        activeKey={tabs.get("activeKey")}
        onChange={showTab}
        items={[
          {
            key: "inbox",
            label: `Shared inbox${numberOf(inbox)}`,
            forceRender: true,
            children: <IntermediateInboxTable {...shared} data={inbox} load={loadOf(store, "intermediate.inbox")} />,
          },
          {
            key: "my",
            label: `My cases${numberOf(myCases)}`,
            forceRender: true,
            children: (
              <IntermediateMyCasesTable {...shared} data={myCases} load={loadOf(store, "intermediate.myCases")} />
            ),
          },
          {
            key: "completed",
            label: "Completed cases",
            forceRender: true,
            children: (
              <IntermediateCompletedTable
                service={service}
                dispatch={dispatch}
                data={tabs.get("completedCases")}
                load={loadOf(store, "intermediate.completedCases")}
              />
            ),
          },
        ]}
      />
      {!isDesktop() && (
        <DrawerButton
          {...props}
          autoShow
          callDisabled
          smsDisabled
          videoCallDisabled
          imageRequestDisabled
          dictationDisabled
          transportDisabled
        />
      )}
    </div>
  );
}

/**
 * The ending of a tab's label: a count of 1 gives "Shared inbox (1)", and an unknown count leaves
 * "Shared inbox".
 */
function numberOf(tab: Persistent<IntermediateTabState>): string {
  const count = tab.get("count");
  // Compared with `undefined` and not tested for truth, so that an inbox known to be empty shows "
  // (0)".
  return count === undefined ? "" : ` (${count})`;
}
