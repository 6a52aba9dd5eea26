/*
 * Sums up a case in one line with an icon, and marks it when the referrer has to act. `statusOf`
 * goes through the case's fields in a fixed order and the first rule that fits wins, so moving a
 * rule changes what cases are called. Cases for an external hospital are passed on to
 * `statusOfEmail`, which judges by the delivery of the main e-mail.
 */
import type { ReactElement } from "react";
import type { CaseListEntry, PatientQuestionnaire } from "../../records/cases/CaseRecord";
import { classNames } from "../../utils/screen/styled";
import type { Persistent } from "../../utils/store/persistent";
import { TextLink } from "../controls/TextLink";
import classes from "./CaseStatusDisplay.module.css";
import { getDeliveredStatus, mainDelivery } from "./ExternalEmailsModal/deliveries";

type Status = {
  text: string;
  /**
   * The icon's own class, which is put after `fa`.
   */
  glyph: string;
  /** It is the referrer's turn. */
  due?: boolean;
};

const QUESTIONNAIRE: Record<NonNullable<PatientQuestionnaire["status"]>, Status> = {
  Invited: { text: "Sent to patient", glyph: "fa-paper-plane-o" },
  Interacted: { text: "Opened by patient", glyph: "fa-eye" },
  Completed: { text: "Answered by patient", glyph: "fa-check" },
};

/**
 * A single shared object: the component recognises it by identity to offer "Resend", so a copy
 * with the same text would lose the link.
 */
const LINK_EXPIRED: Status = { text: "Link expired", glyph: "fa-chain-broken", due: true };

type CaseStatusDisplayProps = {
  call: Persistent<CaseListEntry>;
  /** Offers a new link in place of one that the patient did not use in time. */
  onQuestionnaireExpired?: () => void;
};

/** Where a case stands, in a few words. */
export function CaseStatusDisplay({ call, onQuestionnaireExpired }: CaseStatusDisplayProps): ReactElement | null {
  const status = statusOf(call);
  // `statusOf` has no answer for a questionnaire status that `QUESTIONNAIRE` does not list;
  // nothing is drawn then.
  if (!status) return null;
  return (
    <div className={classNames(classes.status, status.due && classes.due)}>
      <i className={`fa ${status.glyph}`} aria-hidden="true" />
      <span>
        {status.text}
        {status === LINK_EXPIRED && onQuestionnaireExpired && (
          <>
            {" "}
            <TextLink onClick={onQuestionnaireExpired}>Resend</TextLink>
          </>
        )}
      </span>
    </div>
  );
}

function statusOf(call: Persistent<CaseListEntry>): Status | undefined {
  const [type, status, questionnaire] = [call.get("type"), call.get("status"), call.get("questionnaire")];
  if (type === "HISTORICAL") return { text: "Historical", glyph: "fa-history" };
  // A questionnaire counts only while the case has no department; with one, the rules below
  // decide.
  if (questionnaire && !call.get("departmentId")) {
    if (questionnaire.get("isExpired")) return LINK_EXPIRED;
    // Without a status the questionnaire is taken as just sent.
    return QUESTIONNAIRE[questionnaire.get("status") ?? "Invited"];
  }
  if (type === "TEXT" && status === "TERMINATED") return { text: "Draft", glyph: "fa-pencil" };
  // A video call that is booked has its specialist already.
  const isCall = type === "CALL" || (type === "VIDEO" && !call.get("specialistId"));
  // A "VIDEO" case without a specialist and without one of these three statuses reads "Call not
  // connected"; with a specialist it goes on to the rules below.
  if (isCall && status !== "CALLED" && status !== "ASSIGNED" && status !== "COMPLETED") {
    return { text: "Call not connected", glyph: "fa-phone", due: true };
  }
  if (call.get("isExternalHospital")) return statusOfEmail(call);
  // An addendum is news once it is sent.
  if (call.get("summary") && (!call.get("clarified") || call.get("isAddendum")))
    return { text: "Answered", glyph: "fa-check" };
  // Comes after the check for an answer: a "CALL" that is still "ASSIGNED" but has a summary and
  // is not clarified reads "Answered".
  if (status === "ASSIGNED" && type !== "TEXT") return { text: "In a call", glyph: "fa-phone", due: true };
  if (call.get("specialistId")) return { text: "With specialist", glyph: "fa-user-md" };
  return { text: "Awaiting specialist", glyph: "fa-hourglass-half" };
}

/**
 * Only a main e-mail with the status "No" counts as lost. A pending one, or a case without a main
 * address, reads "Sent by email".
 */
function statusOfEmail(call: Persistent<CaseListEntry>): Status {
  const main = mainDelivery(call.get("externalHospitalEmails") ?? []);
  const isLost = main && getDeliveredStatus(main) === "No";
  return isLost
    ? { text: "Not delivered", glyph: "fa-exclamation-triangle", due: true }
    : { text: "Sent by email", glyph: "fa-envelope-o" };
}
