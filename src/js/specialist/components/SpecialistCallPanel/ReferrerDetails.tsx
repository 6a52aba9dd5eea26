/*
 * Shows who sent the case, in one of two forms. Once the specialist is responding it is a compact
 * card with the workplace and both locations; before that it is a business card with a line on how
 * the two are in contact. The caller supplies the workplace and the booking, so the same component
 * can serve different kinds of case. Whether the full profile is open is also decided outside and
 * comes in with its two callbacks.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { DoctorCard } from "../../../common/components/DoctorCard";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { type Person, PersonProfile } from "../../../common/components/PersonProfile";
import type { CasePerson } from "../../../common/records/cases/CaseRecord";
import { persist } from "../../../common/utils/store/persistent";
import { cardPerson } from "./cardPerson";
import classes from "./ReferrerDetails.module.css";
import type { Referral } from "./referral";

/**
 * Exported as the common props of the panels around this one; workplace and isBooked are added by
 * the panel that renders it.
 */
export type ReferrerPanelProps = {
  call: Referral;
  hasEnded: boolean;
  showProfile: boolean;
  onShowProfile: () => void;
  onHideProfile: () => void;
};

type ReferrerDetailsProps = ReferrerPanelProps & {
  /** Where the referrer works, as the card tells it. */
  workplace: { company?: string; ccgName?: string };
  /**
   * Matters only on the business card, and there only if the call has not ended and is not of type
   * TEXT.
   */
  isBooked: boolean;
};

/** Who has sent the case. */
export function ReferrerDetails({ workplace, ...props }: ReferrerDetailsProps): ReactElement | null {
  const { doctor, doctorAssistant, responding, specialist, patient } = props.call;
  // Without a doctor there is no panel at all, which is also what lets BusinessCard require one.
  if (!doctor) return null;
  // The workplace is spread after the person, so its values win, and a key that is present but
  // undefined still overrides the person's own.
  return (
    <CollapsiblePanel header={doctorAssistant ? "On behalf of" : "Referrer's details"} collapsible defaultExpanded>
      {responding ? (
        <DoctorCard
          person={{ ...cardPerson(doctor), ...workplace }}
          myLocation={specialist?.location}
          patientLocation={patient?.patientRecord?.location}
          noBorder
        />
      ) : (
        <BusinessCard {...props} doctor={doctor} />
      )}
    </CollapsiblePanel>
  );
}

/**
 * The doctor is passed separately because the check above narrows that variable, not the optional
 * property on the call.
 */
type BusinessCardProps = Omit<ReferrerDetailsProps, "workplace"> & { doctor: CasePerson };

/** While there is nothing to answer yet. */
function BusinessCard(props: BusinessCardProps): ReactElement {
  const { doctor, showProfile, onShowProfile, onHideProfile } = props;
  // An empty type falls back to GMC just as a missing one does, so the number 1234567 without a
  // type reads "GMC: 1234567". Without a number the whole part is left out.
  const { name, introduction, company, address, qualification, professionalId, professionalIdType } = doctor;
  const { icon, word, heading } = waysToTalk(props);
  // The profile is mounted along with the card and merely told whether to show, so the button only
  // has to report the click to the owner of showProfile.
  return (
    <div className={classes.card}>
      <div className={classes.way}>
        <i className={`fa fa-${icon}`} aria-hidden="true" />
        {word}
      </div>
      <div>
        <h3>{heading}</h3>
        <p>
          <b>{name}</b>
          <br />
          {introduction}
        </p>
        <p>
          {company}
          <br />
          {address}
        </p>
        <p>
          {qualification} {professionalId && `${professionalIdType || "GMC"}: ${professionalId}`}
        </p>
        <Button type="link" className={classes.profile} onClick={onShowProfile}>
          View Full Profile
        </Button>
      </div>
      <PersonProfile person={persist<Person>(doctor)} show={showProfile} onHide={onHideProfile} />
    </div>
  );
}

/**
 * The order of the checks decides. An ended call says so even if it was of type TEXT or booked,
 * and a TEXT case with a booking is still shown as mail. What is left over counts as a live
 * consultation.
 */
function waysToTalk({ call, hasEnded, isBooked }: BusinessCardProps) {
  if (hasEnded) return { icon: "phone", word: "Call", heading: "Your call with the doctor below has ended" };
  if (call.type === "TEXT") {
    return { icon: "pencil", word: "Mail", heading: "You are responding to an e-mail from the doctor below" };
  }
  if (isBooked) return { icon: "calendar", word: "Book", heading: "You have a booking with the doctor below" };
  return { icon: "phone", word: "Call", heading: "You are now in a live consultation with the doctor below" };
}
