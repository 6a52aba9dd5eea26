/*
 * Works out which ways of contact a service offers by looking at the service, its pathways and
 * their triage hubs as one flat list of nodes. A way counts as offered as soon as one node has its
 * setting switched on.
 */
import type { ServiceRecord, ServiceSettings } from "../../../common/records/services/ServiceRecord";
import type { Holding } from "../../../common/utils/store/holding";
import type { Persistent } from "../../../common/utils/store/persistent";

/**
 * The names used by the panels beside the settings that stand for them; satisfies checks the
 * settings while the literal keys are kept.
 */
const SETTINGS = {
  call: "supportsCall",
  callback: "supportsCallBack",
  video: "supportsVideo",
  text: "supportsMail",
  callBooking: "supportsBooking",
  videoBooking: "supportsVideoBooking",
  textBooking: "supportsChat",
} as const satisfies Record<string, keyof ServiceSettings>;

type ContactType = keyof typeof SETTINGS;
type ContactSettings = Holding<Pick<ServiceSettings, (typeof SETTINGS)[ContactType]>>;

export type Supports = Record<ContactType, boolean>;

/** Which ways of contact a service offers anywhere: itself, on a pathway or on a triage hub. */
export function supportedTypes(service: Persistent<ServiceRecord>): Supports {
  // Pathways and triage hubs may both be absent, which adds no nodes.
  const pathways = service.get("pathways")?.toArray() ?? [];
  const triageHubs = pathways.flatMap((pathway) => pathway.get("triageHubs")?.toArray() ?? []);
  const nodes: ContactSettings[] = [service, ...pathways, ...triageHubs];
  // Only a true setting counts, so a false on the service does not overrule a true on one of its
  // hubs.
  return Object.fromEntries(
    Object.entries(SETTINGS).map(([type, setting]) => [type, nodes.some((node) => node.get(setting) === true)]),
  ) as Supports;
}
