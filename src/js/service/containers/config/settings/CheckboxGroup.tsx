import type { ReactElement, ReactNode } from "react";
import { FieldGroup } from "../../../../common/components/controls/FieldGroup";
import { ConfigurationField } from "../ConfigurationField";
import classes from "./settings.module.css";

/** A setting that is a few things to tick. */
export function CheckboxGroup({ label, children }: { label: string; children: ReactNode }): ReactElement {
  return (
    <ConfigurationField>
      <FieldGroup label={label} className={classes.group}>
        <div className={classes.options}>{children}</div>
      </FieldGroup>
    </ConfigurationField>
  );
}
