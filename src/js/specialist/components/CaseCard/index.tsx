/*
 * Turns a case and the panel's options into a filled card frame. It works out whether an answer is
 * still being sent, and from that and the clarified flag it picks the badges, the dates and the
 * overlay. The remaining options pass through to the frame by the spread, which comes first so
 * that the values computed here win.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement, ReactNode } from "react";
import { UrgentMark } from "../../../common/components/cases/UrgentMark";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { UserState } from "../../../common/reducers/user";
import { styled } from "../../../common/utils/screen/styled";
import type { Persistent } from "../../../common/utils/store/persistent";
import { momentText } from "../../utils/momentText";
import { BookingLine } from "./BookingLine";
import { KindBadge, LateMark, ResponderBadge } from "./CaseBadges";
import classes from "./CaseCard.module.css";
import { type CardOptions, CaseCardFrame, Detail } from "./CaseCardFrame";

export { UrgentBadge } from "../../../common/components/cases/UrgentBadge";

type CaseEntry = Persistent<CaseListEntry>;

const SendingBand = styled("div", classes.sending);

type CaseCardProps = CardOptions & {
  item: CaseEntry;
  /**
   * Used for its id, which decides whether the last responder is "me".
   */
  user: MapOf<UserState>;
  title?: string;
  /** Only to be read. */
  disabled?: boolean;
  actionButton?: ReactNode;
  showCaseType?: boolean;
  showUrgent?: boolean;
  showService?: boolean;
  /**
   * Shown as the heading only if it has a date.
   */
  booking?: Persistent<BookingEntry>;
  /** By which date the list is sorted. */
  sortType?: string;
  bordered?: boolean;
  /** Who claimed it. */
  fullname?: string;
  editedSecretary?: string;
};

/** One case of a specialist's dashboard. What a click does is the panel's matter. */
export function CaseCard(props: CaseCardProps): ReactElement {
  const { item, user, disabled = false, onClick, booking, sortType, fullname, editedSecretary } = props;
  // A disabled card and a case with an eRS status do not count as sending, even with a queued
  // summary. While sending, the card is dimmed, covered by the band and shows no responder badge.
  const isSending = !disabled && !item.get("ersStatus") && Boolean(item.get("summaryQueued"));
  // Decides between the two badges: a clarified case can show its responder, any other its kind.
  // If it is clarified and sending, neither appears.
  const isClarified = item.get("clarified");
  // Milliseconds since the epoch, as the late mark compares it with Date.now; without it there is
  // no mark.
  const deadline = item.get("respondBeforeDate");
  return (
    <CaseCardFrame
      {...props}
      caseId={item.get("id")}
      dimmed={disabled || isSending}
      heading={booking?.get("date") && <BookingLine booking={booking} />}
      badges={
        <>
          {props.showUrgent && (
            <UrgentMark pathwayUrgent={item.get("pathwayUrgent")} triageHubUrgent={item.get("triageHubUrgent")} />
          )}
          {props.showCaseType && !isClarified && <KindBadge item={item} muted={disabled} />}
          {deadline && <LateMark deadline={deadline} />}
          {isClarified && !isSending && <ResponderBadge item={item} me={user.get("id")} muted={disabled} />}
        </>
      }
      dates={sortType ? <SortedDates item={item} sortType={sortType} /> : latestDate(item)}
      overlay={
        isSending && (
          <SendingBand onClick={onClick}>
            Sending...
            {!item.get("ersReferralUbrn") && (
              <Button danger size="small">
                Undo
              </Button>
            )}
          </SendingBand>
        )
      }
    >
      {props.showService && <SentTo item={item} />}
      {fullname && <Detail>Claimed by {fullname}</Detail>}
      {editedSecretary && <Detail>Edited by {editedSecretary}</Detail>}
    </CaseCardFrame>
  );
}

function latestDate(item: CaseEntry): ReactNode {
  // The inner get picks the field name, the outer one reads it: a clarified case shows when
  // clarification was requested, others when they were created.
  return momentText(item.get(item.get("clarified") ? "clarificationRequestDate" : "dateCreated"));
}

function SortedDates({ item, sortType }: { item: CaseEntry; sortType: string }): ReactElement {
  // Falsy when the list is sorted otherwise or the case has no update, so the creation date then
  // stands alone.
  const updated = sortType === "dateUpdated" && item.get("lastUpdated");
  return (
    <span title={sortType === "dateUpdated" ? item.get("meaningfulUpdateType") : "Case created by requestor"}>
      {updated && <div>Updated at: {momentText(updated)}</div>}
      <div>Date created: {momentText(item.get("dateCreated"))}</div>
    </span>
  );
}

function SentTo({ item }: { item: CaseEntry }): ReactElement {
  // Gives the doctor's name, but only if an assistant is named too. With just a doctor the text
  // starts "Submitted to", without "on behalf of".
  const clinician = item.getIn(["doctorAssistant", "name"]) && item.getIn(["doctor", "name"]);
  return (
    <Detail>
      Submitted {clinician && `on behalf of ${clinician} `}to {item.get("department")} at {item.get("hospital")}
    </Detail>
  );
}
