import type { ReactElement } from "react";
import type { UserEntry } from "../../records/people/UserEntry";
import { classNames } from "../../utils/screen/styled";
import { mapOf } from "../../utils/store/persistent";
import { DoctorAvatar } from "../DoctorAvatar";
import classes from "./DoctorItem.module.css";

type DoctorItemProps = {
  /** The one that was chosen; it comes before `option`. */
  value?: UserEntry;
  option?: UserEntry;
  isFocused?: boolean;
  onSelect?: (entry: UserEntry) => void;
};

/** One line about a user, in a list to choose from. */
export function DoctorItem({ value, option, isFocused, onSelect }: DoctorItemProps): ReactElement | null {
  const entry = value ?? option;
  if (!entry) return null;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the list that shows it has the keyboard's way
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div className={classNames(classes.item, isFocused && classes.focused)} onClick={() => onSelect?.(entry)}>
      <DoctorAvatar user={mapOf(entry)} small hideOverlay />
      <span className={classes.name}>
        {entry.fullname} <small className={classes.email}>{entry.email}</small>
      </span>
      <span className={classes.practices}>
        {entry.practices?.map(({ id, name }) => (
          <span key={id} className={classes.practice}>
            {name}
          </span>
        ))}
      </span>
    </div>
  );
}
