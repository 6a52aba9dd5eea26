/*
 * Registers the routes through which a referrer looks for a service: the offers to a practice,
 * their pictures, the forms for a choice and the ways of contact open at the moment. Request
 * fields are read as texts, and `choiceIn` turns three of them into the `Choice` that both forms
 * and availability build on. An availability answer that enables signposting carries a
 * `signpostOutcomeId`; when a later request sends that id back, `followSignposting` passes it on
 * to the state.
 */
import type { FastifyInstance } from "fastify";
import type { ConsultationAvailability } from "../../../src/js/common/records/cases/ConsultationAvailability";
import type { NewCall } from "../../../src/js/common/records/cases/NewCall";
import { texts } from "../../fields";
import { bookingsOffered } from "../../state/calls/bookableTimes";
import { callCapacityOf } from "../../state/calls/callCapacity";
import { isWriter, seesPatients } from "../../state/cases/caseAccess";
import { takeForCase } from "../../state/patients/patientForCase";
import { bareNumber } from "../../state/patients/patientLookUp";
import type { Person } from "../../state/people/people";
import { offersTo } from "../../state/practices/exclusions";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { type Choice, formsOf } from "../../state/services/choice";
import { availabilityOf } from "../../state/services/consultationAvailability";
import type { PictureOwner } from "../../state/services/ServicePictures";
import { offersOf } from "../../state/services/serviceOffers";
import { sendFile } from "../../uploads";

type OpenServices = Pick<NewCall, "specialities" | "requiresSummaryMailbox" | "patient">;

/** What each address shows, and which field of the request says whose. */
const PICTURES: Record<string, [PictureOwner, idField: string]> = {
  hospitalDepartmentPicture: ["service", "hospitalDepartmentId"],
  pathwayPicture: ["pathway", "pathwayId"],
  pathwayMap: ["pathwayMap", "pathwayId"],
  triageHubPicture: ["triageHub", "triageHubId"],
  outcomeIcon: ["outcome", "outcomeId"],
};

export function serviceRoutes(app: FastifyInstance, state: State): void {
  // Both addresses share one handler and differ in nothing.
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
      // Without a membership `practice` is undefined, so a practice that does not exist is refused
      // in the same way as one where the person does not work.
      const { organisation: practice } =
        state.memberships.find(session.person, { kind: "practice", id: Number(practiceId) }) ?? {};
      if (!practice) throw new Refusal(403, "You do not work for this practice.");
      // Asked only if a patient is named, and before `takeForCase` gets the number below. Someone
      // who may not see patients can still list the services.
      if (nhsNumber && !seesPatients(state, session.person, practice)) {
        throw new Refusal(403, "You do not see this practice's patients.");
      }
      const external = flags.includeExternalHospital === "true";
      // Flags arrive as texts and only "true" sets one: `filterFormData=false` still brings the
      // forms, while either flag set to "true" leaves them out.
      const withForms = flags.filterFormData !== "true" && flags.loadSimpleData !== "true";
      return {
        specialities: offersTo(state, practice, session.person, offersOf(state, practice, { external, withForms })),
        requiresSummaryMailbox: false,
        patient: nhsNumber ? takeForCase(state, practice, bareNumber(nhsNumber)) : undefined,
      };
    });
  }

  // For example, `/consultation/pathwayMap?fileId=5&pathwayId=21` looks for file "5" among the
  // maps of pathway "21". `pathwayPicture` takes the same id field, so the owner's kind has to
  // tell the two apart.
  for (const [name, [owner, ownerId]] of Object.entries(PICTURES)) {
    app.get(`/consultation/${name}`, ({ query }, reply) => {
      const { fileId, [ownerId]: id } = texts(query, "fileId", ownerId);
      return sendFile(reply, state.services.pictures.of(owner, id, fileId));
    });
  }

  // The forms are looked up first, so a choice that is refused leaves the signposting unfollowed.
  app.post("/consultation/fetchSelectForm", ({ session: { person }, body }) => ({
    ...formsOf(choiceIn(body)),
    signpostOutcomeId: followSignposting(person, body),
  }));

  app.post("/consultation/availability", ({ session: { person }, body }): ConsultationAvailability => {
    const choice = choiceIn(body);
    const written = state.cases.withId(Number(texts(body, "id").id));
    // A case that the person does not write is ignored, not refused: the bookings are then worked
    // out as if no case had been named.
    const own = written && isWriter(state, person, written) ? written : undefined;
    // Where both parts have a field of the same name, the one from the bookings wins.
    const available = { ...availabilityOf(state, person, choice), ...bookingsOffered(state, person, choice, own) };
    followSignposting(person, body);
    // Signposting goes first: this answer leaves out the call capacity, even if calls are
    // available.
    if (available.enableSignposting) return { ...available, signpostOutcomeId: state.signposting.note(person, choice) };
    return available.callAvailable ? { ...available, ...callCapacityOf(state, choice) } : available;
  });

  // This constant is set after the routes are registered. That works because the handlers run on
  // requests, when `serviceRoutes` has returned; a call above this line during registration would
  // throw.
  const followSignposting = (person: Person, body: unknown): number | undefined =>
    state.signposting.follow(person, texts(body, "signpostOutcomeId").signpostOutcomeId);

  function choiceIn(body: unknown): Choice {
    const { specialityId, pathwayId, triageHubId } = texts(body, "specialityId", "pathwayId", "triageHubId");
    return state.services.choose(specialityId, pathwayId, triageHubId);
  }
}
