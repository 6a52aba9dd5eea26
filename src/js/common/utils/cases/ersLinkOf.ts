import type { OutcomeDefinition } from "../../records/cases/OutcomeDefinition";
import type { ErsServiceLink, ServiceRecord } from "../../records/services/ServiceRecord";
import { canCreateErsReferral } from "./canCreateErsReferral";

type Links = Pick<ServiceRecord, "ersServiceLinks">;
type Linked = Pick<OutcomeDefinition, "isErs" | "ersServiceLink">;

/** Where an outcome refers its cases to, if it does; it may leave that to the service's default. */
export function ersLinkOf(
  { ersServiceLinks = [] }: Links,
  { isErs, ersServiceLink }: Linked,
): ErsServiceLink | undefined {
  if (!isErs) return undefined;
  const { id } = ersServiceLink ?? {};
  const isDefault = !id || id === "ifDefault";
  return ersServiceLinks.find((link) => (isDefault ? link.ifDefault : String(link.id) === String(id)));
}

/** The outcome says that the patient is referred, and nobody would be asked to do it. */
export function lacksReferral(service: Links, outcome: Linked): boolean {
  const link = ersLinkOf(service, outcome);
  return outcome.isErs === true && (link?.ifDelete || !canCreateErsReferral({ ersServiceLink: link }, { outcome }));
}
