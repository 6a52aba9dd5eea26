import type { ReactElement, ReactNode, SyntheticEvent } from "react";
import { classNames, styled } from "../../utils/screen/styled";
import classes from "./blocks.module.css";

/** Stands for a value that the row does not have; a card leaves its cell out. */
export function NoValue(): ReactElement {
  return <div className="no-value"> - </div>;
}

export const Detail = styled("span", classes.detail);
export const Note = styled("div", classes.detail);

/** A line of text that is cut at the cell's edge. */
export const Line = styled("div", classes.line);

/** The same value is put differently where cases are cards. */
export const OnWideScreen = styled("div", classes.onWideScreen);
export const OnSmallScreen = styled("div", classes.onSmallScreen);

const ControlArea = styled("span", classes.control);
const keepFromRow = (event: SyntheticEvent): void => event.stopPropagation();

/** Around a control in a row, with what it opens: a click there is no click on the row. */
export function RowControl({ children }: { children: ReactNode }): ReactElement {
  return <ControlArea onClick={keepFromRow}>{children}</ControlArea>;
}

type GlyphProps = {
  /** A name of the material icon font, or a class of the other one ("fa-..."). */
  name: string;
  /** What it says; without it, what stands beside it says so. */
  label?: string;
  className?: string;
};

export function Glyph({ name, label, className }: GlyphProps): ReactElement {
  const isMaterial = !name.startsWith("fa-");
  const meaning = label ? { role: "img", "aria-label": label } : { "aria-hidden": true };
  return (
    <i {...meaning} className={classNames(isMaterial ? "material-icons" : `fa ${name}`, classes.glyph, className)}>
      {isMaterial && name}
    </i>
  );
}
