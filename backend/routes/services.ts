import type { FastifyInstance } from "fastify";
import type { ConsultationAvailability } from "../../src/js/common/records/ConsultationAvailability";
import type { ServiceOffer } from "../../src/js/common/records/ServiceOffer";
import { texts } from "../fields";
import { availabilityOf, type Choice, formsOf } from "../state/choice";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";
import { offersOf } from "../state/serviceOffers";

export function serviceRoutes(app: FastifyInstance, state: State): void {
  for (const url of ["/consultation/availableDepartments", "/consultation/availableHospitalDepartments"]) {
    app.get(url, ({ session, query }): { specialities: ServiceOffer[] } => {
      const { practiceId, ...flags } = texts(
        query,
        "practiceId",
        "includeExternalHospital",
        "filterFormData",
        "loadSimpleData",
      );
      if (!state.memberships.find(session.person, { kind: "practice", id: Number(practiceId) })) {
        throw new Refusal(403, "You do not work for this practice.");
      }
      const external = flags.includeExternalHospital === "true";
      const withForms = flags.filterFormData !== "true" && flags.loadSimpleData !== "true";
      return { specialities: offersOf(state.services, { external, withForms }) };
    });
  }

  app.post("/consultation/fetchSelectForm", ({ body }) => formsOf(choiceIn(body)));

  app.post("/consultation/availability", ({ body }): ConsultationAvailability => availabilityOf(choiceIn(body)));

  function choiceIn(body: unknown): Choice {
    const { specialityId, pathwayId, triageHubId } = texts(body, "specialityId", "pathwayId", "triageHubId");
    return state.services.choose(specialityId, pathwayId, triageHubId);
  }
}
