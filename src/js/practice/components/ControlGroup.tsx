/*
 * Switches a whole group of controls on or off with a single flag.
 */
import { ConfigProvider } from "antd";
import type { ReactElement, ReactNode } from "react";
import { classNames } from "../../common/utils/screen/styled";
import classes from "./ControlGroup.module.css";

type ControlGroupProps = { disabled: boolean; className?: string; children: ReactNode };

/** Controls that not everybody may use, the browser's own like the toolkit's. */
export function ControlGroup({ disabled, className, children }: ControlGroupProps): ReactElement {
  // A disabled fieldset covers the native controls within it, while antd's components take their
  // state from ConfigProvider, so both get the flag.
  return (
    <ConfigProvider componentDisabled={disabled}>
      <fieldset disabled={disabled} className={classNames(classes.group, className)}>
        {children}
      </fieldset>
    </ConfigProvider>
  );
}
