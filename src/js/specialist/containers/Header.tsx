/*
 * Turns the specialist's place into the sections of the bar and hands them on twice. AccountHeader
 * gets a list without the wide and the idle ones, while SectionButtons gets them all, flags
 * included, together with the invitation.
 */
import { memo, type ReactElement } from "react";
import { AccountHeader } from "../../common/components/frame/AccountHeader";
import type { Invitation } from "../../common/records/calls/Invitation";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { SectionButtons } from "./SectionButtons";
import { type Place, sectionsOf } from "./sections";
import { LIVE_CALL } from "./specialistScreens";

type HeaderProps = Place & {
  connected: boolean | undefined;
  isCalling: boolean;
  invitation: Persistent<Invitation> | null;
  dispatch: Dispatch;
};

/** The bar at the top, with the specialist's account, their screens and the ways into the service's own pages. */
export const Header = memo(function Header(props: HeaderProps): ReactElement {
  const { connected, isCalling, invitation, dispatch, ...place } = props;
  // Sections that aren't offered vanish, but one that leaves the screens stays visible and is
  // merely disabled during a call. The live call is idle while it is neither open nor invited to,
  // so an arriving invitation brings it back into the list.
  const sections = sectionsOf(place)
    .filter(({ offered }) => offered)
    .map((section) => ({
      ...section,
      disabled: section.leaves && isCalling,
      idle: section.title === LIVE_CALL && !section.active && !invitation,
    }));
  return (
    <AccountHeader
      appId="specialist"
      user={place.user}
      dispatch={dispatch}
      connected={connected}
      sections={sections.filter(({ wide, idle }) => !wide && !idle)}
      buttons={<SectionButtons sections={sections} invitation={invitation} dispatch={dispatch} />}
    />
  );
});
