/*
 * Draws the service's top bar from the user's place: sections that are not offered are dropped,
 * and the offered flag is taken off the others, as it only serves this choice and is no part of
 * what the bar receives.
 */
import { memo, type ReactElement } from "react";
import { AccountHeader } from "../../common/components/frame/AccountHeader";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { type Place, sectionsOf } from "./sections";

type HeaderProps = Place & { connected: boolean | undefined; dispatch: Dispatch };

/** The bar at the top, with the service's views. */
export const Header = memo(function Header({ connected, dispatch, ...place }: HeaderProps): ReactElement {
  return (
    <AccountHeader
      appId="service"
      user={place.user}
      dispatch={dispatch}
      connected={connected}
      sections={sectionsOf(place)
        .filter(({ offered }) => offered)
        .map(({ offered: _, ...section }) => section)}
    />
  );
});
