import { Button } from "antd";
import type { ReactElement } from "react";
import { Dialog } from "../../common/components/Dialog";
import type { StoreProps } from "../../common/immutable-store";
import { SpecialistDashboardActions } from "../actions/SpecialistDashboardActions";
import type { SpecialistState } from "../store";

/** Warns of services where the user has no role yet, until it has been read. */
export function SpecialistNoRoleModal({ store, dispatch }: StoreProps<SpecialistState>): ReactElement | null {
  const services = store.get("user").get("managingServices");
  const withoutRole = services?.filter(
    (service) => !service.get("intermediateServices")?.size && service.get("hasSpecialistRole") === false,
  );
  if (!store.get("dashboard").get("showSpecialistNoRole") || !withoutRole?.size) return null;

  const close = (): void => {
    dispatch(SpecialistDashboardActions.Actions.ConfirmNoRole());
  };
  return (
    <Dialog
      title="Warning"
      onDismiss={close}
      footer={
        <Button type="primary" danger onClick={close}>
          Close
        </Button>
      }
    >
      <p>You have not been allocated a role for the following service(s):</p>
      <ul>
        {withoutRole.map((service) => (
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
