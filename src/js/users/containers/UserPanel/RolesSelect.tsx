import { Empty, Select } from "antd";
import type { ReactElement } from "react";
import { leaveByTab } from "../../../common/utils/screen/leaveByTab";
import { useOwnClicks } from "../../../common/utils/screen/useOwnClicks";
import classes from "./UserPanel.module.css";

type RolesSelectProps<Role extends string> = {
  /** Whose roles they are. */
  label: string;
  options: { value: Role; label: string }[];
  value: Role[];
  disabled?: boolean;
  onChange: (roles: Role[]) => void;
};

export function RolesSelect<Role extends string>({ label, ...choice }: RolesSelectProps<Role>): ReactElement {
  const ownClicks = useOwnClicks("roles");
  return (
    <Select<Role[]>
      {...ownClicks}
      {...choice}
      mode="multiple"
      className={classes.roles}
      aria-label={`Roles: ${label}`}
      placeholder="Select roles"
      showSearch={false}
      onInputKeyDown={leaveByTab}
      notFoundContent={<Empty image={Empty.PRESENTED_IMAGE_SIMPLE} description="No matching roles" />}
    />
  );
}
