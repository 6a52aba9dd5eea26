/*
 * Renders the dialog that finds a specialist whose times are to be shown in the selected service's
 * roster. It keeps no state itself: the person picked is read from the store, and searching,
 * picking, adding and cancelling are dispatched as actions.
 */
import type { ReactElement } from "react";
import { FindPersonDialog } from "../../common/components/people/FindPersonDialog";
import type { StoreProps } from "../../common/immutable-store";
import type { UserEntry } from "../../common/records/people/UserEntry";
import { ServiceActions } from "../actions/ServiceActions";
import type { ServicePageState } from "../store";
import { departmentOf } from "../utils/managedService";

const { CancelFollowingSpecialistRoster, FollowSpecialistRoster, SearchForSpecialists, SelectUserToFollowRoster } =
  ServiceActions.Actions;

/** Shows a specialist's times in the service's roster too. */
export function InvitingUserToFollowRosterModal(props: StoreProps<ServicePageState>): ReactElement | null {
  const { store, dispatch } = props;
  const service = store.get("service").get("selected");
  const search = store.get("service").get("followingSpecialistRoster");
  // Without a selected service there is no department to add to, and without search state there is
  // nothing to fill the dialog with, so nothing is drawn.
  if (!service || !search) return null;

  // The action takes a list of ids, so the one person handed over by the dialog is wrapped in one.
  const add = ({ id }: UserEntry): void => {
    dispatch(FollowSpecialistRoster({ ...departmentOf(service), specialistIds: [id] }));
  };
  return (
    <FindPersonDialog
      title="Search for a specialist to view roster"
      prompt="Please enter name / e-mail address of the specialist"
      selected={search.get("selected")}
      onSearch={(wanted) => dispatch(SearchForSpecialists(wanted))}
      onSelect={(person) => dispatch(SelectUserToFollowRoster(person))}
      onAdd={add}
      onCancel={() => dispatch(CancelFollowingSpecialistRoster())}
    />
  );
}
