/*
 * Lays out the call history as an ordered list, in which each entry shows a person, what was done
 * and when. The entries appear in the order they are passed; nothing is sorted here.
 */
import type { ReactElement, ReactNode } from "react";
import { type AvatarUser, DoctorAvatar } from "../../../../common/components/DoctorAvatar";
import classes from "./CallHistoryModal.module.css";

export function StyledTimeline({ children }: { children: ReactNode }): ReactElement {
  return <ol className={classes.timeline}>{children}</ol>;
}

type TimelineCommentProps = {
  /**
   * Without a user the name stays empty, and the entry still shows its text and time.
   */
  user: AvatarUser | null | undefined;
  isFirstOnCall?: boolean;
  time: string | undefined;
  /** What the person did. */
  children: ReactNode;
};

export function TimelineComment({ user, isFirstOnCall, time, children }: TimelineCommentProps): ReactElement {
  return (
    <li className={classes.comment}>
      <DoctorAvatar user={user} middle hideOverlay disabledFeature />
      <div>
        <strong>{user?.get("fullname")}</strong>
        {isFirstOnCall && <span className={classes.label}>first on call</span>}
        <div>{children}</div>
        <time>{time}</time>
      </div>
    </li>
  );
}
