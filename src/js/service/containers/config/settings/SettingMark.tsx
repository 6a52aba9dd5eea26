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
  const [isQuiet, setQuiet] = useState(false);
  const title = overriden ? "Overriden settings" : inherited ? "Inherited settings" : "";
  /**
   * Icons in there tell something themselves, and so do their tips, which lie elsewhere on the page. After a finger the
   * tip would stay, over what is pressed next: for that only the mark has one.
   */
  function lookForIcon({ target, currentTarget, pointerType }: PointerEvent): void {
    const element = target as Element;
    const isIcon = currentTarget.contains(element.closest("button")) || !currentTarget.contains(element);
    setQuiet(isIcon || (pointerType === "touch" && element.role !== "img"));
  }
  /**
   * While no tip is open the toolkit doesn't tell of it: the next one would open by itself, and stay. What a finger has
   * opened goes with the next tap.
   */
  function leave({ pointerType }: PointerEvent): void {
    if (isQuiet || pointerType !== "touch") setHovered(false);
  }
  return (
    <CustomTooltip
      title={title}
      open={title !== "" && isHovered && !isQuiet}
      onOpenChange={setHovered}
      // Whoever only passes by isn't told. A tap that shows something sooner presses nothing on some phones.
      mouseEnterDelay={0.5}
      styles={TIP_STYLES}
    >
      <Tag className={classNames(classes.marked, className)} onPointerOver={lookForIcon} onPointerLeave={leave}>
        {title && (
          <span role="img" aria-label={title} className={classNames(classes.mark, !overriden && classes.inherited)} />
        )}
        {children}
      </Tag>
    </CustomTooltip>
  );
}
