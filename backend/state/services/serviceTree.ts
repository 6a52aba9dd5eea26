/*
 * Changes the tree of a service: its ordered pathways and their triage hubs. No record is altered
 * in place: a changed hub gets a new pathway around it and that a new service, which changeService
 * saves, so cases that hold the former record still see it whole. Ids from requests are first
 * resolved by nodesIn or triageHubIn. A Managing holds the service as it was looked up, and each
 * change is laid over that: a second change through the same Managing would lose the first.
 */
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { PathwayRecord, TriageHubRecord } from "../../../src/js/common/records/services/ServiceRecord";
import type { COMMUNICATION_OPTIONS } from "../../../src/js/common/utils/cases/settingInheritance";
import { serviceKey } from "../people/organisations";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { callsOneFirst } from "./firstOnCall";
import { isLive } from "./onCall";
import { inList } from "./ownLists";
import type { Managing } from "./servicePeople";
import type { Service } from "./services";

type Named = { id: Id; name: string };

/** Whoever works there learns what their own pages show of it. */
export function changeService(state: State, changed: Service): void {
  // Read before the save, which puts the new record in its place; afterwards there would be
  // nothing to compare with.
  const former = state.services.withId(changed.id);
  state.services.save(changed);
  // A change that these people don't see, such as a new description, is saved without telling
  // them. A service that was not there before is told to everybody in it.
  if (former && shownToItsPeople(former) === shownToItsPeople(changed)) return;
  for (const { person } of state.memberships.at(serviceKey(changed))) state.changed(person);
}

/**
 * Written out as text, since two lists with the same content are never equal as objects. Whatever
 * else these pages come to show must be added here, or its changes go unnoticed.
 */
const shownToItsPeople = (service: Service): string =>
  JSON.stringify([
    service.hospitalName,
    isLive(service),
    callsOneFirst(service),
    service.roleWorkingHours?.map(({ role, nonWorkingDays }) => [role.id, nonWorkingDays]),
    service.intermediateServices,
    service.questionnaireForms?.map(({ id, name }) => [id, name]),
  ]);

export const changePathway = ({ state, service }: Managing, changed: PathwayRecord): void =>
  changeService(state, { ...service, pathways: replaced(service.pathways, changed) });

export const changeTriageHub = (managing: Managing, pathway: PathwayRecord, changed: TriageHubRecord): void =>
  changePathway(managing, { ...pathway, triageHubs: replaced(pathway.triageHubs, changed) });

/**
 * The node keeps its place in the order. If no node has the id, the list stays as it is and
 * nothing is added.
 */
const replaced = <Node extends Named>(nodes: Node[] = [], changed: Node): Node[] =>
  nodes.map((node) => (node.id === changed.id ? changed : node));

/** Some requests name the pathway alone. */
export function serviceOfPathway({ services }: State, pathwayId: string): Service {
  const service = services.list().find(({ pathways }) => inList(pathways, pathwayId).length > 0);
  if (!service) throw new Refusal(404, "There is no such pathway.");
  return service;
}

/** Whichever pathway is meant must be the service's; ids as a request brings them. */
export function nodesIn({ state, service }: Managing, pathwayId: string, triageHubId = "") {
  const { pathway, triageHub } = state.services.choose(String(service.id), pathwayId, triageHubId);
  // choose has already refused an id that matches nothing, so this catches a request that names no
  // pathway at all.
  if (!pathway) throw new Refusal(404, "The service has no such pathway.");
  return { pathway, triageHub };
}

export function triageHubIn(managing: Managing, pathwayId: string, triageHubId: string) {
  const { pathway, triageHub } = nodesIn(managing, pathwayId, triageHubId);
  if (!triageHub) throw new Refusal(404, "The pathway has no such triage hub.");
  return { pathway, triageHub };
}

export type NewNode = Pick<PathwayRecord, "name" | (typeof COMMUNICATION_OPTIONS)[number]>;

export function createPathway(managing: Managing, node: NewNode): PathwayRecord {
  const { state, service } = managing;
  const { pathways = [] } = service;
  // The id and the trimmed name come after the spread and so win over whatever the node brought.
  const pathway = { ...node, id: state.services.newId(), name: freeName(pathways, node.name) };
  changeService(state, { ...service, pathways: [...pathways, pathway] });
  return pathway;
}

export function createTriageHub(managing: Managing, pathwayId: string, node: NewNode): TriageHubRecord {
  const { pathway } = nodesIn(managing, pathwayId);
  const { triageHubs = [] } = pathway;
  const triageHub = { ...node, id: managing.state.services.newId(), name: freeName(triageHubs, node.name) };
  // Added at the end, in a new list; moveTriageHub can give it another place.
  changePathway(managing, { ...pathway, triageHubs: [...triageHubs, triageHub] });
  return triageHub;
}

/** Without blanks around it; nobody could tell two nodes of one name apart. */
export function freeName(siblings: Named[] | undefined, wanted: string, id?: Id): string {
  const name = wanted.trim();
  if (!name) throw new Refusal(400, "A name is missing.");
  // Compared without regard to case: "Hip " is refused beside "hip". A node that exists passes its
  // id and may keep its name or change only its capitals; a new one passes none and is compared
  // with all.
  const isTaken = siblings?.some((node) => node.id !== id && node.name.toLowerCase() === name.toLowerCase());
  if (isTaken) throw new Refusal(409, "This name is in use.");
  return name;
}

export function deletePathway(managing: Managing, pathwayId: string): void {
  const { state, service } = managing;
  // Finding the pathway first refuses an unknown id, and gives the stored id, which may be a
  // number, for the comparison below.
  const { pathway } = nodesIn(managing, pathwayId);
  changeService(state, { ...service, pathways: service.pathways?.filter(({ id }) => id !== pathway.id) });
}

/** It leaves the pathway's map, too. */
export function deleteTriageHub(managing: Managing, pathwayId: string, triageHubId: string): void {
  const { pathway, triageHub } = triageHubIn(managing, pathwayId, triageHubId);
  // Both lists change in one save, so the map is never stored with a spot for the deleted hub.
  // Spots that lead to no hub stay.
  changePathway(managing, {
    ...pathway,
    triageHubs: pathway.triageHubs?.filter(({ id }) => id !== triageHub.id),
    hotspots: pathway.hotspots?.filter((hotspot) => hotspot.triageHub?.id !== triageHub.id),
  });
}

/** Positions from 0: that of the pathway, and that which it gets. */
export function movePathway({ state, service }: Managing, from: number, to: number): void {
  changeService(state, { ...service, pathways: moved(service.pathways, from, to) });
}

export function moveTriageHub(managing: Managing, pathwayId: string, from: number, to: number): void {
  const { pathway } = nodesIn(managing, pathwayId);
  changePathway(managing, { ...pathway, triageHubs: moved(pathway.triageHubs, from, to) });
}

function moved<Node>(nodes: Node[] = [], from: number, to: number): Node[] {
  const node = nodes[from];
  // Without this check toSpliced would accept a position past the end and quietly put the node
  // last.
  if (!node || !(to in nodes)) throw new Refusal(400, "There is no such place.");
  // The target counts in the finished list: A, B, C moved from 0 to 2 is first B, C and then B, C,
  // A. toSpliced copies, so the order in the former record stays.
  return nodes.toSpliced(from, 1).toSpliced(to, 0, node);
}
