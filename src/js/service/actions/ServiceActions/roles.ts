import { rolesOf } from "../../../common/actions/people/roles";
import type { DeferredAction } from "../../../common/utils/buildActions";
import { ownServiceAddress } from "../../utils/managedService";
import { ServiceActions } from ".";
import type { ServiceAnswer } from "./service";

const roles = rolesOf<ServiceAnswer>({
  ownAddress: ownServiceAddress,
  people: "specialists",
  newRole: { callAssignmentOrder: 0, callDescription: "" },
  refusal: "Save roles error, please use a valid role.",
  fetch: (): DeferredAction<unknown> => ServiceActions.Actions.FetchService(),
  fetched: (service): DeferredAction<unknown> => ServiceActions.Actions.FetchedService(service),
});

/** What the service's specialists can be called as. */
export const roleHandlers = {
  AddServiceRole: roles.add,
  RemoveServiceRole: roles.remove,
  UpdateSpecialistRoles: roles.assign,
};
