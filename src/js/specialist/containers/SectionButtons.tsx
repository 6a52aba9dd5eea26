import type { ReactElement } from "react";
import { HeaderButton } from "../../common/components/frame/ModernHeaderBanner/HeaderButton";
import type { Invitation } from "../../common/records/calls/Invitation";
import { classNames } from "../../common/utils/screen/styled";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { InvitationPopover } from "./InvitationPopover";
import classes from "./SectionButtons.module.css";
import { type Place, type Section, sectionsOf } from "./sections";
import { LIVE_CALL } from "./specialistScreens";

export type SectionButtonsProps = Place & {
  isCalling: boolean;
  invitation: Persistent<Invitation> | null;
  dispatch: Dispatch;
};

export function SectionButtons({ isCalling, invitation, dispatch, ...place }: SectionButtonsProps): ReactElement {
  const draw = ({ title, icon, href, active, leaves, wide }: Section): ReactElement => (
    <HeaderButton
      key={title}
      title={title}
      icon={icon}
      href={href}
      active={active}
      disabled={leaves && isCalling}
      className={classNames(wide && classes.wide, title === LIVE_CALL && !active && !invitation && classes.idle)}
    />
  );
  return (
    <>
      {sectionsOf(place)
        .filter(({ offered }) => offered)
        .map((section) =>
          section.title === LIVE_CALL ? (
            <InvitationPopover key={section.title} invitation={invitation} dispatch={dispatch}>
              {draw(section)}
            </InvitationPopover>
          ) : (
            draw(section)
          ),
        )}
    </>
  );
}
