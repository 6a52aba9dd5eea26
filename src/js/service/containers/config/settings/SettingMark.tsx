import { type PointerEvent, type ReactElement, type ReactNode, useState } from "react";
import { CustomTooltip } from "../../../../common/components/controls/CustomTooltip";
import { classNames } from "../../../../common/utils/screen/styled";
import classes from "./SettingMark.module.css";

/** Whether a node takes a setting from the node above it, or has one of its own. */
export type SettingState = { overriden?: boolean; inherited?: boolean };

type SettingMarkProps = SettingState & {
  as: "div" | "span";
  className?: string;
  /** What it marks, in the corner. */
  children: ReactNode;
};

/** It lies over the setting above, which may be pressed meanwhile. */
const TIP_STYLES = { root: { pointerEvents: "none" } } as const;

/** A setting that is both counts as the node's own. */
export function SettingMark({ as: Tag, className, overriden, inherited, children }: SettingMarkProps): ReactElement {
  const [isHovered, setHovered] = useState(false);
  const [isOnIcon, setOnIcon] = useState(false);
  const title = overriden ? "Overriden settings" : inherited ? "Inherited settings" : "";
  /** Icons in there tell something themselves, and so do their tips, which lie elsewhere on the page. */
  function lookForIcon({ target, currentTarget }: PointerEvent): void {
    const element = target as Element;
    setOnIcon(currentTarget.contains(element.closest("button")) || !currentTarget.contains(element));
  }
  return (
    <CustomTooltip
      title={title}
      open={title !== "" && isHovered && !isOnIcon}
      onOpenChange={setHovered}
      // Whoever only passes by isn't told. A tap that shows something sooner presses nothing on some phones.
      mouseEnterDelay={0.5}
      styles={TIP_STYLES}
    >
      <Tag className={classNames(classes.marked, className)} onPointerOver={lookForIcon}>
        {title && (
          <span role="img" aria-label={title} className={classNames(classes.mark, !overriden && classes.inherited)} />
        )}
        {children}
      </Tag>
    </CustomTooltip>
  );
}
