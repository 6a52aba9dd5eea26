/*
 * Draws one of the two arrow buttons beside the viewer's picture. `side` alone picks the class
 * names and the chevron, while the caller supplies the label for screen readers and decides what a
 * click does.
 */
import type { MouseEventHandler, ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./NavButton.module.css";

type NavButtonProps = { side: "prev" | "next"; label: string; onClick: MouseEventHandler };

/** Leads to the file before or after the one on show. */
export function NavButton({ side, label, onClick }: NavButtonProps): ReactElement {
  const isNext = side === "next";
  return (
    <button
      type="button"
      className={classNames(
        `ril-${side}-button`,
        classes.navButtons,
        isNext ? classes.navButtonNext : classes.navButtonPrev,
      )}
      aria-label={label}
      onClick={onClick}
    >
      <MaterialIcon name={isNext ? "chevron_right" : "chevron_left"} />
    </button>
  );
}
