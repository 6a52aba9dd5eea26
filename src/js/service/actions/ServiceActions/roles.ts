/*
 * Adds and removes the roles of a service and assigns them to its specialists. The shared role
 * helpers do the sending; an assignment first compares what the page showed with what the server
 * holds now, so that two people can edit the same specialist.
 */
import { attempt } from "../../../common/actions/attempt";
import { ifRefused } from "../../../common/actions/lostAnswers";
import { rolesOf } from "../../../common/actions/people/roles";
import type { Id } from "../../../common/records/people/UserRecord";
import type { DeferredAction, HandlerContext } from "../../../common/utils/store/buildActions";
import { withChoices } from "../../../common/utils/store/withChoices";
import { ownServiceAddress, selectedService } from "../../utils/managedService";
import { latestPeople } from "../latestPeople";
import { ServiceActions } from ".";
import type { ServiceAnswer } from "./service";

const roles = rolesOf<ServiceAnswer>({
  ownAddress: ownServiceAddress,
  people: "specialists",
  newRole: { callAssignmentOrder: 0, callDescription: "" },
  refusal: ifRefused("Save roles error, please use a valid role."),
  fetch: (): DeferredAction<unknown> => ServiceActions.Actions.FetchService(),
  // An answer that already holds the service can be shown through this action, without another
  // fetch.
  fetched: (service): DeferredAction<unknown> => ServiceActions.Actions.FetchedService(service),
});

type SpecialistRoles = Parameters<typeof roles.assign>[1];

/** What the service's specialists can be called as. */
export const roleHandlers = {
  AddServiceRole: roles.add,
  RemoveServiceRole: roles.remove,

  /** All of them are saved together: what a colleague has given or taken since the page was told them stays so. */
  async UpdateSpecialistRoles(context: HandlerContext<SpecialistRoles>, change: SpecialistRoles): Promise<void> {
    const { doctorId, roles: chosen } = change;
    // Read before the wait below, as the store may hold newer roles afterwards and the user's own
    // change could no longer be told apart.
    const shown = rolesHeldBy(context, doctorId);
    const people = await attempt(context, () => latestPeople(ownServiceAddress(context)));
    if (!people) return;
    // Someone who is no longer among the latest people counts as having no roles.
    const held = people.find(({ id }) => id === doctorId)?.roles ?? [];
    const latest = held.map(({ id }) => id);
    // If the page showed 51, the user chose 51 and 52, and a colleague has added 53 meanwhile,
    // then 51, 52 and 53 are assigned.
    await roles.assign(context, { doctorId, roles: withChoices(latest, shown, chosen) });
  },
};

/**
 * Empty when no service is selected, the specialist is unknown or has no roles.
 */
function rolesHeldBy(context: Pick<HandlerContext, "currentState">, specialistId: Id): Id[] {
  const specialist = selectedService(context)
    ?.get("specialists")
    ?.find((one) => one.get("id") === specialistId);
  return Array.from(specialist?.get("roles") ?? [], (role) => role.get("id"));
}
