/*
 * Shows how complete the user's profile is, with an edit button that dispatches ShowProfile, and
 * takes itself off the screen once the percentage reaches 100.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { memo } from "react";
import { UserActions } from "../../../common/actions/UserActions";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { ProfileCompleteness, profilePercentage } from "../../../common/components/people/ProfileCompleteness";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/store/buildActions";

type ProfileCompletenessPanelProps = { user: MapOf<UserState>; dispatch: Dispatch };

/** There until nothing is missing. */
export const ProfileCompletenessPanel = memo(function ProfileCompletenessPanel(props: ProfileCompletenessPanelProps) {
  // At 99 the panel is still there; at 100 or more it renders nothing, title and button included.
  // ProfileCompleteness below gets the same props, so the check here and the details shown there
  // rest on the same user record.
  if (profilePercentage(props.user) >= 100) return null;
  const editProfile = (): void => {
    props.dispatch(UserActions.Actions.ShowProfile());
  };
  return (
    <DashboardPanel
      title="Profile completion"
      titleButtons={
        <Button
          type="text"
          size="small"
          aria-label="Edit your profile"
          title="Edit your profile"
          icon={<MaterialIcon name="edit" />}
          onClick={editProfile}
        />
      }
    >
      <ProfileCompleteness {...props} />
    </DashboardPanel>
  );
});
