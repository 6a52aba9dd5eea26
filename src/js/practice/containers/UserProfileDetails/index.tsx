/*
 * Shows one of a practice's people: avatar, name and account state above, and two tabs below for
 * personal details and permissions. Both forms are created here and handed down to the tabs,
 * together with one shared set of props that says whether anything may be changed. User and
 * practice come in as persistent records, and the parts below get dispatch to send their changes.
 */
import { Popover } from "antd";
import { memo, type ReactElement } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import { VornalixTabs } from "../../../common/components/frame/VornalixTabs";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { AccountStatus, accountStatus } from "../../components/AccountStatus";
import type { PracticeUser } from "../../utils/userStatus";
import { AccountActions } from "./AccountActions";
import { usePermissionForm, usePersonalForm } from "./forms";
import { PermissionTab } from "./PermissionTab";
import { PersonalDetailsTab } from "./PersonalDetailsTab";
import classes from "./UserProfileDetails.module.css";

/**
 * Persistent records are replaced and not altered, so memo's comparison by reference notices a
 * change and skips the render while all three props are the same.
 */
type UserProfileDetailsProps = { user: PracticeUser; practice: Persistent<PracticeRecord>; dispatch: Dispatch };

/**
 * Shown for the status "unverified" alone; for another one that is not "verified" the popover gets
 * false as its content.
 */
const HOW_TO_INVITE = (
  <>
    Click on the 'Send invitation' button to
    <br />
    send the user an authorised invite link
  </>
);

/** One of the practice's people: the account, the person and what they may do here. */
export const UserProfileDetails = memo(function UserProfileDetails(props: UserProfileDetailsProps): ReactElement {
  const { user, practice, dispatch } = props;
  // Somebody who was removed stays read-only even where the practice itself may be written to.
  const canWrite = Boolean(practice.get("canWrite")) && !user.get("removed");
  // Here, not in their tabs: each keeps what was typed while the other one is open.
  const personal = usePersonalForm(user);
  const permissions = usePermissionForm(user);
  // Spread into the account actions and both tabs, so one canWrite reaches all three.
  const common = { user, canWrite, dispatch, practiceId: practice.get("id") };
  return (
    <DashboardPanel title="User profile">
      <div className={classes.person}>
        <DoctorAvatar user={user} large disabledFeature hideOverlay />
        <div className={classes.identity}>
          <b>{user.get("fullname")}</b>
          <div>{user.get("introduction")}</div>
          <div className={classes.address}>{user.get("email")}</div>
          {accountStatus(user) !== "verified" && (
            <Popover content={accountStatus(user) === "unverified" && HOW_TO_INVITE} placement="bottomLeft">
              <span>
                <AccountStatus user={user} />
              </span>
            </Popover>
          )}
        </div>
        <AccountActions {...common} practice={practice} />
      </div>
      <VornalixTabs
        items={[
          {
            key: "details",
            label: "Personal details",
            children: <PersonalDetailsTab {...common} form={personal} />,
          },
          {
            key: "permissions",
            label: "Permissions",
            children: <PermissionTab {...common} form={permissions} />,
          },
        ]}
      />
    </DashboardPanel>
  );
});
