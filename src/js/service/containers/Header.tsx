import { memo, type ReactElement } from "react";
import { AccountHeader } from "../../common/components/frame/AccountHeader";
import { HeaderButton } from "../../common/components/frame/ModernHeaderBanner/HeaderButton";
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
      buttons={sectionsOf(place)
        .filter(({ offered }) => offered)
        .map(({ offered: _, ...button }) => <HeaderButton key={button.title} {...button} />)}
    />
  );
});
