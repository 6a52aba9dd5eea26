import type { ButtonHTMLAttributes, ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./ToolbarButton.module.css";

type ToolbarButtonProps = Omit<ButtonHTMLAttributes<HTMLButtonElement>, "type"> & {
  icon: string;
  /** What it does, also shown when the pointer rests on it. */
  title: string;
  active?: boolean;
};

/** A button in the viewer's toolbar. */
export function ToolbarButton({ icon, active, className, ...attributes }: ToolbarButtonProps): ReactElement {
  return (
    <button
      {...attributes}
      type="button"
      aria-label={attributes.title}
      aria-pressed={active}
      className={classNames(classes.toolbarButton, active && classes.active, className)}
    >
      <MaterialIcon name={icon} />
    </button>
  );
}

type ControlProps = Pick<ToolbarButtonProps, "onClick" | "disabled" | "style" | "active">;

export function RotateButton({ onClick }: Pick<ControlProps, "onClick">): ReactElement {
  return <ToolbarButton icon="rotate_right" title="Rotate" onClick={onClick} />;
}

export function SwitchSensitiveButton({ disabled, onClick, style }: Omit<ControlProps, "active">): ReactElement {
  return (
    <ToolbarButton
      icon="visibility_off"
      title="Flag as sensitive"
      style={style}
      // It is disabled by being pressed, and would take the keys of the viewer with it.
      aria-disabled={disabled}
      onClick={disabled ? undefined : onClick}
    />
  );
}

/** Marks a file as one that shows who the patient is. */
export function TogglePidButton({ active, disabled, onClick }: Omit<ControlProps, "style">): ReactElement {
  const state = `This file ${active ? "contains" : "does not contain"} PID`;
  const change = `${active ? "Unflag" : "Flag"} the file as containing${active ? " no" : ""} PID`;
  return (
    <ToolbarButton
      icon="warning"
      title={disabled ? state : change}
      active={active ?? false}
      disabled={disabled}
      onClick={onClick}
    />
  );
}
