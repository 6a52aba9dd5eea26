/*
 * Builds the nested offers a practice can choose from: each service it may refer to, with the
 * pathways in it and the triage hubs in those. offersOf picks and numbers the services; each level
 * then adds its own fields and builds its children, passing state and withForms down. What the
 * three levels share comes from offeredNode, which takes the whole chain of choices, since the
 * contact options in force depend on more than the node's own record.
 */
import type { PathwayOffer, ServiceOffer, TriageHubOffer } from "../../../src/js/common/records/services/ServiceOffer";
import type { PathwayRecord, ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import type { OrganisationKey } from "../people/organisations";
import { mayReferTo } from "../practices/otherProviders";
import type { State } from "../State";
import { type Choice, contactOptions, formsOf, signpostingOf } from "./choice";

export function offersOf(
  state: State,
  practice: OrganisationKey,
  which: { external: boolean; withForms: boolean },
): ServiceOffer[] {
  // The number is given after the filter, so it has no gaps: of three services whose second is
  // left out, the others get 0 and 1.
  return state.services
    .list()
    .filter((service) => (which.external || !service.isExternal) && mayReferTo(state, practice, service))
    .map((service, ccgSort) => ({ ...serviceOffer(state, service, which.withForms), ccgSort }));
}

function serviceOffer(state: State, service: ServiceRecord, withForms: boolean): ServiceOffer {
  // The hospital may not be found. Its email and description are then undefined, while isExternal
  // is read from the service itself.
  const hospital = state.services.hospitalOf(service);
  return {
    ...offeredNode(state, { service }, withForms),
    ...pick(service, "hospitalName", "openByDefault", "allowAssistant", "intermediateServices"),
    ...pick(service, "dEvedudeResponseTime", "dEvedudeResponseTimeDescription"),
    ...pick(service, "workingDays", "workingHours", "dayWorkingHours", "nonWorkingDays"),
    ...pick(service, "workingHourFromMins", "workingHourToMins"),
    isExternalHospital: service.isExternal,
    externalHospitalEmail: hospital?.externalEmail,
    externalHospitalDescription: hospital?.externalDescription,
    pathways: service.pathways?.map((pathway) => pathwayOffer(state, service, pathway, withForms)),
  };
}

function pathwayOffer(state: State, service: ServiceRecord, pathway: PathwayRecord, withForms: boolean): PathwayOffer {
  // A pathway without a list of hubs keeps undefined here; it does not become an empty list.
  const triageHubs = pathway.triageHubs?.map(
    (triageHub): TriageHubOffer => ({
      ...offeredNode(state, { service, pathway, triageHub }, withForms),
      ...pick(triageHub, "urgent", "roles"),
    }),
  );
  return {
    ...offeredNode(state, { service, pathway }, withForms),
    ...pick(pathway, "urgent", "promptForSelectionReason", "promptForSelectionReasonText", "map", "hotspots"),
    triageHubs,
  };
}

/** Contact options are told as they are in force; for the other settings the client looks further up itself. */
function offeredNode(state: State, choice: Choice, withForms: boolean) {
  // The deepest node chosen is the one described: for a service with a pathway but no hub, that is
  // the pathway.
  const node = choice.triageHub ?? choice.pathway ?? choice.service;
  // Without forms the spread of false adds nothing, yet hasPrescreenForm still tells that there is
  // one.
  return {
    ...pick(node, "id", "name", "description", "outcomes", "externalEmailAddresses"),
    picture: storedPicture(node),
    ...pick(node, "attachmentPrompt", "imageClassifications"),
    // Absent, they would count as false and as none.
    promptForReasonOfCall: node.promptForReasonOfCall ?? null,
    minimumAttachments: node.minimumAttachments ?? null,
    ...(withForms && pick(node, "inputForm", "prescreenForm")),
    ...contactOptions(state, choice),
    enableSignposting: signpostingOf(state, choice) !== null,
    hasPrescreenForm: formsOf(choice).prescreenForm !== null,
  };
}

/**
 * The type of null is "object" too, so null passes through as null; a string or a missing picture
 * also becomes null.
 */
const storedPicture = ({ picture }: Pick<ServiceRecord, "picture">) => (typeof picture === "object" ? picture : null);

/**
 * Every key asked for is set, as undefined where the record lacks it, and so overrides the same
 * key from an earlier spread. Lists and objects are shared with the record, not copied: whoever
 * changes them in an offer changes the stored service.
 */
function pick<T extends object, Key extends keyof T>(record: T, ...keys: Key[]): Pick<T, Key> {
  return Object.fromEntries(keys.map((key) => [key, record[key]])) as Pick<T, Key>;
}
