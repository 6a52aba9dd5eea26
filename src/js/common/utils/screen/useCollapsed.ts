import { useState } from "react";

export type Collapsing = {
  /** How the panel starts; later changes are not followed. */
  defaultCollapsed?: boolean;
  /** With each change of this the panel starts anew, and keeps what is in it. */
  startOver?: unknown;
  onExpanded?: () => void;
  onCollapsed?: () => void;
};

/** Whether a panel is folded away, and what folds or opens it. */
export function useCollapsed({
  defaultCollapsed = false,
  startOver,
  onExpanded,
  onCollapsed,
}: Collapsing): [collapsed: boolean, toggle: () => void] {
  const [collapsed, setCollapsed] = useState(defaultCollapsed);
  const [started, setStarted] = useState(startOver);
  if (started !== startOver) {
    setStarted(startOver);
    setCollapsed(defaultCollapsed);
  }
  const toggle = (): void => {
    setCollapsed(!collapsed);
    (collapsed ? onExpanded : onCollapsed)?.();
  };
  return [collapsed, toggle];
}
