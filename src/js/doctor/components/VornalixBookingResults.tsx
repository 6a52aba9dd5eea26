/*
 * Confirms a finished booking and tells the doctor how the consultation will start. The slot is
 * read from the new call in the store; its type picks the heading, the wording and the
 * instructions. Calls and video calls also offer the attachments and the patient's previous cases,
 * which work on that same new call.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import { ScreenHeading } from "../../common/components/frame/ScreenHeading";
import type { StoreProps } from "../../common/immutable-store";
import type { BookedSlot } from "../../common/records/calls/SpecialistBooking";
import type { CaseListEntry, PreviousConsultations } from "../../common/records/cases/CaseRecord";
import type { NewCall } from "../../common/records/cases/NewCall";
import type { UserState } from "../../common/reducers/user";
import { DIAL_IN_NUMBER } from "../../common/utils/server/settings";
import { sortSharedCases } from "../../common/utils/sortSharedCases";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { type Persistent, patch, plain } from "../../common/utils/store/persistent";
import { hostShell } from "../../platform/hostShell";
import livecall from "../newVersion/component/livecall.module.css";
import type { DoctorState } from "../store";
import type { CaseFolderHandlers } from "../utils/caseFolderHandlers";
import { attachmentPrompt, imageLabels } from "../utils/chosenService";
import { wantedFiles } from "../utils/wantedFiles";
import { PreviousCases, type PreviousCasesHandlers } from "./cases/PreviousCases";
import { DoctorAvailableCard } from "./DoctorAvailableCard";
import { AttachFiles } from "./files/AttachFiles";
import classes from "./VornalixBookingResults.module.css";

type VornalixBookingResultsProps = CaseFolderHandlers &
  PreviousCasesHandlers & {
    newCall: Persistent<NewCall>;
    store: StoreProps<DoctorState>["store"];
    user: MapOf<UserState>;
    dispatch: Dispatch;
    onNewCall: () => void;
  };

/**
 * Has an entry for each type a booking can have here; name goes into the sentence "You have now
 * booked a ...".
 */
const KINDS = {
  CALL: { icon: "date_range", title: "Book", name: "call" },
  VIDEO: { icon: "question_answer", title: "Video Call Booking", name: "video call" },
  TEXT: { icon: "question_answer", title: "Live Chat", name: "mail" },
};

/** The wizard's eighth step: what was booked, and how it will begin. */
export function VornalixBookingResults(props: VornalixBookingResultsProps): ReactElement | null {
  const { newCall, onNewCall } = props;
  // Turned into a plain object because its fields are spread into DoctorAvailableCard. Without a
  // booking the step renders nothing.
  const booked = plain<BookedSlot>(newCall.get("bookingDetails"));
  if (!booked) return null;
  // The slot's own type comes first, then that of the call; if both are missing it counts as TEXT,
  // which shows neither attachments nor dialling instructions.
  const type = booked.type ?? newCall.get("type") ?? "TEXT";
  const { icon, title, name } = KINDS[type];

  // Inside a host shell the message asks the shell to close; the optional call skips this where
  // hostShell gives nothing. onNewCall runs in both cases.
  function close(): void {
    hostShell()?.postMessage("close");
    onNewCall();
  }
  // Slot times are minutes, so the length is their difference: from 600 to 615 reads "15 minutes".
  // The number to dial is the configured DIAL_IN_NUMBER, and only when that is empty the one kept
  // in the pending call.
  return (
    <div className={livecall.caseStep}>
      <ScreenHeading level="h2" className={livecall.caseStepHeading}>
        <MaterialIcon name={icon} />
        {title}
      </ScreenHeading>
      <section className={`${livecall.optionCard} ${classes.booking}`}>
        <p>
          Thank you! You have now booked a {name} for {booked.to - booked.from} minutes to discuss the above patient as
          detailed below.
        </p>
        <DoctorAvailableCard {...booked} booked />
        {type !== "TEXT" && <Attachments {...props} />}
        {type === "CALL" && (
          <p className={classes.instruction}>
            You will receive a PIN by email 5 minutes before the booked time. To start the Case dial{" "}
            <strong>{DIAL_IN_NUMBER || newCall.getIn(["pendingCall", "inboundPhoneNumber"])}</strong> at the booked time
            and enter this PIN when prompted.
          </p>
        )}
        {type === "VIDEO" && (
          <p className={classes.instruction}>
            You will receive a reminder email 5 minutes before the booked time. To start the call please sign-in to
            Vornalix and then click on the "Open" button when the time is near.
          </p>
        )}
      </section>
      <Button type="primary" size="large" onClick={close}>
        Close
      </Button>
    </div>
  );
}

/**
 * The files wanted by wantedFiles take precedence as the prompt; the service's general
 * attachmentPrompt is used only when that gives nothing.
 */
function Attachments(props: VornalixBookingResultsProps): ReactElement {
  const { newCall } = props;
  const page = newCall.get("previousConsultations");
  return (
    <div>
      <AttachFiles
        {...props}
        holder={newCall}
        prompt={wantedFiles(newCall) || attachmentPrompt(newCall)}
        imageClassifications={imageLabels(newCall)}
      />
      <PreviousCases {...props} page={page && onOnePage(page)} path={["newCall", "previousConsultations", "cases"]} />
    </div>
  );
}

/**
 * Presents the loaded cases, sorted by sortSharedCases, as one page that begins at 0 and has room
 * for 10,000. Until previousConsultations is there, the caller passes the missing page on without
 * coming here.
 */
const onOnePage = (page: Persistent<PreviousConsultations>): Persistent<PreviousConsultations> =>
  patch(page, { offset: 0, max: 10_000, cases: sortSharedCases(plain<CaseListEntry[]>(page.get("cases"))) });
