/*
 * Draws a person as a chip with picture, name and job title, which opens the profile. The chip's
 * click sets a flag, the profile is mounted while the flag is set, and onHide clears it. Chip and
 * profile holder both stop their clicks, so a table row that listens for clicks does not react to
 * either.
 */
import { type CSSProperties, type MouseEvent, type ReactElement, type SyntheticEvent, useState } from "react";
import { later } from "../utils/pages/later";
import { styled } from "../utils/screen/styled";
import { persist } from "../utils/store/persistent";
import classes from "./DoctorDetails.module.css";
import type { FavouriteCallbacks, Person } from "./PersonProfile";

/**
 * The component comes by a dynamic import; the import above brings in types and loads no code.
 */
const PersonProfile = later(async () => (await import("./PersonProfile")).PersonProfile);

type DoctorDetailsProps = FavouriteCallbacks & { person: Person; containerStyle?: CSSProperties };

const AvatarPicture = styled("span", classes.picture);
const DoctorName = styled("span", classes.name);
const DoctorJobTitle = styled("span", classes.jobTitle);
/**
 * React events bubble through the component tree and not the page, so even a profile drawn in a
 * portal would send its clicks to the row if nothing around it stopped them.
 */
const ProfileHolder = styled("span", undefined);

/** What is clicked in the profile is no click on the table row that holds the chip. */
const keepFromRow = (event: SyntheticEvent): void => event.stopPropagation();

/** A person in a line of a table; a click opens the person's profile. */
export function DoctorDetails({ person, containerStyle, ...favourites }: DoctorDetailsProps): ReactElement {
  const [show, setShow] = useState(false);
  const open = (event: MouseEvent): void => {
    event.preventDefault();
    event.stopPropagation();
    setShow(true);
  };
  return (
    <>
      <button type="button" className={classes.chip} style={containerStyle} title={person.name} onClick={open}>
        <AvatarPicture>
          {person.avatar ? <img src={person.avatar} alt="" /> : <i className="fa fa-user" aria-hidden="true" />}
        </AvatarPicture>
        <span>
          <DoctorName>{person.name}</DoctorName>
          {person.introduction && <DoctorJobTitle>{person.introduction}</DoctorJobTitle>}
        </span>
      </button>
      {show && (
        <ProfileHolder onClick={keepFromRow}>
          <PersonProfile show person={persist(person)} onHide={() => setShow(false)} {...favourites} />
        </ProfileHolder>
      )}
    </>
  );
}
