/*
 * Shows the specialist's photo, name, standing and a profile text, with a link that opens the full
 * profile over the page. The persistent record is made plain for reading, and made persistent
 * again, with the logo's address added, for the profile. Whether the profile is open is the card's
 * only state.
 */
import { Avatar } from "antd";
import { type ReactElement, useState } from "react";
import { TextLink } from "../../../../common/components/controls/TextLink";
import { PersonProfile } from "../../../../common/components/PersonProfile";
import { ProfileText } from "../../../../common/components/people/ProfileText";
import type { CasePerson } from "../../../../common/records/cases/CaseRecord";
import { path } from "../../../../common/utils/server/path";
import { SERVER_ADDRESS } from "../../../../common/utils/server/settings";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { type Persistent, persist, plain } from "../../../../common/utils/store/persistent";
import { favouritesOf } from "../../../utils/favouritesOf";
import classes from "./SpecialistCard.module.css";

type SpecialistCardProps = { specialist: Persistent<CasePerson>; dispatch: Dispatch };

/** Whom the referrer is talking to. */
export function SpecialistCard({ specialist, dispatch }: SpecialistCardProps): ReactElement {
  const [showsProfile, setShowsProfile] = useState(false);
  const details = plain<CasePerson>(specialist);
  // The version is part of the photo's address, so a new version is a new address and the browser
  // does not show the old photo from its cache. Person 8 without a version gets /user/photo/8/0.
  const { id, version = 0, stars, qualification, professionalId, professionalIdType } = details;
  // Null both keeps the image off the card and tells the profile that there is no logo.
  const logo = details.hasLogo ? SERVER_ADDRESS + path`/user/${id}/logo` : null;

  // Stars are compared with undefined, so that a value of 0 is still shown; an empty qualification
  // or professional id leaves out its line. The id is labelled "GMC" unless the record names
  // another type.
  return (
    <section className={classes.card} aria-label="Specialist">
      <Avatar
        shape="square"
        className={classes.photo}
        src={details.hasAvatar && SERVER_ADDRESS + path`/user/photo/${id}/${version}`}
        icon={<i className="fa fa-user" aria-hidden="true" />}
      />
      <div className={classes.person}>
        <h2>{details.name}</h2>
        <p className={classes.jobTitle}>{details.introduction}</p>
        <p>{details.address}</p>
      </div>
      <div className={classes.standing}>
        {logo && <img src={logo} alt="" />}
        {qualification && <p>{qualification}</p>}
        {stars !== undefined && (
          <p>
            <i className="fa fa-star" role="img" aria-label="Stars:" /> {stars}
          </p>
        )}
        {professionalId && (
          <p className="selectable-text">
            {professionalIdType || "GMC"}: {professionalId}
          </p>
        )}
      </div>
      <div className={classes.more}>
        <ProfileText profile={details.profile} className={classes.profile} />
        <TextLink onClick={() => setShowsProfile(true)}>View Full Profile</TextLink>
      </div>
      <PersonProfile
        person={persist({ ...details, logo })}
        show={showsProfile}
        onHide={() => setShowsProfile(false)}
        {...favouritesOf(dispatch)}
      />
    </section>
  );
}
