import type { CaseErsLink } from "../../../src/js/common/records/CaseRecord";
import type { HospitalRecord } from "../../../src/js/common/records/HospitalRecord";
import type { MapLocation } from "../../../src/js/common/records/MapLocation";
import type { OutcomeDefinition } from "../../../src/js/common/records/OutcomeDefinition";
import type { ReferralForm } from "../../../src/js/common/records/ReferralForm";
import type { ServiceRecord } from "../../../src/js/common/records/ServiceRecord";
import type { ReassignmentRule } from "../../../src/js/common/records/ServiceTarget";
import type { Id } from "../../../src/js/common/records/UserRecord";
import type { Upload } from "../../fields";
import { Refusal } from "../Refusal";
import type { Choice } from "./choice";

export type Service = ServiceRecord & {
  /** The commissioning groups that pay for it. */
  ccgIds?: number[];
  /** Its specialists keep their rota themselves. */
  freeRoster?: boolean;
  /** Where its specialists may pass cases on to. */
  redirects?: { target: ReassignmentRule["target"]; serviceId: Id }[];
  /** Its counterpart in the e-Referral Service. */
  ersServiceLink?: CaseErsLink & { id: Id };
  /** What its patients can be asked. */
  questionnaires?: ReferralForm[];
};

type Hospital = HospitalRecord & { location?: MapLocation };

type MapPicture = Pick<Upload, "type" | "bytes">;

/** The specialist services, and the hospitals that run them. */
export class Services {
  readonly #hospitals: Hospital[] = [];
  readonly #services = new Map<Id, Service>();
  /** The pictures of the pathways' maps, by their own ids. */
  readonly #maps = new Map<Id, MapPicture>();
  /** Those that outcomes ask for, by their own ids. */
  readonly #forms = new Map<Id, ReferralForm>();

  addHospital(hospital: Hospital): void {
    this.#hospitals.push(hospital);
  }

  /** A changed service is a new record in the place of the former one: cases keep the one that they were made for. */
  save(service: Service): void {
    this.#services.set(service.id, service);
  }

  saveForm(form: ReferralForm): void {
    this.#forms.set(form.id, form);
  }

  formOf({ form }: OutcomeDefinition): ReferralForm | undefined {
    return form && this.#forms.get(form.id);
  }

  saveMap(id: Id, picture: MapPicture): void {
    this.#maps.set(id, picture);
  }

  /** Ids as a request brings them. */
  mapOf(pathwayId: string, mapId: string): MapPicture {
    const pathways = this.list().flatMap(({ pathways }) => pathways ?? []);
    const map = chosen(pathways, pathwayId)?.map;
    const picture = map && String(map.id) === mapId && this.#maps.get(map.id);
    if (!picture) throw new Refusal(404, "This pathway has no such map.");
    return picture;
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
