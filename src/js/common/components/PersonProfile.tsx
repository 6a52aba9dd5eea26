import { Button } from "antd";
import type { ReactElement } from "react";
import type { FavouriteMark } from "../records/people/FavouriteMark";
import type { Id } from "../records/people/UserRecord";
import { classNames } from "../utils/screen/styled";
import { path } from "../utils/server/path";
import { SERVER_ADDRESS } from "../utils/server/settings";
import { type Persistent, plain } from "../utils/store/persistent";
import { TextLink } from "./controls/TextLink";
import { Dialog, FOCUS_FIRST } from "./dialogs/Dialog";
import { FavouriteStar } from "./people/FavouriteStar";
import { ProfileText } from "./people/ProfileText";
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

/** With them the user's favourite specialists are kept in the card. */
export type FavouriteCallbacks = {
  /** Rejects when nothing was changed. */
  updateFavouriteSpecialist?: (id: Id, isFavourite: boolean) => Promise<unknown>;
  isFavouriteSpecialist?: (id: Id) => Promise<FavouriteMark>;
  /** Leads to the list of them. */
  onShowFavourites?: () => void;
};

type PersonProfileProps = FavouriteCallbacks & {
  person: Persistent<Person>;
  show: boolean;
  onHide: () => void;
  isAdmin?: boolean;
};

/** The card that tells who somebody is. */
export function PersonProfile({ person, show, onHide, ...favourites }: PersonProfileProps): ReactElement | null {
  if (!show) return null;
  const details = plain<Person>(person);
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
        {details.id !== undefined && <Favourites id={details.id} name={name} onLeave={onHide} {...favourites} />}
      </header>
      <ProfileText profile={profile} className={classes.text} />
    </Dialog>
  );
}

type FavouritesProps = FavouriteCallbacks & { id: Id; name?: string; onLeave: () => void };

function Favourites(props: FavouritesProps): ReactElement | null {
  const { id, name, onLeave, isFavouriteSpecialist, updateFavouriteSpecialist, onShowFavourites } = props;
  if (!isFavouriteSpecialist || !updateFavouriteSpecialist) return null;
  const openList = (): void => {
    onLeave();
    onShowFavourites?.();
  };
  return (
    <p className={classes.favourites}>
      <FavouriteStar key={id} id={id} name={name} onAsk={isFavouriteSpecialist} onChange={updateFavouriteSpecialist} />
      {onShowFavourites && <TextLink onClick={openList}>My Specialists</TextLink>}
    </p>
  );
}

/** Where the person's picture is, if there is one. */
export function photoOf({ id, avatar, hasAvatar, version = 0 }: Person): string | null | undefined {
  return avatar || (hasAvatar && id ? SERVER_ADDRESS + path`/user/photo/${id}/${version}` : null);
}

function workplaceOf({ practice, company }: Person): string | null | undefined {
  return (typeof practice === "object" ? practice?.name : practice) || company;
}
