import { Button } from "antd";
import type { ReactElement } from "react";
import { classNames } from "../../common/utils/screen/styled";
import classes from "./TitleButton.module.css";

export type TitleButtonProps = {
  title: string;
  glyph: string;
  /** What it has opened is shown. */
  isActive?: boolean;
  className?: string;
  onClick: () => void;
};

/** A small one in a panel's heading. */
export function TitleButton({ title, glyph, isActive, className, onClick }: TitleButtonProps): ReactElement {
  return (
    <Button
      // A button of another type would be a new one, without the focus.
      type="text"
      size="small"
      className={classNames(isActive && classes.active, className)}
      title={title}
      aria-label={title}
      icon={<i className={`fa ${glyph}`} aria-hidden="true" />}
      onClick={onClick}
    />
  );
}
