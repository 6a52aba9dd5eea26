/*
 * Builds three lists from the shared state: a practice's patients by search, the cases about one
 * patient, and the patients a practice dealt with last. Each call filters and sorts afresh, and
 * nothing in the state is changed.
 */
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import type { Case } from "../cases/Case";
import { isOwn } from "../cases/caseAccess";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Patient } from "./patients";

/**
 * Any other sort key falls back to fullName.
 */
const SORT_KEYS = ["fullName", "dateOfBirth", "gender", "nhsNumber", "address"] as const;

type PatientSearch = { keyword: string; training: boolean; sort: string; descending: boolean };

export function listPatients({ patients }: State, practice: Organisation, search: PatientSearch): Patient[] {
  const key = SORT_KEYS.find((each) => each === search.sort) ?? "fullName";
  // Blanks and hyphens go, so "943 476" is looked up as "943476".
  const digits = search.keyword.replace(/[\s-]/g, "");
  // A missing value becomes an empty string and so comes first in ascending order.
  const textOf = (patient: Patient) => String(patient.describe()[key] ?? "");
  return patients
    .of(practice)
    .filter(({ details }) => search.training || !details.test)
    .filter((patient) => fitsSearch(search.keyword, patient.fullName) || patient.hasNumberFrom(digits))
    .sort((a, b) => textOf(a).localeCompare(textOf(b), "en") * (search.descending ? -1 : 1));
}

/** What the practice asked about the patient, without the unfinished cases of colleagues. */
export function listPatientCases({ cases }: State, viewer: Person, patient: Patient, type: string): Case[] {
  // An empty type and "AllTypes" both let every type through. Booked cases are left out even for
  // their owner.
  return cases
    .list()
    .filter((each) => each.patient.id === patient.id && (!type || type === "AllTypes" || type === each.type))
    .filter((each) => each.stage !== "booked" && (each.stage !== "draft" || isOwn(viewer, each)))
    .sort((a, b) => b.updated - a.updated);
}

/** Those whom the practice began cases for, the latest first. */
export function recentPatients({ cases, patients }: State, practice: Organisation): Patient[] {
  const made = cases.list().map(({ patient, created }) => ({ patient, at: created }));
  // takeForCase sets lastTaken, so a patient can appear here before any case exists.
  const taken = patients.list().map((patient) => ({ patient, at: patient.lastTaken }));
  const latestFirst = [...made, ...taken]
    .filter(({ patient, at }) => at > 0 && patient.practice.id === practice.id)
    .sort((a, b) => b.at - a.at);
  // A Set keeps the first occurrence, which is the latest after sorting: A at 300, B at 200 and A
  // at 100 give A, B.
  return [...new Set(latestFirst.map(({ patient }) => patient))];
}
