/*
 * Draws one header button for each section, in the order given. The wide and idle marks only
 * become CSS classes here, so every section passed in is rendered and the stylesheet settles how
 * the marks look.
 */
import type { ReactElement } from "react";
import { HeaderButton } from "../../common/components/frame/ModernHeaderBanner/HeaderButton";
import type { Invitation } from "../../common/records/calls/Invitation";
import { classNames } from "../../common/utils/screen/styled";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { InvitationPopover } from "./InvitationPopover";
import classes from "./SectionButtons.module.css";
import type { Section } from "./sections";
import { LIVE_CALL } from "./specialistScreens";

type SectionButtonsProps = {
  /** An idle one is of no use now: a phone has no room for it. */
  sections: (Section & { idle: boolean })[];
  invitation: Persistent<Invitation> | null;
  dispatch: Dispatch;
};

export function SectionButtons({ sections, invitation, dispatch }: SectionButtonsProps): ReactElement {
  return (
    <>
      {sections.map(({ title, icon, href, active, disabled, wide, idle }) => {
        // The title doubles as the React key, so no two sections may share one.
        const button = (
          <HeaderButton
            key={title}
            title={title}
            icon={icon}
            href={href}
            active={active}
            disabled={disabled}
            className={classNames(wide && classes.wide, idle && classes.idle)}
          />
        );
        // The live call button alone is wrapped in the popover for invitations. The match is by
        // title, so its section must use the LIVE_CALL constant. The popover repeats the key,
        // because it is then the outermost element of the list item.
        if (title !== LIVE_CALL) return button;
        return (
          <InvitationPopover key={title} invitation={invitation} dispatch={dispatch}>
            {button}
          </InvitationPopover>
        );
      })}
    </>
  );
}
