/*
 * Lets managers choose who is first on call for a role and save the order in which specialists are
 * rung, and shows on which times of a day a role had nobody free. Each route first has managingIn
 * find the service and check the rights, then reads its input, and leaves the work to the state
 * functions. Bad input ends in a Refusal before anything is saved.
 */
import type { FastifyInstance } from "fastify";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { CapacityEvent } from "../../../src/js/common/records/services/RosterEntry";
import { SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { texts } from "../../fields";
import { day, id, listOf, optional, recordOf } from "../../readers";
import { capacityEventsOf } from "../../state/calls/callCapacity";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { makeFirstOnCall, saveCallOrder } from "../../state/services/firstOnCall";
import { inList } from "../../state/services/ownLists";
import { colleagueIn } from "../../state/services/servicePeople";
import type { Service } from "../../state/services/services";
import { managingIn, SERVICE_PATH } from "./managedServices";

const firstOnCallIn = recordOf({ userId: optional(id), day: optional(day(SHOWN_DATE)) });
const orderIn = recordOf({ specialistIds: listOf(id), selectedDate: optional(day(SHOWN_DATE)) });

/** Whom a service calls before whom, and which calls found nobody free. */
export function callOrderRoutes(app: FastifyInstance, state: State): void {
  app.post(`${SERVICE_PATH}/roles/:roleId/firstOnCall`, (request) => {
    const managing = managingIn(state, request, "canWrite");
    const { userId, day: from } = firstOnCallIn(request.body);
    // A userId of null takes the role's first person away. Anybody else has to be a colleague in
    // this service.
    const person = userId === null ? undefined : colleagueIn(managing, String(userId)).person;
    makeFirstOnCall(state, managing.service, roleIn(managing.service, request.params), person, from);
    return { success: true };
  });

  app.post(`${SERVICE_PATH}/rosters/ordering`, (request) => {
    const { service } = managingIn(state, request, "canWrite");
    const { specialistIds, selectedDate } = orderIn(request.body);
    // All ids are looked up before saving starts, so one unknown id refuses the whole order.
    saveCallOrder(state, service, specialistIds.map(personWith), selectedDate);
    return { success: true };
  });

  app.get(`${SERVICE_PATH}/capacityEvents/:day/:roleId`, (request): CapacityEvent[] => {
    const { service } = managingIn(state, request, "canRead", "isSpecialist");
    // The day is written with dashes here, since slashes would split the path.
    const date = day("DD-MM-YYYY")(texts(request.params, "day").day);
    return capacityEventsOf(state, service, roleIn(service, request.params), date);
  });

  function personWith(wanted: Id): Person {
    // Searches all people and not just the service's own, because specialists of other services
    // can have a place in the order, too. Text that isn't a number becomes NaN and is refused.
    const person = state.people.withId(Number(wanted));
    if (!person) throw new Refusal(400, "There is no such specialist.");
    return person;
  }
}

function roleIn({ roles }: Service, params: unknown): Id {
  const [role] = inList(roles, texts(params, "roleId").roleId);
  if (!role) throw new Refusal(404, "The service has no such role.");
  return role.id;
}
