import type { ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import type { StoreProps } from "../../common/immutable-store";
import { LiveCallActions } from "../actions/LiveCallActions";
import { Sidebar } from "../components/Sidebar";
import type { DoctorState } from "../store";
import type { Sections } from "./sections";

const { Cancel, MobileStartNewCase } = LiveCallActions.Actions;

type SidebarColumnProps = StoreProps<DoctorState> & { sections: Sections; clearSearch: () => void };

export function SidebarColumn({ store, dispatch, sections, clearSearch }: SidebarColumnProps): ReactElement {
  const livecall = store.get("livecall");
  const stats = store.get("stats");
  const startNewCase = (): void => {
    dispatch(MobileStartNewCase({ ifMobile: false }));
    dispatch(Cancel());
  };
  return (
    <Sidebar
      messagePeriod={store.get("messageList").get("period")}
      livecall={livecall.get("livecall") && !store.get("user").get("learningZone")}
      callCounts={stats.get("calls")}
      messageCounts={stats.get("messages")}
      statsRefreshing={stats.get("refreshing")}
      bookingInform={stats.get("bookingInform")}
      currentCall={livecall.get("call") ?? livecall.get("lastCall")}
      user={store.get("user")}
      disabled={store.get("ui").get("disableNavigation")}
      dispatch={dispatch}
      onNewCall={startNewCase}
      onSelectLiveCall={sections.openHome}
      onSelectMessagePeriod={sections.openPeriod}
      onSelectPatient={sections.openPatients}
      onClearPatientSearchBox={clearSearch}
      onShowImages={sections.openFiles}
      onShowCorrespondence={sections.openCorrespondence}
      onShowVirtualConsultations={sections.openVirtualConsultations}
      onHideSidebar={() => dispatch(UIActions.Actions.ToggleMenu())}
    />
  );
}
