import type { ReactElement } from "react";
import { followLink } from "../../../utils/pages/history";
import { openPage } from "../../../utils/pages/openPage";
import type { MenuButtonProps } from "../../controls/MenuButton";
import classes from "./UserMenu.module.css";

/** One of the application's sections, as its button in the bar and its entry in a phone's menu show it. */
export type HeaderSection = {
  title: string;
  icon: ReactElement;
  href: string;
  /** It is shown now. */
  active?: boolean;
  disabled?: boolean;
  onClick?(): void;
};

/** The sections by name: their buttons have only icons, and a finger brings up no tooltips. */
export function sectionEntries(sections: HeaderSection[]): MenuButtonProps["items"] {
  return sections.map(({ title, icon, href, disabled, onClick }) => ({
    key: title,
    label: title,
    icon: (
      <span className={classes.sectionIcon} aria-hidden="true">
        {icon}
      </span>
    ),
    disabled,
    onClick: () => {
      onClick?.();
      if (href.startsWith("#")) followLink(href.slice(1));
      else openPage(href);
    },
  }));
}
