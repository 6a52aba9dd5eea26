/*
 * Finds, describes and saves hospitals. A hospital holds no list of its services; they point to it
 * by hospitalId and carry a copy of its name. Saving therefore changes the hospital first and then
 * carries the name to its own services and to every service that passes cases on to them.
 */
import type { HospitalRecord } from "../../../src/js/common/records/administration/HospitalRecord";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import { versionOf } from "../../recordVersion";
import { byName } from "../byName";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { noting } from "../services/serviceChanges";
import type { Hospital, Service } from "../services/services";
import { changeService, freeName } from "../services/serviceTree";
import { parentCcgIn } from "./ccgs";

export function findHospitals({ services }: State, keyword: string): Hospital[] {
  return services
    .hospitals()
    .filter(({ name }) => fitsSearch(keyword, name))
    .toSorted(byName);
}

export const servicesOf = ({ services }: State, { id }: Hospital): Service[] =>
  services.list().filter(({ hospitalId }) => hospitalId === id);

/**
 * The location is kept out of the record. The version is taken from the form's fields before the
 * departments are added, so a change to those does not alter it.
 */
export function describeHospital(state: State, { location: _location, ...hospital }: Hospital): HospitalRecord {
  return {
    ...hospital,
    version: versionOf(hospital, HOSPITAL_FIELDS),
    hospitalDepartment: servicesOf(state, hospital).map(({ id, name }) => ({ id, name })),
  };
}

/** As the form sends them. */
export const HOSPITAL_FIELDS = ["name", "parentCcg", "external", "externalEmail", "externalDescription"] as const;

/**
 * Everything arrives as text, even "external", which counts as true only when it is exactly
 * "true".
 */
type HospitalForm = Record<(typeof HOSPITAL_FIELDS)[number], string>;

export function hospitalWithId({ services }: State, hospitalId: string): Hospital {
  // Compared as text, so "07" does not find the hospital with the id 7.
  const hospital = services.hospitals().find(({ id }) => String(id) === hospitalId);
  if (!hospital) throw new Refusal(404, "There is no such hospital.");
  return hospital;
}

/**
 * Its services go by its name, and work outside the system when it does; their logs tell of it. Whoever passes cases on to
 * them keeps that name, too.
 */
export function saveHospital(state: State, manager: Person, hospital: Hospital, form: HospitalForm): void {
  // The name and the parent group are worked out before anything is assigned, so if either throws,
  // the hospital stays as it was. The form is spread first for the checked values to replace its
  // raw ones.
  Object.assign(hospital, {
    ...form,
    name: freeName([...state.services.hospitals()], form.name, hospital.id),
    parentCcg: parentCcgIn(state, form.parentCcg).id,
    external: form.external === "true",
  } satisfies Omit<HospitalRecord, "id">);
  // Must follow the assignment above, because it reads the new name from the hospital.
  for (const service of servicesOf(state, hospital)) {
    noting({ state, manager, service }, () => changeService(state, { ...service, hospitalName: hospital.name }));
  }
  const isIts = ({ id }: Pick<Service, "id">) => state.services.withId(id)?.hospitalId === hospital.id;
  // The list is read anew after the first loop. Spreading service objects fetched before it could
  // bring back the old name.
  for (const service of state.services.list()) {
    const { intermediateServices: targets } = service;
    if (!targets?.some(isIts)) continue;
    // Targets at other hospitals stay the same objects; only this hospital's are copied with the
    // new name.
    const intermediateServices = targets.map((each) => (isIts(each) ? { ...each, hospitalName: hospital.name } : each));
    changeService(state, { ...service, intermediateServices });
  }
}
