/*
 * Defines a hospital and its two services, which share one set of basic settings. Rheumatology
 * adds ways to call, roles, hours, sites and pathways, while Sleep Medicine adds no more than an
 * id and a name.
 */
import type { Service } from "../state/services/services";
import { ADVICE_FORM, REPORT_FORM } from "./clinicForms";
import { SALTMARSH_ORGANISATIONS } from "./saltmarshOrganisations";
import { ADVICE, APPOINTMENT, hoursOn, MORE_INFORMATION, REFERRER_OUTCOMES, WEEK, WORKDAYS } from "./serviceParts";

const ADDRESS = "Saltmarsh Hospital, Ropewalk, Saltmarsh SM1 3RW";

/**
 * Its id, name and position are copied into COMMON, so a change here reaches both services.
 */
export const SALTMARSH_HOSPITAL = {
  id: 4,
  name: "Saltmarsh Hospital",
  odsCode: "RS101",
  parentCcg: SALTMARSH_ORGANISATIONS.saltmarsh.id,
  location: { lat: 54.6571, lng: -1.2119, address: ADDRESS },
};

/**
 * Spread first in both services, so that a key written after it wins. With satisfies, the
 * properties stay definitely present; declared as Partial<Service>, they would turn optional and
 * no longer fill a Service.
 */
const COMMON = {
  hospitalId: SALTMARSH_HOSPITAL.id,
  hospitalName: SALTMARSH_HOSPITAL.name,
  ccgIds: [SALTMARSH_ORGANISATIONS.saltmarsh.id],
  address: ADDRESS,
  lat: SALTMARSH_HOSPITAL.location.lat,
  lng: SALTMARSH_HOSPITAL.location.lng,
  freeRoster: true,
  supportsMail: true,
  inputForm: ADVICE_FORM,
  outputForm: REPORT_FORM,
  specialistOutcomes: [ADVICE, APPOINTMENT, MORE_INFORMATION],
} satisfies Partial<Service>;

/**
 * Used for the role, its hours and the urgent hub alike. The service closes from 12 to 13 and at
 * 18, but this role is open from 0 to 24 all week.
 */
const RHEUMATOLOGIST = { id: 1301, name: "Rheumatologist" };

/**
 * One that is asked in every way, day and night about joints that can't wait, and sees its patients at two sites; and one
 * that keeps no hours.
 */
export const SALTMARSH_SERVICES: Service[] = [
  {
    ...COMMON,
    id: 13,
    name: "Rheumatology",
    phoneNumber: "01632960405",
    supportsCall: true,
    supportsCallBack: true,
    supportsVideo: true,
    supportsBooking: true,
    supportsVideoBooking: true,
    supportsChat: true,
    callStrategy: "Sequential",
    roles: [RHEUMATOLOGIST, { id: 1302, name: "Specialist nurse" }],
    outcomes: REFERRER_OUTCOMES,
    workingDays: WORKDAYS,
    workingHours: hoursOn(WORKDAYS, [8, 12], [13, 18]),
    roleWorkingHours: [{ role: RHEUMATOLOGIST, workingDays: WEEK, workingHours: hoursOn(WEEK, [0, 24]) }],
    sites: [
      { name: "Ropewalk Clinic", address: "2 Ropewalk, Saltmarsh SM1 3RW", lat: 54.6569, lng: -1.2131 },
      { name: "Lighthouse Lane Clinic", address: "31 Lighthouse Lane, Saltmarsh SM2 8LL", lat: 54.669, lng: -1.1899 },
    ],
    pathways: [
      {
        id: 1301,
        name: "Swollen joints",
        triageHubs: [{ id: 13011, name: "Hot joint", urgent: true, roles: [RHEUMATOLOGIST] }],
      },
      { id: 1302, name: "Gout" },
    ],
  },
  { ...COMMON, id: 14, name: "Sleep Medicine" },
];
