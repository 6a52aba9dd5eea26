import { Button } from "antd";
import type { ReactElement } from "react";
import { classNames } from "../../common/utils/screen/styled";
import { useIsPhone } from "../../common/utils/screen/useMediaQuery";
import classes from "./TitleButton.module.css";

export type TitleButtonProps = {
  title: string;
  glyph: string;
  /** Beside the glyph, where there is room. */
  showsTitle?: boolean;
  /** What it has opened is shown. */
  isActive?: boolean;
  className?: string;
  onClick: () => void;
};

/** A small one in a panel's heading. */
export function TitleButton(props: TitleButtonProps): ReactElement {
  const { title, glyph, showsTitle, isActive, className, onClick } = props;
  const isNamed = !useIsPhone() && showsTitle;
  return (
    <Button
      // A button of another type would be a new one, without the focus.
      type="text"
      size="small"
      className={classNames(isActive && classes.active, className)}
      title={isNamed ? undefined : title}
      aria-label={title}
      icon={<i className={`fa ${glyph}`} aria-hidden="true" />}
      onClick={onClick}
    >
      {isNamed && title}
    </Button>
  );
}
