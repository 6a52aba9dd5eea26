/*
 * A multiple select for somebody's roles at one organisation, which hands its caller the whole new
 * list at each change.
 */
import { Empty } from "antd";
import type { ReactElement } from "react";
import { OptionSelect } from "../../../common/components/controls/OptionSelect";
import classes from "./UserPanel.module.css";

type RolesSelectProps<Role extends string> = {
  /** Whose roles they are. */
  label: string;
  options: { value: Role; label: string }[];
  value: Role[];
  disabled?: boolean;
  onChange: (roles: Role[]) => void;
};

/**
 * The label goes only into the accessible name, "Roles: " and the label. With no options, the open
 * list says so in words.
 */
export function RolesSelect<Role extends string>({ label, ...choice }: RolesSelectProps<Role>): ReactElement {
  return (
    <OptionSelect<Role[]>
      {...choice}
      mode="multiple"
      className={classes.roles}
      aria-label={`Roles: ${label}`}
      placeholder="Select roles"
      showSearch={false}
      notFoundContent={<Empty image={Empty.PRESENTED_IMAGE_SIMPLE} description="No matching roles" />}
    />
  );
}
