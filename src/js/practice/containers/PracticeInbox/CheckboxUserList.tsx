/*
 * Lists people as checkboxes with their avatars, under an optional box that ticks or clears them
 * all. The selection belongs to the parent; each click hands over the complete new list of ids.
 */
import { Checkbox } from "antd";
import type { ReactElement } from "react";
import { type AvatarUser, DoctorAvatar } from "../../../common/components/DoctorAvatar";
import type { Holding } from "../../../common/utils/store/holding";
import { toggled } from "../../../common/utils/store/toggled";
import classes from "./checkboxes.module.css";
import type { Selection } from "./selection";

export type ListedUser = AvatarUser & Holding<{ firstName?: string | null; surname?: string | null }>;

type CheckboxUserListProps = Selection & {
  /** Of the box that chooses all or none; null where there is none. */
  title?: string | null;
  /**
   * Null and undefined both count as nobody.
   */
  items?: Iterable<ListedUser> | null;
  /** The box for all stands there while there is nobody, too. */
  countsNobody?: boolean;
};

export function CheckboxUserList({
  title,
  items,
  countsNobody,
  selectItems,
  onUpdateTypeFilter,
}: CheckboxUserListProps): ReactElement | null {
  // Copied into an array first, because an iterable may be readable only once, while the length
  // and the users are needed several times.
  const users = [...(items ?? [])];
  if (users.length === 0 && !countsNobody) return null;
  // Only the counts are compared, so selectItems has to hold ids of listed users, each once. With
  // three users, two ticks leave the upper box open and a click on it sends all three ids; three
  // ticks close it and a click sends an empty list. Where nobody is listed and nothing selected, 0
  // equals 0 and it is ticked.
  const all = selectItems.length === users.length;
  return (
    <div className={classes.column}>
      {title !== null && (
        <Checkbox checked={all} onChange={() => onUpdateTypeFilter(all ? [] : users.map((user) => user.get("id")))}>
          {title ?? `All active clinicians in Vornalix Practice(${users.length})`}
        </Checkbox>
      )}
      {users.map((user) => {
        const id = user.get("id");
        return (
          <Checkbox
            key={id}
            checked={selectItems.includes(id)}
            onChange={() => onUpdateTypeFilter(toggled(selectItems, id))}
          >
            <DoctorAvatar
              user={user}
              caption={`${user.get("firstName")} ${user.get("surname")}`}
              showJobTitle
              hideOverlay
              disabledFeature
            />
          </Checkbox>
        );
      })}
    </div>
  );
}
