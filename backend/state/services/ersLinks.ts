/*
 * Reads and updates the list of links that a service's outcomes can point to. It keeps one link as
 * the default while there are any, and lets outcomes hold on to a link that an edit has removed.
 */
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { ErsServiceLink, ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { ersLinkOf } from "../../../src/js/common/utils/cases/ersLinkOf";
import { anyId, isOn, listOf, oneOf, optionalText, recordOf, text } from "../../readers";
import { identified, inList } from "./ownLists";
import type { Services } from "./services";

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
  // The mark for deletion only travels with the request and is not stored.
  const kept = given.filter(({ ifDelete }) => !ifDelete).map(({ ifDelete: _, ...link }) => link);
  const links = identified(services, former, kept);
  // The default is followed by its id, not its place: if 2 was the default, it stays so among 1
  // and 2, and once it is deleted 1 takes over. An empty list has none.
  const chosen = links.find(({ id }) => id === defaultOf(former)?.id) ?? links[0];
  return links.map((link) => ({ ...link, ifDefault: link === chosen }));
}

const defaultOf = (links: ErsServiceLink[] = []): ErsServiceLink | undefined =>
  links.find(({ ifDefault }) => ifDefault);

/** Also a link that was deleted stays with its outcomes: patients must not reach another service instead. */
export function withFormerLinks(former: ServiceRecord, service: ServiceRecord): OutcomeDefinition[] | undefined {
  return service.specialistOutcomes?.map((outcome) => {
    const { id } = ersLinkOf(former, outcome) ?? {};
    // Only an outcome that had a link before can lose it; it then keeps the bare id.
    const isLost = id !== undefined && inList(service.ersServiceLinks, id).length === 0;
    return isLost ? { ...outcome, ersServiceLink: { id } } : outcome;
  });
}
