/*
 * Draws one tile of the tutorials page, a button with an icon and a label; what a click opens is
 * up to the page that passes `onClick`.
 */
import type { ReactElement } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { classNames } from "../../../../common/utils/screen/styled";
import classes from "./LearningZone.module.css";

type TutorialProps = {
  label: string;
  /** The name of a Material icon. */
  icon: string;
  /** A class that colours the tile. */
  tint?: string;
  onClick: () => void;
};

/**
 * The label has to stay the last child, since the test of the page reads it there. Without a
 * `tint` the tile keeps the plain look of its class.
 */
export function Tutorial({ label, icon, tint, onClick }: TutorialProps): ReactElement {
  return (
    <button type="button" className={classNames(classes.tile, tint)} onClick={onClick}>
      <MaterialIcon name={icon} className={classes.picture} />
      {label}
    </button>
  );
}
