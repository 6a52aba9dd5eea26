/*
 * Holds the demonstration's groups, practices, trusts and service keys, and puts the organisations
 * into the state. The constants are templates: addOrganisations stores copies with their own
 * forms, then completes the stored records with defaults, shared provider settings and a logo.
 * Other code uses the same constants as keys, to find a stored practice or to name a service.
 * Whatever has to change at run time must therefore be changed on the stored record, not here.
 */
import type { Organisation, OrganisationKey } from "../state/people/organisations";
import type { State } from "../state/State";
import { ADMINISTERED_ORGANISATIONS } from "./administrationOrganisations";
import { withOwnForms } from "./ownForms";
import { QUESTIONNAIRES } from "./questionnaires";
import { SALTMARSH_ORGANISATIONS } from "./saltmarshOrganisations";
import { EASTVALE_TRANSPORT, NORTHMOOR_TRANSPORT } from "./transport";

/**
 * Ids are unique only within a kind: group 1 and practice 1 are different organisations, and the
 * ccgIds of a practice refer to groups. So ccgIds [2] puts castleHill in eastvale. With satisfies
 * the entries are checked but keep their own keys, so a misspelt name fails to compile. The two
 * spreads at the end would replace an entry above that has the same key.
 */
export const ORGANISATIONS = {
  northmoor: { kind: "ccg", id: 1, name: "Northmoor ICB", transportOptions: NORTHMOOR_TRANSPORT },
  eastvale: { kind: "ccg", id: 2, name: "Eastvale ICB", transportOptions: EASTVALE_TRANSPORT },
  abbeyLane: {
    kind: "practice",
    id: 1,
    name: "Abbey Lane Surgery",
    address: "Abbey Lane Surgery, 3 Abbey Lane, Northmoor NM4 3HG",
    location: { lat: 54.975, lng: -2.112, address: "3 Abbey Lane, Northmoor NM4 3HG" },
    odsCode: "N81901",
    directDialNumber: "01632960111",
    ccgIds: [1],
    reportDeliverySetting: "PromptMailbox",
    reportEmailAddress: "abbey-lane.reports@vornalix.test",
    ifShowPatientsSMS: true,
    questionnaireForms: QUESTIONNAIRES,
  },
  brookStreet: {
    kind: "practice",
    id: 2,
    name: "Brook Street Practice",
    address: "Brook Street Practice, 40 Brook Street, Northmoor NM7 2DD",
    location: { lat: 54.965, lng: -2.092, address: "40 Brook Street, Northmoor NM7 2DD" },
    odsCode: "N81902",
    directDialNumber: "01632960222",
    ccgIds: [1],
    reportDeliverySetting: "ThisPractice",
    questionnaireForms: QUESTIONNAIRES,
    questionnairePractice: true,
  },
  castleHill: {
    kind: "practice",
    id: 3,
    name: "Castle Hill Medical Centre",
    address: "Castle Hill Medical Centre, 1 Castle Hill, Eastvale EV1 4GA",
    location: { lat: 54.857, lng: -1.842, address: "1 Castle Hill, Eastvale EV1 4GA" },
    odsCode: "N81903",
    directDialNumber: "01632960333",
    ccgIds: [2],
    searchByDetails: true,
    cpdRecord: true,
    reportDeliverySetting: "PatientAndThisPractice",
    reportEmailAddress: "castle-hill.reports@vornalix.test",
    ifShowPatientsSMS: true,
    defaultCheckedPatientsSMS: true,
    questionnaireForms: QUESTIONNAIRES,
    questionnairePractice: true,
    patientSmsFeatureConfig: { canInputPhoneNumber: true },
  },
  daleEnd: {
    kind: "practice",
    id: 4,
    name: "Dale End Surgery",
    address: "Dale End Surgery, 12 Dale End, Eastvale EV3 6PW",
    location: { lat: 54.846, lng: -1.822, address: "12 Dale End, Eastvale EV3 6PW" },
    odsCode: "N81904",
    ccgIds: [2],
    reportDeliverySetting: "PatientPractice",
    reportEmailAddress: "dale-end.reports@vornalix.test",
    enabledVirtualConsultation: false,
    enabledPatientUpload: false,
  },
  fernhill: {
    kind: "practice",
    id: 5,
    name: "Fernhill Surgery",
    address: "Fernhill Surgery, 2 Fern Hill, Northmoor NM8 1FS",
    location: { lat: 54.988, lng: -2.074, address: "2 Fern Hill, Northmoor NM8 1FS" },
    odsCode: "N81905",
    ccgIds: [1],
    reportDeliverySetting: "ThisPractice",
  },
  granaryRoad: {
    kind: "practice",
    id: 6,
    name: "Granary Road Surgery",
    address: "Granary Road Surgery, 17 Granary Road, Northmoor NM5 2TR",
    location: { lat: 54.981, lng: -2.101, address: "17 Granary Road, Northmoor NM5 2TR" },
    odsCode: "N81906",
    directDialNumber: "01632960666",
    ccgIds: [1],
    reportDeliverySetting: "ThisPractice",
    reportEmailAddress: "granary-road.reports@vornalix.test",
    emisReportMode: "RequiresApproval",
    systemOneReportMode: "RequiresApproval",
    settings: {
      contactEmail: "granary-road@nhs.net",
      primaryCareNetwork: "Northmoor Riverside PCN",
      locality: "Northmoor South",
      systemConfig: {
        type: "EMIS",
        organisationId: "62017",
        serverAddress: "emis.northmoor.test",
        username: "granary-road",
        apiPassword: "granary-road-demo",
      },
      apiKey: "granary-road-demo-key",
    },
  },
  heronWay: {
    kind: "practice",
    id: 7,
    name: "Heron Way Practice",
    address: "Heron Way Practice, 5 Heron Way, Northmoor NM6 9LD",
    location: { lat: 54.959, lng: -2.121, address: "5 Heron Way, Northmoor NM6 9LD" },
    odsCode: "N81907",
    directDialNumber: "01632960777",
    ccgIds: [1],
    reportDeliverySetting: "ThisPractice",
    systemOneReportMode: "SyncImmediately",
  },
  ...SALTMARSH_ORGANISATIONS,
  ...ADMINISTERED_ORGANISATIONS,
} satisfies Record<string, Organisation>;

/**
 * Code, name and address, in the order in which addOrganisations unpacks them. The position
 * decides the id, so a new trust belongs at the end.
 */
const TRUSTS = [
  ["RN1", "Northmoor Hospitals NHS Trust", "1 Hospital Road, Northmoor NM1 1AA"],
  ["RN4", "Northmoor Community NHS Trust", "Tannery House, 5 Tannery Yard, Northmoor NM1 3CQ"],
  ["RE2", "Eastvale Royal NHS Foundation Trust", "Infirmary Square, Eastvale EV1 1ZZ"],
  ["RE7", "Upper Vale Mental Health NHS Trust", "The Maltings, Upper Vale EV8 3DA"],
] as const;

/** All groups let their practices refer to the eye centre. */
const OTHER_PROVIDERS = { enableOtherNhsProvider: true, selectedExternalHospitalIds: [3] };

/**
 * The path draws two arches, one inside the other. Under the evenodd rule the inner one stays
 * empty, which leaves a gateway with walls 12 units thick: from 10 to 22 on the left and from 42
 * to 54 on the right.
 */
const LOGO = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 80" width="240" height="80">
  <path d="M10 70V38a22 22 0 0 1 44 0v32zM22 70V42a10 10 0 0 1 20 0v28z" fill="#2b7294" fill-rule="evenodd"/>
  <text x="68" y="44" font-family="sans-serif" font-size="24" fill="#2b7294">Abbey Lane</text>
  <text x="68" y="68" font-family="sans-serif" font-size="16" fill="#555">Surgery</text></svg>`;

/** Services are organisations, too, by their own records. */
export const SERVICES = {
  dermatology: { kind: "service", id: 1 },
  cardiology: { kind: "service", id: 2 },
  paediatrics: { kind: "service", id: 3 },
  respiratory: { kind: "service", id: 4 },
  ophthalmology: { kind: "service", id: 5 },
  gastroenterology: { kind: "service", id: 6 },
  endocrinology: { kind: "service", id: 7 },
  orthopaedics: { kind: "service", id: 8 },
  vascularSurgery: { kind: "service", id: 9 },
  neurology: { kind: "service", id: 10 },
  haematology: { kind: "service", id: 12 },
  rheumatology: { kind: "service", id: 13 },
  sleepMedicine: { kind: "service", id: 14 },
} satisfies Record<string, OrganisationKey>;

/**
 * Expects a state without these organisations. The steps build on each other: the loops over
 * practices and groups reach only what the first loop has added.
 */
export function addOrganisations(state: State): void {
  const { organisations } = state;
  // One at a time, because withOwnForms compares ids with those of the practices already stored.
  // Abbey Lane is the first here with QUESTIONNAIRES and keeps the ids of those forms; Brook
  // Street, which lists the same ones, gets copies.
  for (const organisation of Object.values(ORGANISATIONS)) organisations.add(withOwnForms(state, organisation));
  // Fills in the type only where a template has set none, so a practice with another type keeps
  // it.
  for (const practice of organisations.practices()) practice.organisationType ??= "GP practice";
  // A clone for each group: otherwise all would hold the same array of hospital ids, and adding a
  // hospital for one would add it for the others. Values that a group already has under these two
  // keys are overwritten.
  for (const ccg of organisations.ccgs()) Object.assign(ccg, structuredClone(OTHER_PROVIDERS));
  // Ids count from 1, so RN1 becomes trust 1 and RE7 trust 4. Trusts carry no forms and need no
  // withOwnForms.
  for (const [index, [odsCode, name, address]] of TRUSTS.entries()) {
    organisations.add({ kind: "trust", id: index + 1, odsCode, name, address });
  }
  // The stored record is looked up again, since the template was cloned on its way into the state
  // and a logo set there would not show.
  const practice = organisations.find(ORGANISATIONS.abbeyLane);
  // The bytes are the SVG text itself, and so the type has to be that of an SVG image.
  if (practice) practice.logo = { id: 1, type: "image/svg+xml", bytes: Buffer.from(LOGO) };
}
