/*
 * Shows one case of the inbox with its time of arrival, name, badges and referrer, and a button to
 * start it. The entry keeps just one thing itself, whether the referrer is unfolded; claiming is
 * left to onClaimCase. A case marked as clarified gets the badge for its last question, and others
 * get the badge for their kind.
 */
import { Button } from "antd";
import dayjs from "dayjs";
import type { MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { UrgentMark } from "../../../common/components/cases/UrgentMark";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { Id } from "../../../common/records/people/UserRecord";
import type { UserState } from "../../../common/reducers/user";
import { styled } from "../../../common/utils/screen/styled";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { lastQuestion } from "../../utils/lastResponse";
import { KindBadge, ResponderBadge } from "../CaseCard/CaseBadges";
import classes from "./UnclaimedMessage.module.css";

type UnclaimedMessageProps = {
  message: CaseRow;
  user: MapOf<UserState>;
  onClaimCase: (id: Id) => void;
  disabled?: boolean;
};

const Body = styled("div", classes.body);

/** A case of the shared inbox: when it came, what it is about, who asks. */
export function UnclaimedMessage({ message, user, onClaimCase, disabled }: UnclaimedMessageProps): ReactElement {
  // The name button has no handler of its own: its click, also one from the keyboard, bubbles up
  // to Body, which toggles this. A second handler on the button would toggle twice and change
  // nothing. Start stands outside Body, so that claiming a case doesn't fold it.
  const [expanded, setExpanded] = useState(true);
  const id = message.get("id");
  return (
    <article className={classes.entry} aria-label={`Case ${id}`}>
      <Reception moment={message.get("postedDate")} />
      {/* The keyboard reaches the same through the name. */}
      <Body onClick={() => setExpanded(!expanded)}>
        <DoctorAvatar user={message.get("doctor")} hideOverlay />
        <div>
          <div className={classes.heading}>
            <button type="button" className={classes.name} title={`Case ${id}`} aria-expanded={expanded}>
              {nameOf(message)}
            </button>
            {message.get("clarified") ? (
              <ResponderBadge item={message} me={user.get("id")} response={lastQuestion(message)} />
            ) : (
              <KindBadge item={message} />
            )}
            <UrgentMark pathwayUrgent={message.get("pathwayUrgent")} triageHubUrgent={message.get("triageHubUrgent")} />
          </div>
          {expanded && <Referrer message={message} />}
        </div>
      </Body>
      <Button
        type="primary"
        size="small"
        disabled={disabled}
        aria-label={`Start case ${id}`}
        onClick={() => onClaimCase(id)}
      >
        Start
      </Button>
    </article>
  );
}

function Reception({ moment }: { moment: number | undefined }): ReactElement {
  // Given undefined, dayjs would take the present time and show a case without a date as received
  // just now. NaN makes the date invalid instead, and both spans are left out.
  const received = dayjs(moment ?? Number.NaN);
  return (
    <div className={classes.reception}>
      Received
      {received.isValid() && (
        <>
          <span>at {received.format("hh:mm a")}</span>
          <span>{received.format(SHOWN_DATE)}</span>
        </>
      )}
    </div>
  );
}

/**
 * Department "Cardiology" with pathway "Heart failure" and hub "North" gives "Cardiology - Heart
 * failure (North)". A part that is missing or empty goes together with its dash or brackets, so
 * the department can stand alone.
 */
function nameOf(message: CaseRow): string {
  const [pathway, triageHub] = [message.get("pathway"), message.get("triageHub")];
  return `${message.get("department")}${pathway ? ` - ${pathway}` : ""}${triageHub ? ` (${triageHub})` : ""}`;
}

function Referrer({ message }: { message: CaseRow }): ReactElement {
  const doctor = message.get("doctor");
  // Missing parts are filtered out before joining, so that they leave no double spaces. The
  // practice of the case goes before the doctor's company, which also steps in when the practice
  // is an empty string.
  const person = [doctor?.get("name"), doctor?.get("qualification"), doctor?.get("introduction")];
  return (
    <div className={classes.referrer}>
      {person.filter(Boolean).join(" ")}
      {"\u00a0"}at {message.get("practice") || doctor?.get("company")}
    </div>
  );
}
