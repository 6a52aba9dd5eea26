/*
 * Resolves the ids in a reassignment to the pathway and triage hub objects of its department, and
 * shapes them into the fields a report preview reads.
 */
import type { CaseAnswer } from "../../../common/records/cases/CaseRecord";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import { isSameId } from "../../../common/reducers/caseRows";

/**
 * The hub is sought only within the pathway found, so an unmatched pathway id leaves both
 * undefined, whatever the hub id.
 */
export function chosenPlace({ department, pathwayId, triageHubId }: Reassignment) {
  const pathway = department?.pathways?.find(({ id }) => isSameId(id, pathwayId));
  return { pathway, triageHub: pathway?.triageHubs?.find(({ id }) => isSameId(id, triageHubId)) };
}

type NamedDestination = Pick<
  CaseAnswer,
  "redirectedSpecialist" | "draftRedirectedDepartment" | "draftRedirectedPathway" | "draftRedirectedTriageHub"
>;

/** Where the report will pass the case on to, for its preview. */
export function namedDestination(reassignment: Reassignment | null | undefined): NamedDestination {
  // An empty object stands in for a missing reassignment, which makes all four fields undefined.
  const { department, specialist } = reassignment ?? {};
  const { pathway, triageHub } = chosenPlace(reassignment ?? {});
  return {
    redirectedSpecialist: specialist?.name ? { fullName: specialist.name } : undefined,
    draftRedirectedDepartment: department,
    draftRedirectedPathway: pathway,
    draftRedirectedTriageHub: triageHub,
  };
}
