/*
 * Lets the reader look up a person and add them to the selected service as an administrator.
 * Search and selection live in the store: the dialog's callbacks dispatch actions, and what they
 * change comes back through `searchingUsers`.
 */
import type { ReactElement } from "react";
import { FindPersonDialog } from "../../common/components/people/FindPersonDialog";
import type { StoreProps } from "../../common/immutable-store";
import type { UserEntry } from "../../common/records/people/UserEntry";
import { ServiceActions } from "../actions/ServiceActions";
import type { ServicePageState } from "../store";
import { departmentOf } from "../utils/managedService";

const { AssociateAdminWithService, CancelInvitingAdmin, SearchForUsers, SelectUserToInviteAsAdmin } =
  ServiceActions.Actions;

/** Makes somebody an administrator of the service. */
export function InvitingUserAsAdminModal({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  const service = store.get("service").get("selected");
  const search = store.get("service").get("searchingUsers");
  // The dialog is open for as long as the store holds a search, so there is no separate flag;
  // without a selected service there would be nothing to add anybody to.
  if (!service || !search) return null;

  const add = ({ id }: UserEntry): void => {
    dispatch(AssociateAdminWithService({ ...departmentOf(service), userId: id }));
  };
  return (
    <FindPersonDialog
      title="Search for a user to add to the service as administrator"
      prompt="Please enter name / e-mail address of the person to invite"
      selected={search.get("selected")}
      onSearch={(wanted) => dispatch(SearchForUsers(wanted))}
      onSelect={(person) => dispatch(SelectUserToInviteAsAdmin(person))}
      onAdd={add}
      onCancel={() => dispatch(CancelInvitingAdmin())}
    />
  );
}
