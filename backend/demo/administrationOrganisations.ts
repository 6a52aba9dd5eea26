/*
 * Plain data for the administrators' lists, tied together by id: `ccgIds` of a practice and
 * `parentCcg` of a hospital name a group. An id is unique within its kind only, as 12 is both the
 * Upper Vale group and the Orchard Row practice. `satisfies` checks each entry and still keeps the
 * keys, so `ADMINISTERED_ORGANISATIONS.orchardRow` is known to exist.
 */
import type { HospitalRecord } from "../../src/js/common/records/administration/HospitalRecord";
import type { Organisation } from "../state/people/organisations";

/** Two groups whose practices refer nobody yet: only the system's administrators see them. */
export const ADMINISTERED_ORGANISATIONS = {
  upperVale: { kind: "ccg", id: 12, name: "Upper Vale ICB" },
  westmarch: { kind: "ccg", id: 31, name: "Westmarch ICB" },
  tanneryYard: {
    kind: "practice",
    id: 11,
    name: "Tannery Yard Surgery",
    address: "Tannery Yard Surgery, 9 Tannery Yard, Upper Vale EV8 1QN",
    odsCode: "N81911",
    ccgIds: [12],
    reportDeliverySetting: "ThisPractice",
  },
  orchardRow: {
    kind: "practice",
    id: 12,
    name: "Orchard Row Practice",
    address: "Orchard Row Practice, 31 Orchard Row, Upper Vale EV8 5LB",
    odsCode: "N81912",
    ccgIds: [12],
    reportDeliverySetting: "ThisPractice",
  },
  millBridge: {
    kind: "practice",
    id: 13,
    name: "Mill Bridge Medical Centre",
    address: "Mill Bridge Medical Centre, 4 Mill Bridge, Westmarch WM2 7RA",
    odsCode: "N81913",
    ccgIds: [31],
    reportDeliverySetting: "ThisPractice",
  },
  /** Its people have gone to Orchard Row. */
  vicarageLane: {
    kind: "practice",
    id: 14,
    name: "Vicarage Lane Surgery",
    address: "Vicarage Lane Surgery, 2 Vicarage Lane, Upper Vale EV8 5NW",
    odsCode: "N81914",
    ccgIds: [12],
    removed: true,
  },
} satisfies Record<string, Organisation>;

/**
 * The hospitals take their group's id from here and follow when it changes. The practices above
 * cannot, since an object literal does not see its own entries while it is being made: their
 * `ccgIds` hold 12 and 31 as numbers, to be changed by hand along with the group.
 */
const { upperVale, westmarch } = ADMINISTERED_ORGANISATIONS;

/** They have no services yet. */
export const ADMINISTERED_HOSPITALS: HospitalRecord[] = [
  { id: 5, name: "Upper Vale Cottage Hospital", odsCode: "RE702", parentCcg: upperVale.id },
  { id: 6, name: "The Maltings", odsCode: "RE701", parentCcg: upperVale.id },
  { id: 7, name: "Westmarch District Hospital", odsCode: "RW101", parentCcg: westmarch.id },
  { id: 8, name: "Westmarch Children's Hospital", odsCode: "RW102", parentCcg: westmarch.id, removed: true },
  {
    id: 9,
    name: "Ferry Lane Hearing Clinic",
    odsCode: "NWF01",
    parentCcg: westmarch.id,
    external: true,
    externalEmail: "ferry-lane.referrals@nhs.net",
    externalDescription: "Hearing tests and hearing aids. Requests go by secure e-mail.",
  },
];
