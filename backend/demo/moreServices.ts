/*
 * Defines six services as plain data, each built from shared defaults, the hospital it belongs to
 * and its own settings. Later keys win over earlier ones, which is how Neurology replaces the
 * common outcomes with a longer list. Ids come from SERVICES so that redirects and cases can point
 * to the same records; Community Dentistry has no key there and uses 11, which SERVICES leaves
 * free. It offers neither mail nor calls, only a signposting text.
 */
import type { Service } from "../state/services/services";
import { ADVICE_FORM, REPORT_FORM } from "./clinicForms";
import { HIP_PAIN_HOTSPOTS } from "./hipPainMap";
import { ORGANISATIONS, SERVICES } from "./organisations";
import { ADVICE, APPOINTMENT, DIABETOLOGIST, FOR_CHILDREN, general, hoursOn, infirmary, WEEK } from "./serviceParts";

/**
 * Only the ids of the two groups are needed, to say whose practices a service belongs to.
 */
const { eastvale, northmoor } = ORGANISATIONS;

/**
 * Spread first into each service, so a service can override any of it. The spread is shallow: all
 * services here hold the same form objects and arrays, and a change made in place to one would
 * show in the others. The hours run from 0 to 24 on each day of WEEK, so the time of day never
 * closes these services.
 */
const COMMON = {
  specialistOutcomes: [ADVICE, APPOINTMENT],
  inputForm: ADVICE_FORM,
  outputForm: REPORT_FORM,
  freeRoster: true,
  workingDays: WEEK,
  workingHours: hoursOn(WEEK, [0, 24]),
} satisfies Partial<Service>;

/**
 * Hospital and group go together: a service at this hospital is tied to group 1.
 */
const atGeneral = { hospitalId: general.id, hospitalName: general.name, ccgIds: [northmoor.id] };
/**
 * The same for the infirmary, whose services are tied to group 2.
 */
const atInfirmary = { hospitalId: infirmary.id, hospitalName: infirmary.name, ccgIds: [eastvale.id] };

/** Each shows one way in which a service can be reached, or can't. */
export const MORE_SERVICES: Service[] = [
  {
    ...COMMON,
    ...atGeneral,
    id: SERVICES.gastroenterology.id,
    name: "Gastroenterology",
    phoneNumber: "01632960407",
    description: "<p>Its one specialist on call is talking to another practice.</p>",
    supportsCall: true,
    supportsCallBack: true,
    supportsMail: true,
    callStrategy: "FirstOnCallSequential",
  },
  {
    ...COMMON,
    ...atGeneral,
    id: SERVICES.endocrinology.id,
    name: "Endocrinology",
    roles: [DIABETOLOGIST],
    supportsMail: true,
    allowAssistant: true,
    pathways: [{ id: 71, name: "Diabetes", triageHubs: [{ id: 711, name: "Diabetes nurses" }] }],
  },
  {
    ...COMMON,
    ...atGeneral,
    id: SERVICES.orthopaedics.id,
    name: "Orthopaedics",
    supportsMail: true,
    pathways: [
      {
        id: 81,
        name: "Knee pain",
        triageHubs: [
          { id: 811, name: "Refer to MSK Triage", description: "<p>Physiotherapists with extended scope.</p>" },
          { id: 812, name: "A&E Referral" },
          { id: 813, name: "Urgent Referral to Trauma Clinic or A&E", urgent: true },
          { id: 814, name: "Urgent Referral to Rheumatology Triage", urgent: true },
        ],
      },
      {
        id: 82,
        name: "Hip pain",
        map: { id: 1 },
        hotspots: HIP_PAIN_HOTSPOTS,
        triageHubs: [
          { id: 821, name: "Hip clinic" },
          { id: 822, name: "Osteoporosis service" },
        ],
      },
    ],
  },
  {
    ...COMMON,
    ...atInfirmary,
    id: SERVICES.vascularSurgery.id,
    name: "Vascular Surgery",
    supportsMail: true,
    redirects: [{ target: "All", serviceId: SERVICES.haematology.id }],
    pathways: [
      {
        id: 91,
        name: "Legs and veins",
        triageHubs: [
          { id: 911, name: "Nurse Led Leg Ulcer Clinic Referral" },
          { id: 912, name: "One Stop Veins Clinic Referral" },
        ],
      },
    ],
  },
  {
    ...COMMON,
    ...atInfirmary,
    id: SERVICES.neurology.id,
    name: "Neurology",
    supportsMail: true,
    specialistOutcomes: [ADVICE, APPOINTMENT, FOR_CHILDREN],
    pathways: [
      { id: 101, name: "Headache", triageHubs: [{ id: 1011, name: "Sudden headache", urgent: true }] },
      { id: 102, name: "Tremor and seizures" },
    ],
    redirects: [{ target: "All", serviceId: SERVICES.paediatrics.id }],
    intermediateServices: [{ id: 3, name: "Paediatrics", hospitalName: infirmary.name }],
  },
  {
    ...COMMON,
    ...atInfirmary,
    id: 11,
    name: "Community Dentistry",
    signposting:
      '<p>Please ask patients to ring the <b>dental helpline</b> on 111, or see <a href="https://www.nhs.uk">the NHS website</a>.</p>',
  },
];
