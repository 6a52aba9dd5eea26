import type {
  BatonPhone,
  PathwayRecord,
  ServiceRecord,
  ServiceRole,
  TriageHubRecord,
} from "../../../src/js/common/records/ServiceRecord";
import type { Id } from "../../../src/js/common/records/UserRecord";
import type { Services } from "./services";

/** Pathways and triage hubs choose among the service's outcomes, baton phones and roles, and have none of their own. */
export function withOwnLists<Tree extends ServiceRecord>(service: Tree): Tree {
  const choose = <Node extends PathwayRecord | TriageHubRecord>(node: Node): Node => ({
    ...node,
    specialistOutcomes: node.specialistOutcomes?.flatMap(({ id, thisReplyable }) =>
      inList(service.specialistOutcomes, id).map((outcome) => ({ ...outcome, thisReplyable })),
    ),
    batonPhones: node.batonPhones?.flatMap(({ id }) => inList<BatonPhone>(service.batonPhones, id)),
    roles: node.roles?.flatMap(({ id }) => inList<ServiceRole>(service.roles, id)),
  });
  const pathways = service.pathways?.map((pathway) => ({
    ...choose(pathway),
    triageHubs: pathway.triageHubs?.map(choose),
  }));
  return { ...service, pathways };
}

/** One item or none; an id that came with a request may be text. */
export const inList = <Item extends { id?: Id }>(items: Item[] = [], id: unknown): Item[] =>
  items.filter((item) => item.id !== undefined && String(item.id) === String(id));

/** What the list holds already keeps its id, whatever is new gets one. */
export const identified = <Item extends { id?: Id }>(
  services: Services,
  former: { id?: Id }[] | undefined,
  items: Item[],
): (Item & { id: Id })[] => items.map((item) => ({ ...item, id: inList(former, item.id)[0]?.id ?? services.newId() }));
