import { Button } from "antd";
import type { ReactElement } from "react";
import { firstClick } from "../../utils/screen/firstClick";
import { CustomTooltip } from "./CustomTooltip";
import classes from "./RowButton.module.css";

type RowButtonProps = {
  title: string;
  /** Of Font Awesome. */
  glyph: string;
  isMain?: boolean;
  /** Without it the button only tells why it can't be used. */
  onClick?: () => void;
};

/** An icon that does something with the row in which it stands. */
export function RowButton({ title, glyph, isMain, onClick }: RowButtonProps): ReactElement {
  return (
    // The buttons beside it can still be pressed.
    <CustomTooltip title={title} styles={{ root: { pointerEvents: "none" } }}>
      <Button
        size="small"
        type={isMain ? "primary" : "default"}
        className={onClick ? undefined : classes.unusable}
        aria-label={title}
        aria-disabled={!onClick}
        icon={<i className={`fa fa-${glyph}`} aria-hidden="true" />}
        onClick={firstClick(() => onClick?.())}
      />
    </CustomTooltip>
  );
}
