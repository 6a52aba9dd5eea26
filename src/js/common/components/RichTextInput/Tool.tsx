/*
 * Draws a toolbar button that holds only an icon: in the primary style while active, in the plain
 * text style otherwise.
 */
import { Button } from "antd";
import type { ReactElement } from "react";

type ToolProps = { icon: string; title: string; active?: boolean; disabled?: boolean; onClick: () => void };

/** One of the buttons above the text. */
export function Tool({ icon, active, ...attributes }: ToolProps): ReactElement {
  return (
    <Button
      {...attributes}
      type={active ? "primary" : "text"}
      aria-pressed={active}
      icon={<i className={`fa fa-${icon}`} aria-hidden="true" />}
    />
  );
}
