/*
 * Shows the history of one call in a dialog, as a timeline that can also be fetched as a PDF. It
 * begins with the caller's own entry, goes on with the call trail in its recorded order, and
 * closes with an ending if the call was terminated or hung up. A completed call without a trail
 * gets a hint instead, because a timeline would wrongly suggest that nobody was tried.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { TextLink } from "../../../../common/components/controls/TextLink";
import { Dialog, FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import { EmptyHint } from "../../../../common/components/lists/NoResultFoundComponent";
import type { CasePerson } from "../../../../common/records/cases/CaseRecord";
import type { CallTrailEntry } from "../../../../common/records/figures/AnalyticsCases";
import { openLinkOutside } from "../../../../common/utils/pages/openLinkOutside";
import { type Persistent, persist } from "../../../../common/utils/store/persistent";
import { callRecordDescriptionLabel } from "../../../../common/utils/texts/callRecordDescriptionLabel";
import classes from "./CallHistoryModal.module.css";
import type { Row } from "./caseColumns";
import { type CasesOwner, callHistoryAddress } from "./casesOwner";
import { StyledTimeline, TimelineComment } from "./StyledTimeline";

type CallHistoryModalProps = { call: Row; owner: CasesOwner; onHide: () => void };

/** Whom a call reached, and how each attempt ended. */
export function CallHistoryModal({ call, owner, onHide }: CallHistoryModalProps): ReactElement {
  const trail = call.get("callTrail");
  // A missing trail and an empty one count alike. With any other status an empty trail is
  // plausible, so the timeline is shown with the caller's entry alone.
  const isUnknown = call.get("status") === "COMPLETED" && !trail?.size;
  return (
    <Dialog
      title={`Call history (Case ID: ${call.get("id")})`}
      onDismiss={onHide}
      footer={
        <Button type="primary" danger {...FOCUS_FIRST} onClick={onHide}>
          Close
        </Button>
      }
    >
      {isUnknown ? (
        <EmptyHint
          className="noData"
          text="The case may have been created before Vornalix has started recording call history. No call history can be displayed."
        />
      ) : (
        <>
          <div className={classes.download}>
            <TextLink
              href={callHistoryAddress(owner, call.get("id"))}
              target="_blank"
              icon={<i className="fa fa-file-pdf-o" aria-hidden="true" />}
              onClick={openLinkOutside}
            >
              Download PDF
            </TextLink>
          </div>
          <StyledTimeline>
            <TimelineComment
              user={call.get("caller")}
              time={momentOf(call.get("dateCreatedDate"), call.get("dateCreatedTime"))}
            >
              made {call.get("callback") ? "the call back request" : "the call"}.
            </TimelineComment>
            {trail?.map((record, index) => (
              <TimelineComment
                // biome-ignore lint/suspicious/noArrayIndexKey: a trail is only ever read from its beginning
                key={index}
                user={reached(record)}
                isFirstOnCall={record.get("firstOnCall")}
                time={record.get("dateCreatedFormatted")}
              >
                {callRecordDescriptionLabel(call, record)}
              </TimelineComment>
            ))}
            <CallEnd call={call} />
          </StyledTimeline>
        </>
      )}
    </Dialog>
  );
}

/**
 * Persisted like the users in the records, so that TimelineComment can read it with get as well.
 */
const BATON_PHONE = persist<CasePerson>({ id: 0, fullname: "Baton Phone" });

/** Nobody knows who has the phone until it is answered. */
function reached(record: Persistent<CallTrailEntry>): Persistent<CasePerson> {
  // Once the outcome is "Accepted" the person who answered is known and is named, even on a baton
  // phone.
  const isNobodys = record.get("batonPhoneCall") && record.get("outcome") !== "Accepted";
  // An entry without a user falls back to the baton phone too, whether or not it is marked as such
  // a call.
  return (!isNobodys && record.get("user")) || BATON_PHONE;
}

/**
 * Needs both halves: "01/12/2024" and "10:05" give "01/12/2024 10:05". If either is missing the
 * result is empty, so no "undefined" gets into the text.
 */
const momentOf = (date: string | undefined, time: string | undefined): string | undefined =>
  date && time && `${date} ${time}`;

/** A call that nobody answered: as long as it rings there is nothing to tell. */
function CallEnd({ call }: { call: Row }): ReactElement | null {
  const status = call.get("status");
  // A call with status CALLED ends with what is known so far, and a completed one with the last
  // entry of its trail.
  if (status !== "TERMINATED" && status !== "HUNGUP") return null;
  // Either may be missing. Filtering before the join avoids a stray comma: "GP" and "Abbey Lane"
  // give "GP, Abbey Lane", and "GP" alone stays "GP".
  const [job, practice] = [call.get("caller")?.get("introduction"), call.get("callerPracticeName")];
  return (
    <TimelineComment user={call.get("caller")} time={momentOf(call.get("callEndedDate"), call.get("callEndedTime"))}>
      <small>{[job, practice].filter(Boolean).join(", ")}</small>
      <br />
      {status === "HUNGUP"
        ? "No specialists were available to answer the call."
        : "terminated the call before specialist answered."}
    </TimelineComment>
  );
}
