/*
 * Shows a person as a card with name, workplace, bio line and figures, and opens two dialogs from
 * it. A click on the card sets showProfile; a click on the address sets showLocation and goes no
 * further. The dialogs are rendered beside the card and not inside it, so clicks in them do not
 * bubble to openProfile. Count draws the call, text and CPD figures.
 */
import { type MouseEvent, type ReactElement, useState } from "react";
import type { MapLocation } from "../records/people/MapLocation";
import { classNames } from "../utils/screen/styled";
import { persist } from "../utils/store/persistent";
import { CustomTooltip } from "./controls/CustomTooltip";
import { TextLink } from "./controls/TextLink";
import classes from "./DoctorCard.module.css";
import { LocationsDialog } from "./Map";
import { type FavouriteCallbacks, type Person, PersonProfile } from "./PersonProfile";

export type CardPerson = Person & {
  ccgName?: string | null;
  location?: MapLocation | null;
  /** What the person is to the case; a clinician, if it does not say. */
  role?: string;
  /**
   * Zero or missing leaves the star out; Boolean keeps React from printing a bare 0.
   */
  stars?: number;
  consultationCallCount?: number;
  consultationTextCount?: number;
  cpdCount?: number;
};

/**
 * The card makes no use of the favourite callbacks itself; it hands them on to the profile.
 */
type DoctorCardProps = FavouriteCallbacks & {
  person: CardPerson;
  /** Of the specialist who reads the card. */
  myLocation?: MapLocation | null;
  /**
   * Shown on the map as "Patient", next to the reader's own place and the person's.
   */
  patientLocation?: MapLocation | null;
  noBorder?: boolean;
};

/** A person's business card: it opens the profile, and its address a map. */
export function DoctorCard(props: DoctorCardProps): ReactElement {
  const { person, myLocation, patientLocation, noBorder, ...favourites } = props;
  const { name, introduction, company, ccgName, location, avatar, role = "clinician", logo, qualification } = person;
  // A number without a type is labelled GMC, so "7654321" reads "GMC: 7654321".
  const { stars, professionalId, professionalIdType } = person;
  // Each dialog is mounted while its flag is set and removed afterwards, so it starts with fresh
  // state at the next opening.
  const [showProfile, setShowProfile] = useState(false);
  const [showLocation, setShowLocation] = useState(false);

  // The name button has no handler of its own: its click, by mouse or keyboard, bubbles to the
  // card and lands here. From here it goes no further, so whatever holds the card does not react
  // to it.
  function openProfile(event: MouseEvent): void {
    event.preventDefault();
    event.stopPropagation();
    setShowProfile(true);
  }
  // Without stopPropagation the click would go on to the card and open the profile as well as the
  // map.
  function openMap(event: MouseEvent): void {
    event.stopPropagation();
    setShowLocation(true);
  }
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the name is a button that does the same */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: as above */}
      <div
        className={classNames(classes.card, logo ? classes.withLogo : noBorder && classes.noBorder)}
        onClick={openProfile}
      >
        {avatar && <img className={classes.avatar} src={avatar} alt="" />}
        <h3>
          <button type="button" title="View full profile">
            {name}
          </button>
        </h3>
        <p>
          {introduction} at {company}
          {ccgName && ` · ${ccgName}`}
          <br />
          {location?.address && <TextLink onClick={openMap}>{location.address}</TextLink>}
        </p>
        <p className={classes.bio}>
          This is a bio for the {role}
          {logo && <img className={classes.logo} src={logo} alt="" />}{" "}
          <span className={classes.qualification}>{qualification}</span>
        </p>
        <p className={classes.facts}>
          {Boolean(stars) && (
            <span>
              <i className="fa fa-star" role="img" aria-label="Stars:" /> {stars}
            </span>
          )}
          {professionalId && (
            <span className="selectable-text">
              {professionalIdType || "GMC"}: {professionalId}
            </span>
          )}
          <Count glyph="phone" title="No. of Vornalix Call" count={person.consultationCallCount} />
          <Count glyph="envelope" title="No. of Vornalix Text" count={person.consultationTextCount} />
          <Count glyph="book" title="No. of CPDs released" count={person.cpdCount} />
        </p>
      </div>
      {showProfile && (
        <PersonProfile show person={persist<Person>(person)} onHide={() => setShowProfile(false)} {...favourites} />
      )}
      {showLocation && (
        <LocationsDialog
          title={`Where to find ${name}`}
          locations={{ Specialist: myLocation, GP: location, Patient: patientLocation }}
          onClose={() => setShowLocation(false)}
        />
      )}
    </>
  );
}

type CountProps = { glyph: string; title: string; count: number | undefined };

function Count({ glyph, title, count }: CountProps): ReactElement | null {
  // Zero and undefined are treated alike: a count of 3 shows the icon and "3", a count of 0 shows
  // neither.
  if (!count) return null;
  return (
    <CustomTooltip title={title}>
      <span>
        <i className={`fa fa-${glyph}`} role="img" aria-label={title} /> {count}
      </span>
    </CustomTooltip>
  );
}
