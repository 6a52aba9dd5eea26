/*
 * Shows a specialist with photo, introduction and the day and time of a slot. With a handler the
 * whole card is a button that hands the slot back; without one it is a plain block with the same
 * content.
 */
import dayjs from "dayjs";
import advancedFormat from "dayjs/plugin/advancedFormat";
import type { ReactElement } from "react";
import type { BookedSlot } from "../../common/records/calls/SpecialistBooking";
import { path } from "../../common/utils/server/path";
import { SERVER_ADDRESS } from "../../common/utils/server/settings";
import { formatTimeString } from "../../common/utils/times/formatTimeString";
import classes from "./DoctorAvailableCard.module.css";

// The "Do" in the date format below comes from this plugin; it prints the day with its ordinal, as
// in "3rd Mar".
dayjs.extend(advancedFormat);

type DoctorAvailableCardProps = BookedSlot & {
  /** The slot is taken, and not just the next one on offer. */
  booked?: boolean;
  /** The card can be pressed. */
  onSelect?: (slot: BookedSlot) => void;
};

/** A specialist, and from when they answer. */
export function DoctorAvailableCard(props: DoctorAvailableCardProps): ReactElement {
  const { specialist, date, from, to, type, booked, onSelect } = props;
  const { id, introduction, hasAvatar, version = 0 } = specialist;
  // Specialists arrive in two shapes that spell this field differently. The name is settled here
  // once, for display and for the slot handed back.
  const fullName = "fullName" in specialist ? specialist.fullName : specialist.fullname;
  const content = (
    <>
      <span className={classes.person}>
        {hasAvatar && (
          <img className={classes.avatar} src={SERVER_ADDRESS + path`/user/photo/${id}/${version}`} alt="" />
        )}
        <span>
          <strong>{fullName}</strong>
          <span className={classes.introduction}>{introduction}</span>
        </span>
      </span>
      <span className={classes.time}>
        {!booked && <span>Next Online:</span>} <span>{dayjs(date).format("Do MMM")}</span>{" "}
        <strong>{formatTimeString(from)}</strong>
      </span>
    </>
  );
  if (!onSelect) return <div className={classes.card}>{content}</div>;
  // The slot is rebuilt from its own fields, so booked and onSelect do not travel with it, and its
  // specialist always carries fullName.
  return (
    <button
      type="button"
      className={classes.card}
      onClick={() => onSelect({ specialist: { ...specialist, fullName }, date, from, to, type })}
    >
      {content}
    </button>
  );
}
