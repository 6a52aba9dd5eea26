/*
 * Small marks that tell the state of a case on its card: the kind of request, the last responder
 * and lateness. The first two derive from the case record on each render, while the late mark
 * keeps its own clock, because time passing changes no record.
 */
import { type ReactElement, useEffect, useState } from "react";
import { Glyph } from "../../../common/components/TableCells/blocks";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { styled } from "../../../common/utils/screen/styled";
import type { Persistent } from "../../../common/utils/store/persistent";
import { type LastResponse, lastResponse } from "../../utils/lastResponse";
import classes from "./CaseBadges.module.css";

type CaseEntry = Persistent<CaseListEntry>;

const StyledBadge = styled("span", classes.badge, {
  own: classes.own,
  due: classes.due,
  muted: classes.muted,
});

/** How the referrer wants to be answered, or why nobody has yet. */
export function KindBadge({ item, muted }: { item: CaseEntry; muted?: boolean }): ReactElement | null {
  const isCompleted = item.get("status") === "COMPLETED";
  // Each rule yields an icon and label pair or something falsy, which the filter drops. The
  // conditions exclude one another, so at most one pair is left: a completed CALL without a
  // specialist id, for example, gives "redirected case".
  const kinds = [
    item.get("type") === "CALL" && !isCompleted && item.get("callback") && ["ring_volume", "call back"],
    item.get("type") === "CALL" &&
      isCompleted &&
      !item.getIn(["specialist", "id"]) && ["assignment_returned", "redirected case"],
    item.get("type") === "TEXT" && ["border_color", "dEvedude"],
  ].filter((kind) => Array.isArray(kind));
  if (kinds.length === 0) return null;
  return (
    <StyledBadge own muted={muted}>
      {kinds.map(([icon = "", label]) => (
        <span key={icon}>
          <Glyph name={icon} className={classes.icon} /> {label}
        </span>
      ))}
    </StyledBadge>
  );
}

/** Why the case has come back. */
export function ResponderBadge({
  item,
  me,
  muted,
  response = lastResponse(item),
}: {
  item: CaseEntry;
  me?: Id | null;
  muted?: boolean;
  /**
   * Worked out from the case unless the caller already has it.
   */
  response?: LastResponse;
}): ReactElement {
  const { label, icon, isRedirection } = response;
  const responder = item.get("lastResponder");
  // Without a responder this is false, and the title below ends after its colon.
  const isMe = Boolean(responder && isSameId(responder.get("id"), me));
  return (
    <StyledBadge
      own={isMe}
      muted={muted || isRedirection}
      title={`Last responder: ${isMe ? "me" : (responder?.get("fullname") ?? "")}`}
    >
      {icon && <Glyph name={icon} className={classes.icon} />} {label}
    </StyledBadge>
  );
}

/** A longer wait than timers can take. */
const DAY = 86_400_000;

/** Appears by itself when the time for an answer is over. */
export function LateMark({ deadline }: { deadline: number }): ReactElement | null {
  const [now, setNow] = useState(Date.now);
  // Strictly less, so a case is not yet late at the very millisecond of its deadline; hence the
  // added 1 in the wait below.
  const isLate = deadline < now;
  useEffect(() => {
    if (isLate) return;
    // A deadline three days off is reached in daily steps: each timer updates now, which runs the
    // effect again with the shorter remainder. This keeps the wait below the roughly 24.8 days
    // that setTimeout can hold.
    const timer = setTimeout(() => setNow(Date.now()), Math.min(deadline - now + 1, DAY));
    // Stops the pending timer when the deadline changes or the card goes away.
    return () => clearTimeout(timer);
  }, [deadline, isLate, now]);
  return isLate ? <StyledBadge due>Late</StyledBadge> : null;
}
