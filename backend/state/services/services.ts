import type { HospitalRecord } from "../../../src/js/common/records/administration/HospitalRecord";
import type { MapLocation } from "../../../src/js/common/records/people/MapLocation";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import type { ReassignmentRule } from "../../../src/js/common/records/services/ServiceTarget";
import { Refusal } from "../Refusal";
import type { Choice } from "./choice";
import { withOwnLists } from "./ownLists";
import { type Picture, ServicePictures } from "./ServicePictures";

/** How cases may go on to a service; without a rule they may not. */
export type RedirectRule = { target: ReassignmentRule["target"]; serviceId: Id };

export type Service = ServiceRecord & {
  /** The commissioning groups that pay for it. */
  ccgIds?: number[];
  /** Its specialists keep their rota themselves. */
  freeRoster?: boolean;
  /** Where its specialists may pass cases on to, unless they have rules of their own. */
  redirects?: RedirectRule[];
};

export type Hospital = HospitalRecord & { location?: MapLocation };

/** What the demonstration writes out has lower ids. */
const FIRST_NEW_ID = 10_000;

/** The specialist services, and the hospitals that run them. */
export class Services {
  readonly #hospitals: Hospital[] = [];
  readonly #services = new Map<Id, Service>();
  readonly pictures = new ServicePictures();
  /** Above the fields of forms, by ids of their own: fields that were copied show the same ones. */
  readonly fieldPictures = new Map<string, Picture>();
  #lastId = FIRST_NEW_ID;

  addHospital(hospital: Hospital): void {
    this.#hospitals.push(hospital);
  }

  hospitals(): readonly Hospital[] {
    return this.#hospitals;
  }

  /**
   * A changed service is a new record in the place of the former one: cases keep the one that they were made for. Its
   * hospital tells how it is called, and whether it works outside the system.
   */
  save(service: Service): void {
    const { name: hospitalName = service.hospitalName, external: isExternal = false } = this.hospitalOf(service) ?? {};
    this.#services.set(service.id, withOwnLists({ ...service, hospitalName, isExternal }));
  }

  /** Of anything in a service. What was deleted leaves its own to nobody: old cases still name it. */
  newId(): number {
    this.#lastId += 1;
    return this.#lastId;
  }

  /** Whatever a page made up itself was not. */
  hasGiven(id: Id): boolean {
    const number = Number(id);
    return Number.isInteger(number) && number > 0 && number <= this.#lastId;
  }

  list(): Service[] {
    return [...this.#services.values()];
  }

  withId(id: Id): Service | undefined {
    return this.#services.get(id);
  }

  hospitalOf({ hospitalId }: ServiceRecord): Hospital | undefined {
    return this.#hospitals.find(({ id }) => id === hospitalId);
  }

  /** The same choice as the service offers it now, as far down as that still exists. */
  today({ service, pathway, triageHub }: Choice): Choice {
    const current = this.withId(service.id) ?? service;
    const currentPathway = current.pathways?.find(({ id }) => id === pathway?.id);
    return {
      service: current,
      pathway: currentPathway,
      triageHub: currentPathway?.triageHubs?.find(({ id }) => id === triageHub?.id),
    };
  }

  /** Ids as a request brings them; an empty one is no choice. */
  choose(serviceId: string, pathwayId: string, triageHubId: string): Choice {
    const service = chosen(this.list(), serviceId);
    if (!service) throw new Refusal(404, "No service was chosen.");
    const pathway = chosen(service.pathways, pathwayId);
    return { service, pathway, triageHub: chosen(pathway?.triageHubs, triageHubId) };
  }
}

function chosen<Node extends { id: Id }>(nodes: Node[] = [], id: string): Node | undefined {
  const node = nodes.find((candidate) => String(candidate.id) === id);
  if (id && !node) throw new Refusal(404, "This choice is no longer offered.");
  return node;
}
