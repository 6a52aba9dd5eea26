import { Button } from "antd";
import type { ReactElement } from "react";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./ReportPreview.module.css";

type BarButtonProps = {
  icon: string;
  title: string;
  /** For one that turns something on and off. */
  pressed?: boolean;
  onClick: () => void;
};

/** An icon in the bar above a case; its title says what it does. */
export function BarButton({ icon, title, pressed, onClick }: BarButtonProps): ReactElement {
  return (
    <Button
      type="text"
      className={pressed ? classes.pressed : undefined}
      icon={<MaterialIcon name={icon} />}
      title={title}
      aria-label={title}
      aria-pressed={pressed}
      onClick={onClick}
    />
  );
}
