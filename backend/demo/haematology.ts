import type { OutcomeDefinition } from "../../src/js/common/records/cases/OutcomeDefinition";
import type { Service } from "../state/services/services";
import { ADVICE_FORM, REPORT_FORM } from "./clinicForms";
import { ORGANISATIONS, SERVICES } from "./organisations";
import { ADVICE, APPOINTMENT, E_REFERRAL, general, hoursOn, WEEK } from "./serviceParts";

/** With these its manager follows the patients until they are discharged. */
const REFERRALS: OutcomeDefinition[] = [
  { id: 11, name: "Day unit", erocCategory: "30", commentable: true },
  { id: 12, name: "Rapid access clinic", erocCategory: "30", commentable: true },
  { id: 13, name: "Admission to the ward", erocCategory: "30", commentable: true },
];

/** Its managers find, move, release and follow its cases. */
export const HAEMATOLOGY: Service = {
  id: SERVICES.haematology.id,
  name: "Haematology",
  phoneNumber: "01632960406",
  contactEmail: "haematology.northmoor@nhs.net",
  ccgIds: [ORGANISATIONS.northmoor.id],
  hospitalId: general.id,
  hospitalName: general.name,
  freeRoster: true,
  supportsCall: true,
  supportsCallBack: true,
  supportsMail: true,
  workingDays: WEEK,
  workingHours: hoursOn(WEEK, [0, 24]),
  inputForm: ADVICE_FORM,
  outputForm: REPORT_FORM,
  specialistOutcomes: [ADVICE, APPOINTMENT, { ...E_REFERRAL, ersServiceLink: { id: "ifDefault" } }, ...REFERRALS],
  ersAsid: "200000001235",
  ersServiceLinks: [
    {
      id: 2,
      enabled: true,
      ifDefault: true,
      serviceId: "7001235",
      serviceLabel: "Haematology, Northmoor General",
      specialityCode: "HAEMATOLOGY",
      specialityLabel: "Haematology",
      clinicTypeCode: "ANAEMIA",
      clinicTypeLabel: "Anaemia",
      priority: "ROUTINE",
    },
  ],
  pathways: [
    { id: 1201, name: "Anaemia and iron" },
    {
      id: 1202,
      name: "Abnormal blood counts",
      triageHubs: [{ id: 12021, name: "Suspected leukaemia", urgent: true }],
    },
    { id: 1203, name: "Clots and anticoagulants" },
  ],
};
