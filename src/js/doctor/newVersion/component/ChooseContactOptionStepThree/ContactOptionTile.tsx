import type { ReactElement, ReactNode } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { classNames } from "../../../../common/utils/screen/styled";
import classes from "../livecall.module.css";
import type { OfferedOption } from "./contactOptions";

type ContactOptionTileProps = {
  option: OfferedOption;
  /** Without it the option cannot be taken now. */
  onChoose?: () => void;
  /** Stands at the heading. */
  note?: ReactNode;
};

export function ContactOptionTile({ option, onChoose, note }: ContactOptionTileProps): ReactElement {
  const { icon, heading, line, remark, isFull } = option;
  return (
    <li className={classNames(classes.option, !onChoose && classes.disabled, isFull && classes.capacityReached)}>
      <button type="button" className={classes.tile} aria-disabled={!onChoose || isFull} onClick={onChoose}>
        <span className={classes.optionIcon}>
          <MaterialIcon name={icon} />
        </span>
        {heading}
        {/* The eye is spared these: heading and icon say enough. */}
        <span className="visually-hidden">
          {line} {remark}
        </span>
      </button>
      {note}
    </li>
  );
}
