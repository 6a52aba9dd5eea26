/*
 * Registers the routes that save the hours of a service and that read and save the availability
 * rules of a specialist. Each handler finds its subject first, with `managingIn` for the service
 * and `specialistIn` for the person, and hands the raw body to the state functions, which do the
 * storing.
 */
import type { FastifyInstance } from "fastify";
import type { AvailabilityRule } from "../../../src/js/common/records/services/AvailabilityRule";
import { id, recordOf } from "../../readers";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { describeRule, saveRule } from "../../state/services/availability";
import { saveWorkingHours } from "../../state/services/workingHours";
import { managingIn, SERVICE_PATH } from "./managedServices";

/** When services work, and when each of their specialists does. */
export function workingHourRoutes(app: FastifyInstance, state: State): void {
  app.post(SERVICE_PATH, (request) => {
    // `managingIn` is evaluated before the save is called, so a refusal there leaves the service
    // as it was.
    saveWorkingHours(managingIn(state, request, "canWrite", "canManageConfiguration"), request.body);
    return { success: true };
  });

  app.get(
    "/specialist/getAvailabilityRule",
    ({ session: { person }, query }): AvailabilityRule => describeRule(state, person, specialistIn(query)),
  );

  app.post("/specialist/updateAvailabilityRule", ({ session: { person }, body }) => {
    saveRule(state, person, specialistIn(body), body);
    return { success: true };
  });

  // Serves the query of the one route and the body of the other, as both name the specialist in
  // the same field.
  function specialistIn(fields: unknown): Person {
    const { specialistId } = recordOf({ specialistId: id })(fields);
    const specialist = state.people.withId(Number(specialistId));
    if (!specialist) throw new Refusal(404, "There is no such specialist.");
    return specialist;
  }
}
