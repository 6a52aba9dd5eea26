import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { ErsServiceLink, ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { identified, inList } from "./ownLists";
import type { Services } from "./services";
import { anyId, isOn, listOf, oneOf, optionalText, recordOf, text } from "./settings";

export const ersLinksIn = listOf(
  recordOf({
    id: anyId,
    serviceId: anyId,
    serviceLabel: optionalText,
    specialityCode: text,
    specialityLabel: text,
    clinicTypeCode: text,
    clinicTypeLabel: text,
    priority: oneOf("ROUTINE", "URGENT", "TWO_WEEK_WAIT"),
    rasService: isOn,
    enabled: isOn,
    ifDelete: isOn,
  }),
);

/** The first one is the default, until it is deleted. */
export function changeErsLinks(
  services: Services,
  former: ErsServiceLink[] | undefined,
  given: ReturnType<typeof ersLinksIn>,
): ErsServiceLink[] {
  const kept = given.filter(({ ifDelete }) => !ifDelete).map(({ ifDelete: _, ...link }) => link);
  const links = identified(services, former, kept);
  const chosen = links.find(({ id }) => id === defaultOf(former)?.id) ?? links[0];
  return links.map((link) => ({ ...link, ifDefault: link === chosen }));
}

const defaultOf = (links: ErsServiceLink[] = []): ErsServiceLink | undefined =>
  links.find(({ ifDefault }) => ifDefault);

/** Where an outcome refers its cases to, if it does; it may leave that to the service's default. */
export function ersLinkOf(
  { ersServiceLinks }: Pick<ServiceRecord, "ersServiceLinks">,
  { isErs, ersServiceLink }: Pick<OutcomeDefinition, "isErs" | "ersServiceLink">,
): ErsServiceLink | undefined {
  if (!isErs) return undefined;
  const { id } = ersServiceLink ?? {};
  return !id || id === "ifDefault" ? defaultOf(ersServiceLinks) : inList(ersServiceLinks, id)[0];
}

/** With its link an outcome loses the referral: patients must not reach another service instead. */
export function withoutLostLinks(former: ServiceRecord, service: ServiceRecord): OutcomeDefinition[] | undefined {
  return service.specialistOutcomes?.map((outcome) => {
    const link = ersLinkOf(former, outcome);
    const isLost = link && inList(service.ersServiceLinks, link.id).length === 0;
    return isLost ? { ...outcome, isErs: false, ersServiceLink: { id: null } } : outcome;
  });
}
