/*
 * Offers two ways to add somebody to the practice, from a menu that opens at the button. Each item
 * merely dispatches an action: InvitingDoctor for an existing user, or CreatingGPUser with an
 * empty object for a new one, so nothing is sent from here directly.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { MenuButton } from "../../../common/components/controls/MenuButton";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { PracticeActions } from "../../actions/PracticeActions";

const { CreatingGPUser, InvitingDoctor } = PracticeActions.Actions;

export function AddUserButton({ dispatch }: { dispatch: Dispatch }): ReactElement {
  return (
    <MenuButton
      placement="bottomRight"
      items={[
        { key: "existing", label: "Add an existing Vornalix user", onClick: () => dispatch(InvitingDoctor()) },
        { key: "new", label: "Invite a new user to Vornalix", onClick: () => dispatch(CreatingGPUser({})) },
      ]}
    >
      <Button size="small" icon={<i className="fa fa-plus" aria-hidden="true" />}>
        Add a user to this group
      </Button>
    </MenuButton>
  );
}
