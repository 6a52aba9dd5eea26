import type { Id } from "../../common/records/people/UserRecord";
import type { PathwayRecord, ServiceRecord, TriageHubRecord } from "../../common/records/services/ServiceRecord";
import { nodeAddress } from "../../common/utils/cases/nodeAddress";
import type { Persistent } from "../../common/utils/store/persistent";

type Service = Persistent<ServiceRecord>;

/** All that can be set for a service, a pathway or a triage hub. */
export type NodeFields = Partial<ServiceRecord & PathwayRecord & TriageHubRecord>;

export type ConfiguredNode = Persistent<NodeFields & { id: Id; name: string }>;

/**
 * Where a node stands in the service's tree: `["tree"]` is the service, `["tree", "pathways", 0]` its first pathway,
 * `["tree", "pathways", 0, "triageHubs", 2]` that one's third triage hub.
 */
export type NodePath = readonly (string | number)[];

export const SERVICE_PATH: NodePath = ["tree"];

export const pathwayPath = (index: number): NodePath => ["tree", "pathways", index];

export const triageHubPath = (pathwayIndex: number, index: number): NodePath => [
  ...pathwayPath(pathwayIndex),
  "triageHubs",
  index,
];

export function nodeAt(service: Service | null, path: NodePath): ConfiguredNode | undefined {
  return service?.getIn(path.slice(1) as never) as ConfiguredNode | undefined;
}

/** The ids of the node's pathway and triage hub, as far as it has them. */
export function idsAt(service: Service, path: NodePath): { pathwayId?: Id; triageHubId?: Id } {
  const idAt = (length: number): Id | undefined =>
    path.length < length ? undefined : nodeAt(service, path.slice(0, length))?.get("id");
  return { pathwayId: idAt(3), triageHubId: idAt(5) };
}

/** Where the node with these ids stands; if it has gone, the one above it. */
export function pathTo(service: Service, ids: { pathwayId?: Id; triageHubId?: Id }): NodePath {
  const { pathwayId, triageHubId } = ids;
  const pathways = service.get("pathways");
  const pathway = pathways?.findIndex((one) => one.get("id") === pathwayId) ?? -1;
  if (pathwayId === undefined || pathway < 0) return SERVICE_PATH;
  const triageHubs = pathways?.get(pathway)?.get("triageHubs");
  const triageHub = triageHubs?.findIndex((one) => one.get("id") === triageHubId) ?? -1;
  return triageHubId === undefined || triageHub < 0 ? pathwayPath(pathway) : triageHubPath(pathway, triageHub);
}

/** Nothing if it has gone. */
export function nodeWith(service: Service, ids: { pathwayId?: Id; triageHubId?: Id }): ConfiguredNode | undefined {
  const path = pathTo(service, ids);
  return nodeAddress(idsAt(service, path)) === nodeAddress(ids) ? nodeAt(service, path) : undefined;
}
