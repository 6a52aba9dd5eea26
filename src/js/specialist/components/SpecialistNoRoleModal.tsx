/*
 * Lists the services for which the user has no role and asks them to contact the administrator.
 * The list is worked out from the user in the store at render time, and closing dispatches
 * ConfirmNoRole; the dialog keeps no open or closed state itself.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { Dialog, FOCUS_FIRST } from "../../common/components/dialogs/Dialog";
import type { StoreProps } from "../../common/immutable-store";
import { SpecialistDashboardActions } from "../actions/SpecialistDashboardActions";
import type { SpecialistState } from "../store";
import { servicesWithoutRole } from "../utils/servicesWithoutRole";

/** Warns of services where the user has no role yet, until it has been read. */
export function SpecialistNoRoleModal({ store, dispatch }: StoreProps<SpecialistState>): ReactElement {
  // Shared by the button and by dismissing the dialog, so both ways count as having read the
  // warning.
  const close = (): void => {
    dispatch(SpecialistDashboardActions.Actions.ConfirmNoRole());
  };
  return (
    <Dialog
      title="Warning"
      onDismiss={close}
      footer={
        <Button type="primary" danger {...FOCUS_FIRST} onClick={close}>
          Close
        </Button>
      }
    >
      <p>You have not been allocated a role for the following service(s):</p>
      <ul>
        {servicesWithoutRole(store.get("user"))?.map((service) => (
          <li key={service.get("id")}>{service.get("name")}</li>
        ))}
      </ul>
      <small>
        Please contact the service administrator for the above service(s) to ensure that a role is added to your account
        for that service.
      </small>
    </Dialog>
  );
}
