import type { MouseEvent, ReactElement } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { classNames } from "../../../../common/utils/screen/styled";
import classes from "./Sidebar.module.css";

export type SidebarEntryProps = {
  icon: string;
  label: string;
  count?: number | null;
  /** The count is being fetched. */
  refreshing?: boolean;
  /** The user is to notice it at once, unless it is shown. */
  blinking?: boolean;
  current: boolean;
  locked: boolean;
  onSelect: () => void;
};

export function SidebarEntry(entry: SidebarEntryProps): ReactElement {
  const { icon, label, count, refreshing, blinking, current, locked, onSelect } = entry;

  // A locked entry is no more than the free area around it.
  const select = (event: MouseEvent): void => {
    if (locked) return;
    event.stopPropagation();
    onSelect();
  };

  return (
    <li>
      <button
        type="button"
        className={classNames(classes.entry, current && classes.current, blinking && !current && classes.blinking)}
        aria-current={current ? "page" : undefined}
        aria-disabled={locked}
        onClick={select}
      >
        <MaterialIcon name={icon} />
        <span className={classes.label}>{label}</span>
        {refreshing ? <StatsLoading /> : count ? <span className={classes.badge}>{count}</span> : null}
      </button>
    </li>
  );
}

/** In place of a count that is being fetched. */
function StatsLoading(): ReactElement {
  return <i className={`fa fa-circle-o-notch fa-spin ${classes.loading}`} aria-hidden="true" />;
}
