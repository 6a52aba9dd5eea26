import type { ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type {
  BatonPhone,
  PathwayRecord,
  ServiceRecord,
  ServiceRole,
  ServiceSettings,
  TriageHubRecord,
} from "../../../src/js/common/records/services/ServiceRecord";
import type { Services } from "./services";

/** What a service, each pathway and each triage hub uses one form for. */
export const FORM_USES = ["inputForm", "outputForm", "chatForm", "prescreenForm"] as const;

/**
 * Whatever is chosen in a service is one of its own outcomes, baton phones, roles and forms as they are now. Pathways
 * and triage hubs have none of their own.
 */
export function withOwnLists<Tree extends ServiceRecord>(service: Tree): Tree {
  const ownForm = (id: Id | undefined): ReferralForm | undefined => inList(service.forms, id)[0];
  const formsOf = (node: ServiceSettings): Pick<ServiceSettings, (typeof FORM_USES)[number]> =>
    Object.fromEntries(FORM_USES.map((use) => [use, ownForm(node[use]?.id) ?? null]));
  const specialistOutcomes = service.specialistOutcomes?.map((outcome) => {
    const form = ownForm(outcome.form?.id);
    return { ...outcome, form: form && { id: form.id, name: form.name } };
  });
  const choose = <Node extends PathwayRecord | TriageHubRecord>(node: Node): Node => ({
    ...node,
    ...formsOf(node),
    specialistOutcomes: node.specialistOutcomes?.flatMap(({ id, thisReplyable }) =>
      inList(specialistOutcomes, id).map((outcome) => ({ ...outcome, thisReplyable })),
    ),
    batonPhones: node.batonPhones?.flatMap(({ id }) => inList<BatonPhone>(service.batonPhones, id)),
    roles: node.roles?.flatMap(({ id }) => inList<ServiceRole>(service.roles, id)),
  });
  const pathways = service.pathways?.map((pathway) => ({
    ...choose(pathway),
    triageHubs: pathway.triageHubs?.map(choose),
  }));
  const questionnaireForms = service.questionnaireForms?.flatMap(({ id }) => ownForm(id) ?? []);
  return { ...service, ...formsOf(service), questionnaireForms, specialistOutcomes, pathways };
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
