import { Tabs, type TabsProps } from "antd";
import type { ReactElement } from "react";
import { DrawerButton } from "../../../common/components/DrawerButton";
import { ServiceHeadingRow } from "../../../common/components/ServiceHeadingRow";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import { isDesktop } from "../../../common/utils/device";
import { classNames } from "../../../common/utils/styled";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { SpecialistState } from "../../store";
import classes from "./IntermediateServiceDashboard.module.css";
import { IntermediateCompletedTable, IntermediateInboxTable, IntermediateMyCasesTable } from "./tables";

const { ChangeIntermediateData } = SpecialistDashboardActions.Actions;

const EVENTS: Record<string, string> = { inbox: "IS - Shared inbox", my: "IS - My cases" };

/** Where the members of a service that passes cases on share them out. */
export function IntermediateServiceDashboard(props: StoreProps<SpecialistState>): ReactElement | null {
  const { store, dispatch } = props;
  const service = store.get("dashboard").get("selectedService");
  if (!service) return null;

  const user = store.get("user");
  const tabs = store.get("dashboard").get("intermediate");
  const [inbox, myCases] = [tabs.get("inbox"), tabs.get("myCases")];
  const shared = { service, user, dispatch };
  const showTab = (activeKey: string): void => {
    dispatch(ChangeIntermediateData({ activeKey }));
    trackEvent(EVENTS[activeKey] ?? "IS - Completed cases");
  };

  return (
    <div className={classes.dashboard}>
      <ServiceHeadingRow service={service} user={user} dispatch={dispatch} />
      <StyledTabs
        activeKey={tabs.get("activeKey")}
        onChange={showTab}
        items={[
          {
            key: "inbox",
            label: `Shared inbox (${inbox.get("count") ?? 0})`,
            forceRender: true,
            children: <IntermediateInboxTable {...shared} data={inbox} />,
          },
          {
            key: "my",
            label: `My cases (${myCases.get("count") ?? 0})`,
            forceRender: true,
            children: <IntermediateMyCasesTable {...shared} data={myCases} />,
          },
          {
            key: "completed",
            label: "Completed cases",
            forceRender: true,
            children: (
              <IntermediateCompletedTable service={service} dispatch={dispatch} data={tabs.get("completedCases")} />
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

export function StyledTabs({ className, ...tabs }: TabsProps): ReactElement {
  return <Tabs type="card" animated={false} {...tabs} className={classNames(classes.tabs, className)} />;
}
