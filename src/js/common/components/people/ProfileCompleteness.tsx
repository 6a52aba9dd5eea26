/*
 * Works out how much of a clinician's profile is filled in, and shows it as a progress bar above a
 * list of steps. `stepsOf` alone decides which steps there are and when one is done. The
 * percentage and the list both come from it, so a further step changes both. Each link opens the
 * profile, whether its step is done or not.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { UserActions } from "../../actions/UserActions";
import type { UserState } from "../../reducers/user";
import type { SignedInUser } from "../../utils/session/currentOrganisation";
import type { Dispatch } from "../../utils/store/buildActions";
import { TextLink } from "../controls/TextLink";
import classes from "./ProfileCompleteness.module.css";

/** What the text editor leaves when everything in it is deleted. */
const EMPTIED_TEXT = "<p><br></p>";

/**
 * Missing text, mere blanks and the emptied text of the editor are empty. Other markup counts as
 * content, even if it shows nothing.
 */
export function isEmpty(text: string | null | undefined): boolean {
  return ["", EMPTIED_TEXT].includes(text?.trim() ?? "");
}

type Step = { label: string; isDone: boolean };

function stepsOf(user: MapOf<UserState>): Step[] {
  return [
    { label: "Add a profile photo", isDone: Boolean(user.get("hasAvatar")) },
    { label: "Add registration number", isDone: !isEmpty(user.get("professionalId")) },
    { label: "Add bio", isDone: !isEmpty(user.get("profile")) },
  ];
}

/** How much of what colleagues look for is there. */
export function profilePercentage(user: SignedInUser): number {
  // With nobody signed in there are no steps to count.
  if (!user) return 0;
  const steps = stepsOf(user);
  // The steps weigh the same: one of three gives 33, two give 67, and three give 100.
  return Math.round((steps.filter(({ isDone }) => isDone).length / steps.length) * 100);
}

type ProfileCompletenessProps = { user: MapOf<UserState>; dispatch: Dispatch };

/** Leads clinicians to what their own profile lacks. */
export function ProfileCompleteness({ user, dispatch }: ProfileCompletenessProps): ReactElement {
  const showProfile = (): void => {
    dispatch(UserActions.Actions.ShowProfile());
  };
  const percentage = profilePercentage(user);
  // Screen readers skip the icons, so a finished step also says so in hidden text.
  return (
    <>
      <div className={classes.completion}>
        <progress value={percentage} max={100} aria-label="Profile completion" />
        {percentage}%
      </div>
      <ul className={classes.steps}>
        {stepsOf(user).map(({ label, isDone }) => (
          <li key={label}>
            <i
              className={`fa ${isDone ? "fa-check-circle" : `fa-plus-circle ${classes.missing}`}`}
              aria-hidden="true"
            />
            <TextLink onClick={showProfile}>
              {label}
              {isDone && <span className="visually-hidden"> (done)</span>}
            </TextLink>
          </li>
        ))}
      </ul>
    </>
  );
}
