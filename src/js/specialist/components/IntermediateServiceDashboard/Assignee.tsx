import { Button, Popover } from "antd";
import type { List } from "immutable";
import { type ReactElement, type ReactNode, useState } from "react";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import { MaterialIcon } from "../../../common/components/MaterialIcon";
import type { CasePerson } from "../../../common/records/CaseRecord";
import type { ServiceMember } from "../../../common/records/IntermediateCases";
import type { Id } from "../../../common/records/UserRecord";
import type { Persistent } from "../../../common/utils/persistent";
import classes from "./Assignee.module.css";

type AssigneeProps = {
  assignee?: Persistent<CasePerson> | null;
  members?: List<Persistent<ServiceMember>>;
  onAssign: (memberId: Id) => void;
  onUnassign: () => void;
};

/** Who of the service is to deal with a case. */
export function Assignee({ assignee, members, onAssign, onUnassign }: AssigneeProps): ReactElement {
  const [isOpen, setIsOpen] = useState(false);
  if (assignee?.get("id")) {
    return (
      <div className={classes.assignee}>
        <DoctorAvatar user={assignee} caption={assignee.get("name")} showJobTitle />
        <Button
          type="text"
          size="small"
          aria-label={`Remove ${assignee.get("name")}`}
          icon={<MaterialIcon name="close" />}
          onClick={onUnassign}
        />
      </div>
    );
  }

  const assign = (memberId: Id): void => {
    setIsOpen(false);
    onAssign(memberId);
  };
  const choices = (
    <div className={classes.members}>
      {members?.map((member) => (
        <button key={member.get("id")} type="button" onClick={() => assign(member.get("id"))}>
          <DoctorAvatar user={member} caption={member.get("name")} showJobTitle hideOverlay />
        </button>
      ))}
    </div>
  );
  return (
    <div className={classes.assignee}>
      <Nobody>Unassigned</Nobody>
      <Popover trigger="click" placement="bottom" content={choices} open={isOpen} onOpenChange={setIsOpen}>
        <Button
          type="text"
          size="small"
          aria-label="Assign"
          aria-expanded={isOpen}
          icon={<MaterialIcon name="add" />}
        />
      </Popover>
    </div>
  );
}

export function Nobody({ children }: { children: ReactNode }): ReactElement {
  return (
    <div className={classes.nobody}>
      <span className={classes.placeholder}>
        <i className="fa fa-user" aria-hidden="true" />
      </span>
      {children}
    </div>
  );
}
