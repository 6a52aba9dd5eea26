/*
 * Shows the people of the selected service in two panels, specialists and administrators, with
 * buttons for adding some to either. The service and the sorting of each panel come from the
 * store. The buttons that add people only dispatch an action, while the one for roles sets local
 * state that opens the role dialog here.
 */
import { type ReactElement, type ReactNode, useMemo, useState } from "react";
import type { StoreProps } from "../../../common/immutable-store";
import { ServiceActions } from "../../actions/ServiceActions";
import { TitleButton, type TitleButtonProps } from "../../components/TitleButton";
import type { ServicePageState } from "../../store";
import { specialistsAndAdmins } from "../../utils/peopleOf";
import { ServiceUsersPanel } from "../ServiceUsersPanel";
import { RoleSettingsModal } from "./RoleSettingsModal";
import classes from "./ServiceUsersManager.module.css";

const { CreatingServiceUser, InvitingAdmin, InvitingSpecialist } = ServiceActions.Actions;

/** The people who work for the service, and the ways to add some. */
export function ServiceUsersManager({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  const [showRoleSettings, setShowRoleSettings] = useState(false);
  const service = store.get("service").get("selected");
  // Has to stay above the return below, since hooks must run in the same order on every render; it
  // therefore also runs without a service. The lists are worked out again only when the store
  // holds another service object.
  const { specialists, admins } = useMemo(() => specialistsAndAdmins(service), [service]);
  if (!service) return null;

  // Sort column and direction are looked up under the panel's own key, so each panel has its own
  // sorting.
  const panel = (sortKey: "specialist" | "admin") => ({
    store,
    dispatch,
    sortKey,
    sort: store.get("service").get("sort").get(sortKey),
    order: store.get("service").get("order").get(sortKey),
  });
  // Without the right to write this gives the falsy flag itself, which React draws as nothing.
  // Titles serve as keys and so must differ within one panel.
  const buttons = (...all: TitleButtonProps[]): ReactNode =>
    service.get("canWrite") && all.map((button) => <TitleButton key={button.title} {...button} />);
  return (
    <div className={classes.panels}>
      <ServiceUsersPanel
        {...panel("specialist")}
        users={specialists}
        title="Specialists"
        titleButtons={buttons(
          {
            title: "Invite an existing user to be a specialist",
            glyph: "fa-search-plus",
            onClick: () => dispatch(InvitingSpecialist()),
          },
          { title: "Configure user roles", glyph: "fa-cog", onClick: () => setShowRoleSettings(true) },
          {
            title: "Add a new user",
            glyph: "fa-plus",
            onClick: () => dispatch(CreatingServiceUser({ specialist: true })),
          },
        )}
        itemDescription="specialist"
        enableRoleSettings
        isSpecialist
        showDepartments
      />
      <ServiceUsersPanel
        {...panel("admin")}
        users={admins}
        title="Administrators"
        titleButtons={buttons(
          {
            title: "Invite an existing user to be an administrator",
            glyph: "fa-search-plus",
            onClick: () => dispatch(InvitingAdmin()),
          },
          {
            title: "Add a new administrator",
            glyph: "fa-plus",
            // Starts a new user with both the administrative and the reporting flag set; the
            // button for specialists sets neither.
            onClick: () => dispatch(CreatingServiceUser({ specialist: false, administrative: true, reporting: true })),
          },
        )}
        itemDescription="administrator"
      />
      {showRoleSettings && (
        <RoleSettingsModal service={service} dispatch={dispatch} onHide={() => setShowRoleSettings(false)} />
      )}
    </div>
  );
}
