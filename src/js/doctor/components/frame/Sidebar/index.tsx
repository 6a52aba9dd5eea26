/*
 * Lists the work areas with their counts and tells the parent which one was chosen; the parent
 * answers with new props. The current entry follows from two sources: the props say whether a case
 * list or the new-case view is shown, and a local section remembers which other view was opened by
 * click or address. The props win, so an entry for a view is marked only while neither of the
 * former is shown. Choosing a case list, the live call or a new case clears the section, so that
 * an old mark doesn't come back later. Clicks that no entry stops reach the outer area and hide
 * the menu.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type MouseEvent, type ReactElement, useEffect, useState } from "react";
import { ImageActions } from "../../../../common/actions/ImageActions";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { trackEvent } from "../../../../common/mixpanel";
import type { CaseCounts } from "../../../../common/records/cases/CaseCounters";
import type { CaseRecord } from "../../../../common/records/cases/CaseRecord";
import type { UserState } from "../../../../common/reducers/user";
import { firstClick } from "../../../../common/utils/screen/firstClick";
import { classNames } from "../../../../common/utils/screen/styled";
import { isAssistantDoctor } from "../../../../common/utils/session/assistants";
import { currentPractice } from "../../../../common/utils/session/currentOrganisation";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import type { Persistent } from "../../../../common/utils/store/persistent";
import classes from "./Sidebar.module.css";
import { SidebarEntry, type SidebarEntryProps } from "./SidebarEntry";

const { UpdateSearchFields } = ImageActions.Actions;

type SidebarProps = {
  /** The case list that is shown. */
  messagePeriod: string | null;
  /** The new-case view is shown. */
  livecall: boolean;
  callCounts: MapOf<CaseCounts>;
  messageCounts: MapOf<CaseCounts>;
  /**
   * Inbox, Awaiting response and Drafts show a spinner instead of their counts meanwhile; live
   * calls, files and bookings keep theirs.
   */
  statsRefreshing: boolean;
  /** A booking waits for the user's attention. */
  bookingInform: boolean;
  currentCall: Persistent<CaseRecord> | null | undefined;
  user: MapOf<UserState>;
  /** Something is being written that would be lost. */
  disabled: boolean;
  dispatch: Dispatch;
  onNewCall: () => void;
  onSelectLiveCall: () => void;
  onSelectMessagePeriod: (period: string) => void;
  onSelectPatient: () => void;
  onClearPatientSearchBox: () => void;
  onShowImages: () => void;
  onShowCorrespondence: () => void;
  onShowVirtualConsultations: () => void;
  onHideSidebar: () => void;
};

/** Views that are marked by the click or link that opened them; other entries follow from what is shown. */
type Section = "patients" | "images" | "correspondence" | "virtualConsultation";

/** Links, and steps back and forward, lead to these. */
const ADDRESSES: [start: string, Section][] = [
  ["#/patients", "patients"],
  ["#/correspondence", "correspondence"],
  ["#/virtualconsultations", "virtualConsultation"],
];

/**
 * The part of an entry that the two builders below supply; icon, count and the other marks are
 * added where the entry is rendered.
 */
type Destination = Pick<SidebarEntryProps, "label" | "current" | "locked" | "onSelect">;

/** The referrer's ways to the work areas, with what waits in each. */
export function Sidebar(props: SidebarProps): ReactElement {
  const { messagePeriod, livecall, callCounts, messageCounts, statsRefreshing, user, disabled, dispatch } = props;
  // The function itself is passed, so the address is read for the first render only; later changes
  // come through the listener below.
  const [section, setSection] = useState(sectionOfAddress);

  useEffect(() => {
    // An address that matches none of the known starts gives null and clears the mark, also that
    // of "My Files", which has no address in the list.
    const followAddress = (): void => setSection(sectionOfAddress());
    window.addEventListener("hashchange", followAddress);
    return () => window.removeEventListener("hashchange", followAddress);
  }, []);

  const startNewCase = (event: MouseEvent): void => {
    // Without this the click would also reach the outer area and hide the menu.
    event.stopPropagation();
    // It comes to where "Go back" was, and receives the second half of a double click there.
    if (event.detail > 1) return;
    trackClick("Start New Case");
    setSection(null);
    props.onNewCall();
  };

  // Unlike the other entries this one is neither tracked nor locked by its own handler; the entry
  // component holds back the click while the sidebar is disabled.
  const selectLiveCall = (): void => {
    setSection(null);
    props.onSelectLiveCall();
  };

  // Builds an entry whose mark depends on the props alone. With the period "drafts" and no
  // new-case view, "Drafts" is current; once the new-case view is shown, no case list is.
  const caseList = (period: string, label: string): Destination => ({
    label,
    current: !livecall && messagePeriod === period,
    locked: disabled,
    onSelect() {
      trackClick(label);
      // Otherwise the view that was opened before would be marked again as soon as the parent sets
      // the period back to null.
      setSection(null);
      props.onSelectMessagePeriod(period);
    },
  });

  // Builds an entry for a view that the parent doesn't report through the props, so the click has
  // to remember it.
  const view = (name: Section, label: string, open: () => void): Destination => ({
    label,
    // The mark waits while a case list or the new-case view is still, or again, in front.
    current: section === name && !messagePeriod && !livecall,
    locked: disabled,
    onSelect() {
      trackClick(label);
      // For "My Files" this is the only source of the mark; the other views can also get theirs
      // from the address.
      setSection(name);
      open();
    },
  });

  // The search fields are updated before the parent is asked to show the files.
  const openFiles = (): void => {
    dispatch(UpdateSearchFields({ origin: true }));
    props.onShowImages();
  };

  const openPatients = (): void => {
    props.onSelectPatient();
    props.onClearPatientSearchBox();
  };

  // Adds messages and calls, and a counter that is missing is taken as 0: 3 unread messages and 2
  // unread calls show 5, and before any counters have come the sum is 0, which shows no badge.
  const countBoth = (state: "unread" | "outstanding"): number =>
    (messageCounts.get(state) ?? 0) + (callCounts.get(state) ?? 0);
  // At 0 the whole entry is left out, not just its badge; the same goes for bookings.
  const liveCalls = callCounts.get("live") ?? 0;
  const bookings = messageCounts.get("bookings") ?? 0;
  // Assistants are left with live calls, drafts and, if their account has the experimental
  // features, correspondence.
  const isReferrer = !isAssistantDoctor(user);

  // Locked entries let their clicks pass to the outer area, so while something is being written
  // such a click does no more than close the menu.
  return (
    // The second half of a double click on an entry falls on the free area, while the menu slides away.
    // biome-ignore lint/a11y/noStaticElementInteractions: the free area only closes what the menu button closes too
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div className={classNames(classes.column, disabled && classes.locked)} onClick={firstClick(props.onHideSidebar)}>
      <nav className={classes.menu} aria-label="Work areas">
        <Button type="primary" size="large" block icon={<MaterialIcon name="launch" />} onClick={startNewCase}>
          Start New Case
        </Button>
        <ul className={classes.entries}>
          {liveCalls > 0 && (
            <SidebarEntry
              icon="phone"
              label={isCallBackWaiting(props) ? "Call Back waiting" : "Live Call"}
              count={liveCalls}
              current={livecall}
              locked={disabled}
              onSelect={selectLiveCall}
            />
          )}
          {isReferrer && (
            <>
              <SidebarEntry
                {...caseList("completed", "Inbox")}
                icon="inbox"
                count={countBoth("unread")}
                refreshing={statsRefreshing}
              />
              <SidebarEntry
                {...caseList("outstanding", "Awaiting response")}
                icon="send"
                count={countBoth("outstanding")}
                refreshing={statsRefreshing}
              />
            </>
          )}
          <SidebarEntry
            {...caseList("drafts", "Drafts")}
            icon="drafts"
            count={messageCounts.get("drafts")}
            refreshing={statsRefreshing}
          />
          {isReferrer && (
            <SidebarEntry
              {...view("images", "My Files", openFiles)}
              icon="photo_library"
              count={user.get("unreadFilesCount")}
            />
          )}
          {isReferrer && hasVirtualConsultations(user) && (
            <SidebarEntry
              {...view("virtualConsultation", "Virtual Consultations", props.onShowVirtualConsultations)}
              icon="video_call"
            />
          )}
          {user.get("canUseExperimentalFeatures") && (
            <SidebarEntry {...view("correspondence", "Correspondence", props.onShowCorrespondence)} icon="sms" />
          )}
          {isReferrer && <SidebarEntry {...view("patients", "Patients", openPatients)} icon="people_outline" />}
          {isReferrer && bookings > 0 && (
            <SidebarEntry
              {...caseList("bookings", "My Bookings")}
              icon="event_note"
              count={bookings}
              blinking={props.bookingInform}
            />
          )}
        </ul>
      </nav>
    </div>
  );
}

/**
 * The visible label is part of the event name, so rewording an entry also changes what is tracked.
 */
function trackClick(label: string): void {
  trackEvent(`GP Sidebar - ${label}`);
}

/**
 * Compares only the start, so "#/patients/12" gives "patients". Without a match the empty array
 * leaves the section undefined, which becomes null.
 */
function sectionOfAddress(): Section | null {
  const [, section] = ADDRESSES.find(([start]) => window.location.hash.startsWith(start)) ?? [];
  return section ?? null;
}

/**
 * A current call decides alone: if it was called back and answered, the label is "Live Call" even
 * when the counter still has a call-back. The counter is asked only when there is no current call.
 */
function isCallBackWaiting({ currentCall, callCounts }: Pick<SidebarProps, "currentCall" | "callCounts">): boolean {
  if (!currentCall) return Boolean(callCounts.get("callback"));
  return Boolean(currentCall.get("callback") && !currentCall.get("callbackAnswered"));
}

/**
 * Without a current practice the entry is shown; with one, a flag that is missing or false hides
 * it.
 */
function hasVirtualConsultations(user: MapOf<UserState>): boolean {
  const practice = currentPractice(user);
  return practice ? Boolean(practice.get("enabledVirtualConsultation")) : true;
}
