import type { ReactElement, ReactNode } from "react";
import { FieldGroup } from "../../../../common/components/controls/FieldGroup";
import { ConfigurationField } from "../ConfigurationField";
import classes from "./settings.module.css";

type CheckboxGroupProps = {
  label: string;
  /** Under the boxes, about what is ticked; empty while there is nothing to tell. */
  notice?: string;
  children: ReactNode;
};

/** A setting that is a few things to tick. */
export function CheckboxGroup({ label, notice, children }: CheckboxGroupProps): ReactElement {
  return (
    <ConfigurationField>
      <FieldGroup label={label} className={classes.group}>
        <div className={classes.options}>{children}</div>
        {notice !== undefined && <div role="status">{notice}</div>}
      </FieldGroup>
    </ConfigurationField>
  );
}
