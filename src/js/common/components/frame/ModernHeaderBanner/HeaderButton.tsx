import { Button, type ButtonProps, Tooltip } from "antd";
import type { ReactElement } from "react";
import { classNames, styled } from "../../../utils/screen/styled";
import classes from "./HeaderButton.module.css";

type HeaderButtonProps = ButtonProps & {
  /** Leads to the section that is shown now. */
  active?: boolean;
};

/** Leads to one section of the application; its title is a tooltip and what a screen reader says. */
export function HeaderButton({ title, active, className, ...attributes }: HeaderButtonProps): ReactElement {
  return (
    // The tabs below it can still be pressed.
    <Tooltip title={title} placement="bottom" styles={{ root: { pointerEvents: "none" } }}>
      <Button
        type="text"
        aria-label={title}
        aria-current={active ? "page" : undefined}
        {...attributes}
        className={classNames(classes.button, active && classes.active, className)}
      />
    </Tooltip>
  );
}

/** A short caption in place of an icon. */
export const HeaderButtonText = styled("span", classes.text);

/** A count beside an icon. */
export const NumberBadge = styled("span", classes.badge);
