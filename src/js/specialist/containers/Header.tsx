import { memo, type ReactElement } from "react";
import { AccountHeader } from "../../common/components/frame/AccountHeader";
import { SectionButtons, type SectionButtonsProps } from "./SectionButtons";

type HeaderProps = SectionButtonsProps & { connected: boolean | undefined };

/** The bar at the top, with the specialist's account, their screens and the ways into the service's own pages. */
export const Header = memo(function Header({ connected, ...sections }: HeaderProps): ReactElement {
  return (
    <AccountHeader
      appId="specialist"
      user={sections.user}
      dispatch={sections.dispatch}
      connected={connected}
      buttons={<SectionButtons {...sections} />}
    />
  );
});
