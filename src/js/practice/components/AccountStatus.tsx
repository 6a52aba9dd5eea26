/*
 * Reduces the several flags of an account to one status and draws it as a label with an icon.
 */
import type { ReactElement } from "react";
import { classNames } from "../../common/utils/screen/styled";
import type { PracticeUser } from "../utils/userStatus";
import classes from "./AccountStatus.module.css";

const LOOKS = {
  removed: { text: "Removed", glyph: "trash" },
  locked: { text: "Locked out", glyph: "lock" },
  verified: { text: "Verified", glyph: "check" },
  unverified: { text: "Unverified", glyph: "info-circle" },
  pending: { text: "Pending", glyph: null },
};

/** What matters most about somebody's account. */
export function accountStatus(user: PracticeUser): keyof typeof LOOKS {
  // The first match wins, so the order is a ranking: somebody both removed and locked shows as
  // Removed.
  if (user.get("removed")) return "removed";
  if (user.get("locked")) return "locked";
  if (user.get("onboarded")) return "verified";
  // Not onboarded yet: an invitation date makes it Pending, none makes it Unverified.
  return user.get("lastInvitationDate") ? "pending" : "unverified";
}

export function AccountStatus({ user }: { user: PracticeUser }): ReactElement {
  const status = accountStatus(user);
  const { text, glyph } = LOOKS[status];
  // The status doubles as the key of its style. Pending has no glyph, so it gets no icon.
  return (
    <span className={classNames(classes.label, classes[status])}>
      {glyph && <i className={`fa fa-${glyph}`} aria-hidden="true" />} {text}
    </span>
  );
}
