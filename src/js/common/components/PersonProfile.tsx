import { Button } from "antd";
import type { ReactElement } from "react";
import type { Id } from "../records/UserRecord";
import { path } from "../utils/path";
import type { Persistent } from "../utils/persistent";
import { SERVER_ADDRESS } from "../utils/settings";
import { classNames } from "../utils/styled";
import { Dialog, FOCUS_FIRST } from "./Dialog";
import { ProfileText } from "./ProfileText";
import classes from "./profile.module.css";

/** What a person chip or card knows of a person; what is not named here goes with it unchanged. */
export type Person = {
  id?: Id;
  name?: string;
  fullname?: string;
  /** The job title. */
  introduction?: string | null;
  /** Where the person works: a practice, or else any organisation. */
  practice?: string | { name?: string } | null;
  company?: string | null;
  /** Addresses of pictures. */
  avatar?: string | null;
  logo?: string | null;
  /** The server has a photo; it changes with the version. */
  hasAvatar?: boolean | null;
  version?: number;
  qualification?: string | null;
  professionalId?: string | null;
  professionalIdType?: string | null;
  /** Rich text. */
  profile?: string | null;
  [detail: string]: unknown;
};

export type FavouriteCallbacks = {
  updateFavouriteSpecialist?: (id: Id, isFavourite: boolean) => Promise<unknown>;
  isFavouriteSpecialist?: (id: Id) => boolean;
};

type PersonProfileProps = FavouriteCallbacks & {
  person: Persistent<Person>;
  show: boolean;
  onHide: () => void;
  isAdmin?: boolean;
};

/** The card that tells who somebody is. */
export function PersonProfile({ person, show, onHide }: PersonProfileProps): ReactElement | null {
  if (!show) return null;
  const details = person.toJS() as Person;
  const { introduction, logo, qualification, professionalId, professionalIdType, profile } = details;
  const name = details.name || details.fullname;
  const photo = photoOf(details);
  return (
    <Dialog
      title={name ? `Profile of ${name}` : "Profile"}
      hideTitle
      onDismiss={onHide}
      footer={
        <Button {...FOCUS_FIRST} onClick={onHide}>
          Close
        </Button>
      }
    >
      <header className={classNames(classes.profileHeader, !logo && classes.noLogo)}>
        {photo && <img className={classes.avatar} src={photo} alt="" />}
        {logo && <img className={classes.logo} src={logo} alt="" />}
        <h2>{name}</h2>
        <p className={classes.hospitalName}>
          {[introduction, !logo && workplaceOf(details)].filter(Boolean).join(", ")}
        </p>
        {(qualification || professionalId) && (
          <p className={classes.qualification}>
            <span>{qualification}</span>
            {professionalId && (
              <span className="selectable-text">
                {professionalIdType || "GMC"}: {professionalId}
              </span>
            )}
          </p>
        )}
      </header>
      <ProfileText profile={profile} className={classes.text} />
    </Dialog>
  );
}

function photoOf({ id, avatar, hasAvatar, version = 0 }: Person): string | null | undefined {
  return avatar || (hasAvatar && id ? SERVER_ADDRESS + path`/user/photo/${id}/${version}` : null);
}

function workplaceOf({ practice, company }: Person): string | null | undefined {
  return (typeof practice === "object" ? practice?.name : practice) || company;
}
