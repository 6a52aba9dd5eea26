import type { Id } from "../../records/people/UserRecord";
import { path } from "../server/path";

/** Where a pathway or one of its triage hubs lies below its service's address; the service itself has neither id. */
export function nodeAddress({ pathwayId, triageHubId }: { pathwayId?: Id; triageHubId?: Id }): string {
  const pathway = pathwayId === undefined ? "" : path`/pathways/${pathwayId}`;
  return pathway + (triageHubId === undefined ? "" : path`/triagehubs/${triageHubId}`);
}
