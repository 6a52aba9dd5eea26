import { useState } from "react";

export type Collapsing = {
  /** How the panel starts; later changes are not followed. */
  defaultCollapsed?: boolean;
  onExpanded?: () => void;
  onCollapsed?: () => void;
};

/** Whether a panel is folded away, and what folds or opens it. */
export function useCollapsed({
  defaultCollapsed = false,
  onExpanded,
  onCollapsed,
}: Collapsing): [collapsed: boolean, toggle: () => void] {
  const [collapsed, setCollapsed] = useState(defaultCollapsed);
  const toggle = (): void => {
    setCollapsed(!collapsed);
    (collapsed ? onExpanded : onCollapsed)?.();
  };
  return [collapsed, toggle];
}
