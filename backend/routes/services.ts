/*
 * Answers what a referrer needs to choose a service: the services on offer, their maps and forms,
 * and whether they can be reached. The list of services depends on the person's membership of a
 * practice, while forms and availability start from a choice in the body. That choice is resolved
 * by one shared helper, so the same ids lead to the same service in both.
 */
import type { FastifyInstance } from "fastify";
import type { ConsultationAvailability } from "../../src/js/common/records/ConsultationAvailability";
import type { NewCall } from "../../src/js/common/records/NewCall";
import { texts } from "../fields";
import { bookingsOffered } from "../state/calls/bookableTimes";
import { callCapacityOf } from "../state/calls/callCapacity";
import { takeForCase } from "../state/patients/patientForCase";
import { bareNumber } from "../state/patients/patientLookUp";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";
import { availabilityOf, type Choice, formsOf } from "../state/services/choice";
import { offersOf } from "../state/services/serviceOffers";
import { sendFile } from "../uploads";

type OpenServices = Pick<NewCall, "specialities" | "requiresSummaryMailbox" | "patient">;

export function serviceRoutes(app: FastifyInstance, state: State): void {
  // Both addresses get the same handler and so the same answer.
  for (const url of ["/consultation/availableDepartments", "/consultation/availableHospitalDepartments"]) {
    app.get(url, ({ session, query }): OpenServices => {
      const { nhsNumber, practiceId, ...flags } = texts(
        query,
        "nhsNumber",
        "practiceId",
        "includeExternalHospital",
        "filterFormData",
        "loadSimpleData",
      );
      // The empty object lets the destructuring work when there is no membership; practice is then
      // undefined and the request is refused before a patient is taken.
      const { organisation: practice } =
        state.memberships.find(session.person, { kind: "practice", id: Number(practiceId) }) ?? {};
      if (!practice) throw new Refusal(403, "You do not work for this practice.");
      const external = flags.includeExternalHospital === "true";
      // Either flag is enough to leave the forms out: with filterFormData "true" and
      // loadSimpleData missing, withForms is false.
      const withForms = flags.filterFormData !== "true" && flags.loadSimpleData !== "true";
      return {
        specialities: offersOf(state.services, { external, withForms }),
        requiresSummaryMailbox: false,
        patient: nhsNumber ? takeForCase(state, practice, bareNumber(nhsNumber)) : undefined,
      };
    });
  }

  app.get("/consultation/pathwayMap", ({ query }, reply) => {
    const { pathwayId, fileId } = texts(query, "pathwayId", "fileId");
    return sendFile(reply, state.services.mapOf(pathwayId, fileId));
  });

  app.post("/consultation/fetchSelectForm", ({ body }) => formsOf(choiceIn(body)));

  app.post("/consultation/availability", ({ session: { person }, body }): ConsultationAvailability => {
    const choice = choiceIn(body);
    // Where both parts have a field of the same name, the later one, from the bookings, wins.
    const available = { ...availabilityOf(choice), ...bookingsOffered(state, person, choice) };
    // Capacity is worked out just when a call is available; otherwise its fields are missing from
    // the answer.
    return available.callAvailable ? { ...available, ...callCapacityOf(state, choice.service) } : available;
  });

  function choiceIn(body: unknown): Choice {
    const { specialityId, pathwayId, triageHubId } = texts(body, "specialityId", "pathwayId", "triageHubId");
    return state.services.choose(specialityId, pathwayId, triageHubId);
  }
}
