/*
 * Shows the name of the user's current practice, as a button where there is another practice to
 * switch to. Pressing it dispatches a prompt for an organisation, and the name changes here once
 * the store has a new current practice.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { UserActions } from "../../../common/actions/UserActions";
import type { UserState } from "../../../common/reducers/user";
import { currentPractice } from "../../../common/utils/session/currentOrganisation";
import type { Dispatch } from "../../../common/utils/store/buildActions";

type PracticeNameProps = { user: MapOf<UserState>; dispatch: Dispatch };

/** Where the referrer works now, and the way to another practice. */
export function PracticeName({ user, dispatch }: PracticeNameProps): ReactElement | null {
  const name = currentPractice(user)?.get("name");
  const switchPractice = (): void => {
    const request = { defaultType: "practice", cancellable: true, disableNonClinicalSelection: false } as const;
    dispatch(UserActions.Actions.PromptForOrganisation(request));
  };
  if (!name) return null;
  // A user without a list of practices counts as having none, and sees plain text as with just
  // one.
  if ((user.get("practices")?.size ?? 0) < 2) return <span>{name}</span>;
  return (
    <Button
      type="text"
      title="Switch practice"
      icon={<i className="fa fa-exchange" aria-hidden="true" />}
      iconPlacement="end"
      onClick={switchPractice}
    >
      {name}
    </Button>
  );
}
