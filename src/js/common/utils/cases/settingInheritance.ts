import { getIn, is, isList, set } from "immutable";
import type { Id } from "../../records/people/UserRecord";
import type { PathwayRecord, ServiceRecord, TriageHubRecord } from "../../records/services/ServiceRecord";
import { fieldsOf, type Held } from "../store/fieldsOf";
import { type Persistent, persist } from "../store/persistent";

type Settings = ServiceRecord & PathwayRecord & TriageHubRecord;
type SettingKey = keyof Settings;

/** The link upwards is given to copies alone: the store's tree and the server know nothing of it. */
type LinkedNode = Partial<Settings> & { parent?: Partial<Settings> & { parent?: Partial<Settings> } };

/** A service, or a pathway or triage hub that knows the node above it. */
export type ConfigurationNode = Held<LinkedNode>;

export const COMMUNICATION_OPTIONS = [
  "supportsCall",
  "supportsVideo",
  "supportsCallBack",
  "supportsMail",
  "supportsBooking",
  "supportsVideoBooking",
  "supportsChat",
] as const satisfies SettingKey[];

const SHARED_PROPERTIES = [
  ...COMMUNICATION_OPTIONS,
  "openAttachmentsOnDesktop",
  "minimumAttachments",
  "attachmentPrompt",
  "collectAttachmentMetadata",
  "imageClassifications",
  "specialistOutcomes",
  "outcomes",
  "batonPhones",
] as const satisfies SettingKey[];

export const OVERRIDABLE_PATHYWAY_PROPERTIES: readonly SettingKey[] = ["callStrategy", ...SHARED_PROPERTIES];
export const OVERRIDABLE_TRIAGEHUB_PROPERTIES: readonly SettingKey[] = [
  "callStrategy",
  "promptForReasonOfCall",
  ...SHARED_PROPERTIES,
];

/** The value in force for the node: its own, or else the nearest one above it. */
export function inheritedValue<Key extends SettingKey>(
  node: ConfigurationNode | undefined,
  key: Key,
): Persistent<Settings[Key]> | undefined {
  if (!node) return undefined;
  const own = ownValue(node, key);
  return isUnset(own) ? (inheritedValue(fieldsOf<LinkedNode>(node).parent, key) ?? own) : own;
}

/** Whether the node takes the setting from above. A list that repeats its parent's is both inherited and overridden. */
export function inherited(node: ConfigurationNode, key: SettingKey): boolean {
  const parent = fieldsOf<LinkedNode>(node).parent;
  if (!parent) return false;
  const own = ownValue(node, key);
  return isUnset(own) || is(own, inheritedValue(parent, key));
}

export function overriden(node: ConfigurationNode, key: SettingKey): boolean {
  const parent = fieldsOf<LinkedNode>(node).parent;
  if (!parent) return false;
  const own = ownValue(node, key);
  return !isUnset(own) && (isList(own) || !is(own, inheritedValue(parent, key)));
}

export function overridenTriageHub(
  triageHub: ConfigurationNode,
  keys: readonly SettingKey[] = OVERRIDABLE_TRIAGEHUB_PROPERTIES,
): boolean {
  return keys.some((key) => overriden(triageHub, key));
}

export function overridenPathway(
  pathway: ConfigurationNode,
  includeTriageHubs = false,
  pathwayKeys: readonly SettingKey[] = OVERRIDABLE_PATHYWAY_PROPERTIES,
  triageHubKeys: readonly SettingKey[] = OVERRIDABLE_TRIAGEHUB_PROPERTIES,
): boolean {
  if (pathwayKeys.some((key) => overriden(pathway, key))) return true;
  return (
    includeTriageHubs &&
    childrenOf(pathway, "triageHubs").some((triageHub) => overridenTriageHub(triageHub, triageHubKeys))
  );
}

/** What holds for a choice of service, pathway and triage hub; an id that the tree does not know counts as no choice. */
export function getDepartmentPropertyValue<Key extends SettingKey>(
  service: ConfigurationNode,
  key: Key,
  pathwayId?: Id | null,
  triageHubId?: Id | null,
): Persistent<Settings[Key]> | undefined {
  const withId = (id: Id | null | undefined) => (node: ConfigurationNode) => fieldsOf<LinkedNode>(node).id === id;
  const pathway = childrenOf(service, "pathways").find(withId(pathwayId));
  const triageHub = pathway && childrenOf(pathway, "triageHubs").find(withId(triageHubId));
  return inheritedValue(triageHub ?? pathway ?? service, key);
}

/** The node above the one at a key path like `["tree", "pathways", 0]`, linked to its own parent. */
export function parentOf(
  configuration: Held<{ tree?: ServiceRecord }>,
  keyPath: Iterable<string | number>,
): Persistent<LinkedNode> | undefined {
  const parentPath = [...keyPath].slice(0, -2);
  if (parentPath.length !== 1 && parentPath.length !== 3) return undefined;
  const parent = persist(getIn(configuration, parentPath, undefined)) as Persistent<LinkedNode> | undefined;
  const grandparent = parentOf(configuration, parentPath);
  return grandparent ? parent?.set("parent", grandparent) : parent;
}

function ownValue<Key extends SettingKey>(node: ConfigurationNode, key: Key): Persistent<Settings[Key]> | undefined {
  return persist(fieldsOf<LinkedNode>(node)[key]) as Persistent<Settings[Key]> | undefined;
}

/** false, 0 and the empty text are settings too. */
function isUnset(value: unknown): boolean {
  return value === undefined || value === null || (isList(value) && value.isEmpty());
}

/** `set` writes to plain records and persistent ones alike. */
function childrenOf(node: ConfigurationNode, name: "pathways" | "triageHubs"): ConfigurationNode[] {
  const children = fieldsOf<LinkedNode>(node)[name] ?? [];
  return Array.from(children as Iterable<LinkedNode>, (child) => set(child, "parent", node as LinkedNode));
}
