/*
 * Lets the reader look up a person and add them to the selected service as a specialist. The
 * search lives in the store under `searchingSpecialists`, and the dialog shows while it is there.
 * Adding first settles the role, asking only if there is a choice, and then dispatches the
 * association.
 */
import type { ReactElement } from "react";
import { prompted } from "../../common/actions/prompted";
import { FindPersonDialog } from "../../common/components/people/FindPersonDialog";
import type { StoreProps } from "../../common/immutable-store";
import type { UserEntry } from "../../common/records/people/UserEntry";
import type { Id } from "../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { ServiceActions } from "../actions/ServiceActions";
import type { ServicePageState } from "../store";
import { departmentOf } from "../utils/managedService";

const {
  AssociateSpecialistWithService,
  CancelInvitingSpecialist,
  SearchForSpecialists,
  SelectUserToInviteAsSpecialist,
} = ServiceActions.Actions;

/** Makes somebody a specialist of the service, in one of its roles where it has any. */
export function InvitingUserAsSpecialistModal({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  const service = store.get("service").get("selected");
  const search = store.get("service").get("searchingSpecialists");
  if (!service || !search) return null;

  const add = async ({ id }: UserEntry): Promise<void> => {
    const roles = await chooseRoles(service, dispatch);
    // Null means that the question was left unanswered, and nothing is sent. An empty list is
    // truthy, so a service without roles can still get specialists.
    if (roles) await dispatch(AssociateSpecialistWithService({ ...departmentOf(service), userId: id, roles }));
  };
  return (
    <FindPersonDialog
      title="Search for a user to add to the service as specialist"
      prompt="Please enter name / e-mail address of the person to invite"
      selected={search.get("selected")}
      onSearch={(wanted) => dispatch(SearchForSpecialists(wanted))}
      onSelect={(person) => dispatch(SelectUserToInviteAsSpecialist(person))}
      onAdd={add}
      onCancel={() => dispatch(CancelInvitingSpecialist())}
    />
  );
}

/** Of several roles the specialist gets one. Without an answer nobody is added. */
async function chooseRoles(service: Persistent<ServiceRecord>, dispatch: Dispatch): Promise<Id[] | null> {
  // Missing roles count as none. Spreading turns the stored collection into a plain array, as the
  // prompt's options.
  const options = [...(service.get("roles") ?? [])].map((role) => ({ value: role.get("id"), label: role.get("name") }));
  // No question for fewer than two roles: none gives an empty list, and a single role with id 5
  // gives [5].
  if (options.length < 2) return options.map(({ value }) => value);
  const answer = await prompted({ dispatch }, { message: "Please select a role for the specialist", options });
  // Compared with null rather than tested for truth, so that no falsy answer is mistaken for a
  // refusal. The chosen value is one of the role ids offered above.
  return answer === null ? null : [answer as Id];
}
