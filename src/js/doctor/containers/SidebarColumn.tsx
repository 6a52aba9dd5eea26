/*
 * Feeds the sidebar from three slices of the page's state and turns its clicks into actions. The
 * counts come from the stats, the current call from the live call, and most openers from
 * sectionsOf, which is shared with other navigation. Nothing is kept here: a click dispatches, and
 * the result comes back as new props.
 */
import type { MapOf } from "immutable";
import { memo, type ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import type { StatsState } from "../../common/reducers/stats";
import type { UserState } from "../../common/reducers/user";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { LiveCallActions } from "../actions/LiveCallActions";
import { Sidebar } from "../components/frame/Sidebar";
import type { LiveCallState } from "../reducers/livecall/LiveCallState";
import { sectionsOf } from "./sections";

const { Cancel, MobileStartNewCase } = LiveCallActions.Actions;

type SidebarColumnProps = {
  user: MapOf<UserState>;
  /** The case list that is shown. */
  messagePeriod: string | null;
  livecall: MapOf<LiveCallState>;
  stats: MapOf<StatsState>;
  disabled: boolean;
  dispatch: Dispatch;
  clearSearch: () => void;
};

/**
 * memo compares the props by identity, so a render is skipped only while the maps, dispatch and
 * clearSearch stay the same objects. A clearSearch made anew by the parent on each render would
 * undo that.
 */
export const SidebarColumn = memo(function SidebarColumn(props: SidebarColumnProps): ReactElement {
  const { user, messagePeriod, livecall, stats, disabled, dispatch, clearSearch } = props;
  const sections = sectionsOf(dispatch);
  const startNewCase = (): void => {
    dispatch(MobileStartNewCase({ ifMobile: false }));
    dispatch(Cancel());
  };
  // In the learning zone the live call counts as absent, whatever the state says. The last call
  // stands in only when the present one is null or undefined.
  return (
    <Sidebar
      messagePeriod={messagePeriod}
      livecall={livecall.get("livecall") && !user.get("learningZone")}
      callCounts={stats.get("calls")}
      messageCounts={stats.get("messages")}
      statsRefreshing={stats.get("refreshing")}
      bookingInform={stats.get("bookingInform")}
      currentCall={livecall.get("call") ?? livecall.get("lastCall")}
      user={user}
      disabled={disabled}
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
});
