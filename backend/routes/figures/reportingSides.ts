import type { FastifyRequest } from "fastify";
import { type OrganisationKey, serviceKey } from "../../state/people/organisations";
import type { State } from "../../state/State";
import { managedPracticeIn, PRACTICE_PATH } from "../practices/practices";
import { managingIn, SERVICE_PATH } from "../services/managedServices";

/** Services and practices look at their cases in the same ways; only their paths call things differently. */
export type ReportingSide = {
  path: string;
  people: "specialists" | "doctors";
  peopleField: "specialistIds" | "doctorIds";
  /** For whoever sees its figures. */
  organisationIn(request: FastifyRequest): OrganisationKey;
};

export const reportingSides = (state: State): ReportingSide[] => [
  {
    path: SERVICE_PATH,
    people: "specialists",
    peopleField: "specialistIds",
    organisationIn: (request) => serviceKey(managingIn(state, request, "canReport").service),
  },
  {
    path: PRACTICE_PATH,
    people: "doctors",
    peopleField: "doctorIds",
    organisationIn: (request) => managedPracticeIn(state, request, "canReport"),
  },
];
