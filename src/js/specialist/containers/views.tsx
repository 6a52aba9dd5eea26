/*
 * Maps each view name to the component that fills the work area. Most screens are imported
 * dynamically, whereas Dashboard is part of this module's static imports. Simple entries only add
 * a breadcrumb or a prop; Home, RotaPlace and CasePanel first look at the store to decide what to
 * render. All of them receive the same store and dispatch.
 */
import { Fragment, type ReactElement } from "react";
import { ScreenHeading } from "../../common/components/frame/ScreenHeading";
import type { Views } from "../../common/components/frame/ShownView";
import { Loaded, Waiting } from "../../common/components/lists/Loaded";
import { laterPanel } from "../../common/components/lists/laterPanel";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { letterheadOf } from "../../common/utils/cases/letterhead";
import { later } from "../../common/utils/pages/later";
import { SpecialistScheduleActions } from "../actions/SpecialistScheduleActions";
import { Dashboard } from "../components/Dashboard";
import type { SpecialistState } from "../store";
import { isIntermediate } from "../utils/isIntermediate";

const SpecialistMessagesView = laterPanel(
  async () => (await import("../components/SpecialistMessagesView")).SpecialistMessagesView,
);
const SpecialistCallPanel = laterPanel(
  async () => (await import("../components/SpecialistCallPanel")).SpecialistCallPanel,
);
const NoCallPanel = laterPanel(async () => (await import("../components/NoCallPanel")).NoCallPanel);
const SpecialistSchedulePanel = laterPanel(
  async () => (await import("../components/Schedules")).SpecialistSchedulePanel,
);
const IntermediateServiceDashboard = laterPanel(
  async () => (await import("../components/IntermediateServiceDashboard")).IntermediateServiceDashboard,
);
const Place = later(async () => (await import("./Place")).Place);
const Correspondence = laterPanel(
  async () => (await import("../../common/components/patients/Correspondence")).Correspondence,
);
const ImageLibrary = laterPanel(async () => (await import("../../doctor/components/files/ImageLibrary")).ImageLibrary);
const LearningZone = laterPanel(async () => (await import("../../doctor/components/frame/LearningZone")).LearningZone);
const VirtualConsultations = laterPanel(
  async () => (await import("../../common/components/calls/VirtualConsultations")).VirtualConsultations,
);

type Props = StoreProps<SpecialistState>;

/** The specialist's work areas. */
export const views: Views<SpecialistState> = {
  none: Home,
  dashboard: Home,
  call: CasePanel,
  // A null period means that no list is chosen. The list reducers set it to null when schedules
  // arrive and to "outstanding" when a completed call is opened, so the view waits until there is
  // a period to show.
  messagelist: (props) =>
    props.store.get("messageList").get("period") ? <SpecialistMessagesView {...props} /> : <Waiting />,
  images: (props) => (
    <>
      <Place name="My Files" />
      <ImageLibrary {...props} disableNewCase />
    </>
  ),
  schedules: (props) => (
    <>
      <Place name="My rota" />
      <RotaPlace {...props} />
    </>
  ),
  // The sender is worked out from the user at each render, so it follows a change of the user
  // record.
  correspondence: (props) => (
    <>
      <Place name="Correspondence" />
      <Correspondence {...props} sender={letterheadOf(props.store.get("user"))} />
    </>
  ),
  virtualConsultation: (props) => (
    <>
      <Place name="Virtual Consultations" />
      <VirtualConsultations {...props} />
    </>
  ),
  learningZone: (props) => <LearningZone {...props} />,
};

/** Until the first view has opened, only the inbox of an intermediate service is there. */
function Home(props: Props): ReactElement {
  // Tested before the view, so an intermediate user gets this dashboard with or without an open
  // view. Everybody else waits until there is one.
  if (isIntermediate(props.store.get("user"))) return <IntermediateServiceDashboard {...props} />;
  return props.store.get("ui").get("view") ? <Dashboard {...props} /> : <Waiting />;
}

/**
 * Loaded stands between the store and the schedule panel: it is given the state of the load named
 * "rota" and a way to repeat it.
 */
function RotaPlace(props: Props): ReactElement {
  const { store, dispatch } = props;
  const rota = store.get("schedules");
  // A retry asks for the period and week the store holds, so somebody who had moved to another
  // week is not taken back to the current one.
  const week = { period: rota.get("period"), weekOf: rota.get("weekOf") };
  const retry = (): void => {
    dispatch(SpecialistScheduleActions.Actions.FetchSchedules(week));
  };
  return (
    <Loaded load={loadOf(store, "rota")} what="rota" onRetry={retry}>
      <SpecialistSchedulePanel {...props} />
    </Loaded>
  );
}

/** Nothing that was begun on one case passes on to another. The end of its call must not interrupt who is typing. */
function CasePanel(props: Props): ReactElement {
  const livecall = props.store.get("livecall");
  // A live call wins over an opened case. With neither, the value is falsy and NoCallPanel is
  // shown, under the heading "Live call".
  const shown = livecall.get("livecall") ? "live" : livecall.get("openedCall") && "opened";
  // The key is the id of the call. Another id remounts everything beneath, which clears what was
  // typed for the previous case. When a live call ends and the same case stays open as a report,
  // the id and the panel's place in the tree are unchanged, so only the heading differs and the
  // typed text survives.
  return (
    <Fragment key={livecall.get("call")?.get("id")}>
      <ScreenHeading className="visually-hidden">{shown === "opened" ? "Case report" : "Live call"}</ScreenHeading>
      {shown ? <SpecialistCallPanel {...props} /> : <NoCallPanel />}
    </Fragment>
  );
}
