import { Button } from "antd";
import type { ReactElement } from "react";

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
      type={isActive ? "primary" : "text"}
      size="small"
      className={className}
      title={title}
      aria-label={title}
      icon={<i className={`fa ${glyph}`} aria-hidden="true" />}
      onClick={onClick}
    />
  );
}
