/*
 * Draws the signed-in user in two pieces, a picture and a name with details, which the bar and the
 * menu share. Both only read the user.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import type { UserState } from "../../../reducers/user";
import { path } from "../../../utils/server/path";
import { SERVER_ADDRESS } from "../../../utils/server/settings";
import classes from "./UserCard.module.css";

type UserProps = { user: MapOf<UserState> };

/** The user's photo, or a person. */
export function Avatar({ user, inMenu = false }: UserProps & { inMenu?: boolean }): ReactElement {
  // The inMenu flag changes nothing but the class names, so the same picture can be styled apart
  // in the bar and in the menu.
  if (!user.get("hasAvatar")) {
    return <i className={`fa fa-user ${classes.icon} ${inMenu ? "drop-icon" : "icon"}`} aria-hidden="true" />;
  }
  // The version is part of the address, so a photo with a new version is fetched rather than taken
  // from the browser's cache. The empty alt leaves naming to the surrounding text or button.
  return (
    <img
      className={`${classes.photo} ${inMenu ? "drop-profilePic" : "profilePic"}`}
      src={SERVER_ADDRESS + path`/user/photo/${user.get("id") ?? ""}/${user.get("version") ?? ""}`}
      alt=""
    />
  );
}

/** Who is signed in, as what and where; in magenta while somebody else acts as this user. */
export function UserName({ user }: UserProps): ReactElement {
  // Present only while somebody acts as this user: the name then reads "A as B", with A the acting
  // person and B the user.
  const actingPerson = user.getIn(["switchFromUser", "fullName"]);
  const fullName = user.get("fullname");
  return (
    <>
      <strong className={actingPerson ? classes.runAs : classes.fullName}>
        {actingPerson && `${actingPerson} as `}
        {fullName}
      </strong>
      <span>{user.get("id") && user.get("introduction")}</span>
      <span className="show-company">{user.get("company")}</span>
    </>
  );
}
