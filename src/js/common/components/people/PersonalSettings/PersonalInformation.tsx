/*
 * Lists the user's name, e-mail address, phone numbers and password, with links that start a
 * change. Nothing is edited in place: a link dispatches user actions, and the rows are drawn from
 * the user passed in. Phone numbers go through `anonymise` for display only.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { UserState } from "../../../reducers/user";
import type { Dispatch } from "../../../utils/store/buildActions";
import { InfoTip } from "../../controls/InfoTip";
import { TextLink } from "../../controls/TextLink";
import { anonymise } from "./anonymise";
import { DataRow } from "./DataRow";
import classes from "./PersonalSettings.module.css";

const { AddingMobileNumber, ChangingMobileNumber, HidePersonalSettings, RemoveMobileNumber, RequestPasswordChange } =
  UserActions.Actions;

type PersonalInformationProps = { user: MapOf<UserState>; dispatch: Dispatch };

/** How the user signs in and is reached. */
export function PersonalInformation({ user, dispatch }: PersonalInformationProps): ReactElement {
  const username = user.get("username");
  // A missing list becomes an empty one, and the row of other numbers is then left out. Each
  // number is the key of its own line, so the list must not hold one twice. Removing passes on the
  // full number, not the masked one.
  const furtherNumbers = user.get("additionalPhoneNumbers")?.toArray() ?? [];

  // Hides the settings before the change of number starts. The link that adds a number dispatches
  // its one action and hides nothing here.
  const changeNumber = (): void => {
    dispatch(HidePersonalSettings());
    dispatch(ChangingMobileNumber(false));
  };

  // The request is made by username, so without one the click does nothing.
  const changePassword = (): void => {
    if (username) dispatch(RequestPasswordChange(username));
  };

  // The asterisks in the password row are fixed text and say nothing about its length.
  return (
    <>
      <h2 className={classes.heading}>Personal information</h2>
      <DataRow label="Username">{username}</DataRow>
      <DataRow label="Email Address">
        <div>
          {user.get("email")}
          <InfoTip about="Email Address">
            Your email address is your username so it can't be changed, but if you need to update these details please
            contact us.
          </InfoTip>
        </div>
      </DataRow>
      <DataRow label="Primary Phone Number">
        <div className={classes.line}>
          {anonymise(user.get("phoneNumber"))}
          <span className={classes.links}>
            <TextLink onClick={changeNumber}>Change</TextLink>
            {user.get("isDoctor") && (
              <>
                <span className={classes.divider} />
                <TextLink onClick={() => dispatch(AddingMobileNumber())}>Add</TextLink>
              </>
            )}
          </span>
        </div>
      </DataRow>
      {furtherNumbers.length > 0 && (
        <DataRow label="Other Phone Numbers">
          {furtherNumbers.map((number) => (
            <div key={number} className={classes.line}>
              {anonymise(number)}
              <TextLink onClick={() => dispatch(RemoveMobileNumber(number))}>Remove</TextLink>
            </div>
          ))}
        </DataRow>
      )}
      <DataRow label="Password">
        <div className={classes.line}>
          ********
          <TextLink onClick={changePassword}>Change</TextLink>
        </div>
      </DataRow>
    </>
  );
}
