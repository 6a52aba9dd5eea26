/*
 * Shows by icon, class and `aria-pressed` whether `name` is notified; it keeps no state, so a
 * press only calls `onToggle` and the look changes once the parent passes a new `isNotified`.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { classNames } from "../../../common/utils/screen/styled";
import classes from "./RosterSettingsModal.module.css";

type NotifierToggleProps = { name: string; isNotified: boolean; onToggle: () => void };

export function NotifierToggle({ name, isNotified, onToggle }: NotifierToggleProps): ReactElement {
  return (
    <Button
      size="small"
      aria-pressed={isNotified}
      className={classNames(classes.notifier, isNotified && classes.notified)}
      icon={<i className={`fa ${isNotified ? "fa-check-circle" : "fa-circle-o"}`} aria-hidden="true" />}
      onClick={onToggle}
    >
      {name}
    </Button>
  );
}
