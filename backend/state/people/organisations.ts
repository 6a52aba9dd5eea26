import type { CcgConfiguration } from "../../../src/js/common/records/administration/CcgRecord";
import type { ReportDelivery } from "../../../src/js/common/records/cases/ReportDestination";
import type { ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import type { MapLocation } from "../../../src/js/common/records/people/MapLocation";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { fitsSearch, searchText } from "../../../src/js/common/utils/texts/searchText";
import type { Upload } from "../../fields";
import type { PracticeSettings } from "../practices/settings";
import type { Service, Services } from "../services/services";

/** Nobody works for a trust here: letters go there. */
export type OrganisationKind = "practice" | "service" | "ccg" | "trust";

/** Somebody there releases a report into the patient's record, or it goes there at once. */
type GpReportMode = "RequiresApproval" | "SyncImmediately";

/** The id is unique among its kind. */
export type OrganisationKey = { kind: OrganisationKind; id: number };

export type Organisation = OrganisationKey &
  ReportDelivery &
  Partial<CcgConfiguration> & {
    name: string;
    /** Of a practice. */
    address?: string;
    location?: MapLocation;
    odsCode?: string;
    /** On its letters. */
    logo?: Pick<Upload, "type" | "bytes"> & { id: number };
    /** For clinicians, past the queue. */
    directDialNumber?: string;
    /** Of a service. */
    hospitalId?: number;
    hospitalName?: string;
    /** The commissioning groups that pay for it. */
    ccgIds?: number[];
    /** "GP practice", "Pharmacy" ... */
    organisationType?: string;
    demo?: boolean;
    testing?: boolean;
    /** Nobody refers from there any more. */
    removed?: boolean;
    searchByDetails?: boolean;
    /** Its clinicians are asked what they learned from a call. */
    cpdRecord?: boolean;
    /** Its clinicians may invite patients; only false forbids it. */
    enabledVirtualConsultation?: boolean;
    enabledPatientUpload?: boolean;
    /** Of its own. */
    forms?: ReferralForm[];
    /** Which of them its patients can be asked. */
    questionnaireForms?: ReferralForm[];
    /** Its patients are asked for everything by a questionnaire, which makes a case. */
    questionnairePractice?: boolean;
    patientSmsFeatureConfig?: { canInputPhoneNumber?: boolean };
    /** What becomes of reports on cases that were started from its own systems. */
    emisReportMode?: GpReportMode;
    systemOneReportMode?: GpReportMode;
    settings?: PracticeSettings;
  };

export const serviceKey = ({ id }: { id: Id }): OrganisationKey => ({ kind: "service", id: Number(id) });

export const isSame = (one: OrganisationKey, other: OrganisationKey) => one.kind === other.kind && one.id === other.id;

/** Whom people can work for. A service is one of them by its own record. */
export class Organisations {
  readonly #organisations: Organisation[] = [];

  constructor(private readonly services: Services) {}

  add(organisation: Organisation & { kind: Exclude<OrganisationKind, "service"> }): void {
    this.#organisations.push(organisation);
  }

  practices(): Organisation[] {
    return this.#ofKind("practice");
  }

  ccgs(): Organisation[] {
    return this.#ofKind("ccg");
  }

  /** By a part of the name, or by the whole code that the organisation has with the NHS. */
  search(kind: "practice" | "trust", keyword: string): Organisation[] {
    return this.#ofKind(kind).filter(
      ({ name, odsCode }) => fitsSearch(keyword, name) || searchText(odsCode) === searchText(keyword),
    );
  }

  find(key: OrganisationKey): Organisation | undefined {
    if (key.kind !== "service") return this.#organisations.find((organisation) => isSame(organisation, key));
    const service = this.services.withId(key.id);
    return service && { ...organisationOf(service), location: this.services.hospitalOf(service)?.location };
  }

  #ofKind(wanted: OrganisationKind): Organisation[] {
    return this.#organisations.filter(({ kind }) => kind === wanted);
  }

  ccgsOf(ids: number[] = []): Organisation[] {
    return ids.flatMap((id) => this.find({ kind: "ccg", id }) ?? []);
  }
}

function organisationOf(service: Service): Organisation {
  const { id, name, hospitalId, hospitalName, ccgIds, forms, questionnaireForms } = service;
  return {
    kind: "service",
    id: Number(id),
    name,
    hospitalId: Number(hospitalId),
    hospitalName,
    ccgIds,
    forms,
    questionnaireForms,
  };
}
