/*
 * Lays out a case card: a picture, a body that can be clicked, an optional action and an optional
 * overlay. Callers fill the slots for dates, badges, heading and extra details, while the frame
 * itself derives the name, the sender and the patient from the case. Action and overlay lie
 * outside the body, so their clicks do not bubble into its onClick.
 */
import type { MouseEvent, ReactElement, ReactNode } from "react";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import { Glyph } from "../../../common/components/TableCells/blocks";
import type { CaseListEntry, CasePatient } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { age } from "../../../common/utils/cases/patientDates";
import { patientName } from "../../../common/utils/cases/patientName";
import { classNames, styled } from "../../../common/utils/screen/styled";
import type { Persistent } from "../../../common/utils/store/persistent";
import classes from "./CaseCard.module.css";

type CaseEntry = Persistent<CaseListEntry>;

/** What the list around a card wants it to show. */
export type CardOptions = {
  /**
   * Also governs the case number, which is rendered within the patient's line and does not appear
   * without it.
   */
  showPatient?: boolean;
  /** With the patient. */
  showId?: boolean;
  /** How far the case's referral is on its way through the e-Referral Service. */
  showErsStatus?: boolean;
  /** For a click anywhere beside the picture and the buttons. */
  onClick?: (event: MouseEvent) => void;
};

type CaseCardFrameProps = CardOptions & {
  item: CaseEntry;
  /**
   * Passed separately from the item, because a deleted case is known by another field than its id.
   */
  caseId: Id;
  /** Adds to the case's number, under the pointer. */
  title?: string;
  dates: ReactNode;
  badges?: ReactNode;
  dimmed?: boolean;
  bordered?: boolean;
  /** Above the case's name. */
  heading?: ReactNode;
  actionButton?: ReactNode;
  /** Lies over the card. */
  overlay?: ReactNode;
  /**
   * Extra details, placed last in the foot of the card.
   */
  children?: ReactNode;
};

export const Detail = styled("span", classes.detail);
const Parts = styled("div", classes.parts);

/** A case in a panel: who asks, about what and for whom. */
export function CaseCardFrame(props: CaseCardFrameProps): ReactElement {
  const { item, caseId, title, onClick, actionButton } = props;
  const patient = props.showPatient && item.get("patient");
  // Case 5 with the title "Urgent" becomes "Case 5: Urgent"; it is both the card's accessible
  // label and the name's tooltip.
  const label = `Case ${caseId}${title ? `: ${title}` : ""}`;
  // The first non-empty value wins, so a pathway hides the department. With none of them the name
  // holds just the triage hub, if there is one.
  const service = item.get("pathway") || item.get("department") || item.get("departmentName");
  const triageHub = item.get("triageHub");
  const name = `${service ?? ""}${triageHub ? ` (${triageHub})` : ""}`;
  return (
    <article
      className={classNames(classes.card, props.dimmed && classes.dimmed, props.bordered && classes.bordered)}
      aria-label={label}
    >
      <Picture item={item} />
      {/* The keyboard reaches the same through the name or through the card's button. */}
      <Body className={classNames(classes.body, onClick && classes.clickable)} onClick={onClick}>
        {props.heading}
        <div className={classes.top}>
          {onClick && !actionButton ? (
            <button type="button" className={classes.name} title={label}>
              {name}
            </button>
          ) : (
            <span className={classes.name} title={label}>
              {name}
            </span>
          )}
          {props.badges}
          <span className={classes.dates}>{props.dates}</span>
        </div>
        {patient && (
          <Parts>
            {props.showId && <span>Case {caseId}</span>}
            <PatientParts patient={patient} />
          </Parts>
        )}
        <div className={classes.foot}>
          <span>
            {item.getIn(["doctorAssistant", "name"]) || item.getIn(["doctor", "name"])} at {item.get("practice")}
          </span>
          {props.showErsStatus && <ErsStatus status={item.get("ersStatus")} />}
          {props.children}
        </div>
      </Body>
      {actionButton && <div className={classes.action}>{actionButton}</div>}
      {props.overlay}
    </article>
  );
}

/**
 * A constant, unlike the functions around it, is not usable before this line has run; that
 * suffices because the card reads it only when rendering.
 */
const Body = styled("div", undefined);

/** Of whoever sent the case. */
function Picture({ item }: { item: CaseEntry }): ReactElement {
  const doctor = item.get("doctor");
  const assistant = item.get("doctorAssistant");
  // The assistant is pictured only with an avatar of their own; otherwise the doctor is, even when
  // an assistant sent the case.
  const shown = assistant?.get("hasAvatar") ? assistant : doctor;
  // An assistant without a version borrows the doctor's. The set below gives the avatar a changed
  // copy and leaves the case record as it was.
  const version = shown?.get("version") ?? doctor?.get("version");
  return (
    <div className={classes.picture}>
      <DoctorAvatar user={shown?.set("version", version)} hideOverlay />
    </div>
  );
}

function PatientParts({ patient }: { patient: Persistent<CasePatient> }): ReactElement {
  // The optional reads below let a patient without a record render. The NHS number appears only
  // for patients of type "Verified".
  const record = patient.get("patientRecord");
  return (
    <>
      <b>{patientName(record?.get("firstName"), record?.get("surname"))}</b>
      <span>{age(record?.get("birthday") ?? record?.get("dateOfBirth"))}</span>
      {patient.get("type") === "Verified" && (
        <span className="selectable-text">NHS No: {patient.get("formattedNhsNumber")}</span>
      )}
    </>
  );
}

/**
 * Knows two states, "Submitted" and "Queued"; any other status, or none, shows nothing.
 */
function ErsStatus({ status }: { status?: string | null }): ReactElement | null {
  if (status === "Submitted") {
    return (
      <span>
        <Glyph name="fa-check-circle" /> Released to eRS
      </span>
    );
  }
  if (status === "Queued") {
    return (
      <span>
        <Glyph name="fa-clock-o" /> Pending eRS release
      </span>
    );
  }
  return null;
}
