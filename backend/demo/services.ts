/*
 * Fills the demo state with its hospitals and services, from a dermatology that is open at all
 * hours to an eye clinic that gets its requests by mail. Each record combines shared parts with
 * its own contact settings and pathways, and some pathways have triage hubs with settings of their
 * own. Cardiology and respiratory medicine depend on today's date and are therefore functions.
 * addServices is the entry: it sets the dial-in number, adds the hospitals, and then passes each
 * record through withOwnForms and saves the result. Records name one another by id, so redirects
 * may run in a circle, as between dermatology and cardiology.
 */
import dayjs from "dayjs";
import type { ServiceSettings } from "../../src/js/common/records/services/ServiceRecord";
import { ISO_DATE } from "../../src/js/common/utils/times/dates";
import type { State } from "../state/State";
import type { Service } from "../state/services/services";
import { ADMINISTERED_HOSPITALS } from "./administrationOrganisations";
import { ADVICE_FORM, CHEST_PAIN_FORM, REPORT_FORM } from "./clinicForms";
import { HAEMATOLOGY } from "./haematology";
import { HIP_PAIN_MAP } from "./hipPainMap";
import { MORE_SERVICES } from "./moreServices";
import { ORGANISATIONS, SERVICES } from "./organisations";
import { withOwnForms } from "./ownForms";
import { QUESTIONNAIRES } from "./questionnaires";
import { SKIN_LESION_FORM } from "./referralForms";
import { EXAMINATION_FORM, PATCH_TEST_FORM, TREATMENT_FORM } from "./reportForms";
import { SALTMARSH_HOSPITAL, SALTMARSH_SERVICES } from "./saltmarshServices";
import {
  ADVICE,
  APPOINTMENT,
  CONSULTANT,
  DIAL_IN_NUMBER,
  E_REFERRAL,
  EXAMINATION,
  general,
  HEART_FIRST,
  hoursOn,
  infirmary,
  MORE_INFORMATION,
  REFERRER_OUTCOMES,
  REGISTRAR,
  REVIEW,
  TREATMENT,
  UNSUITABLE,
  WEEK,
  WORKDAYS,
} from "./serviceParts";

/**
 * Spread in before a record's other fields, so that a later line can take one way back: cardiology
 * sets supportsChat to false after it, and the later value wins. In the other order chat would be
 * on again.
 */
const EVERY_CONTACT: ServiceSettings = {
  supportsCall: true,
  supportsVideo: true,
  supportsCallBack: true,
  supportsMail: true,
  supportsBooking: true,
  supportsVideoBooking: true,
  supportsChat: true,
};
/**
 * Each flag is written out as false rather than left away, so the pathway that spreads this in
 * says no to all seven ways itself, although its service, paediatrics, has supportsCall and
 * supportsMail set to true.
 */
const NO_CONTACT: ServiceSettings = {
  supportsCall: false,
  supportsVideo: false,
  supportsCallBack: false,
  supportsMail: false,
  supportsBooking: false,
  supportsVideoBooking: false,
  supportsChat: false,
};

/**
 * Their ids fill ccgIds: dermatology lists both, cardiology just northmoor, and paediatrics just
 * eastvale.
 */
const { northmoor, eastvale } = ORGANISATIONS;
/**
 * Its id follows 1 and 2 of general and infirmary and has to differ from that of any hospital
 * added with it, because services refer to their hospital by this number.
 */
const eyeCentre = {
  id: 3,
  name: "Harbour Eye Centre",
  odsCode: "NHE01",
  parentCcg: 1,
  external: true,
  externalEmail: "harbour-eye.referrals@nhs.net",
  externalDescription: "Community eye clinics across the county. Requests go by secure e-mail.",
};

/** Open round the clock, with everything on offer. */
const dermatology: Service = {
  ...EVERY_CONTACT,
  id: SERVICES.dermatology.id,
  name: "Dermatology",
  phoneNumber: "01632960401",
  contactEmail: "dermatology.northmoor@nhs.net",
  freeRoster: true,
  ccgIds: [northmoor.id, eastvale.id],
  hospitalId: general.id,
  hospitalName: general.name,
  description: "<p>Rashes, lesions and long-standing skin conditions at any age.</p>",
  openByDefault: true,
  allowAssistant: true,
  dEvedudeResponseTime: 48,
  workingDays: WEEK,
  workingHours: hoursOn(WEEK, [0, 24]),
  callStrategy: "Parallel",
  imageClassifications: [
    { id: 1, name: "Close-up", minimumUploads: 0, requiresTagging: false },
    { id: 2, name: "From further away", minimumUploads: 0, requiresTagging: false },
  ],
  specialistOutcomes: [
    ADVICE,
    MORE_INFORMATION,
    TREATMENT,
    EXAMINATION,
    APPOINTMENT,
    REVIEW,
    E_REFERRAL,
    HEART_FIRST,
    UNSUITABLE,
  ],
  redirects: [
    { target: "All", serviceId: SERVICES.cardiology.id },
    { target: "Inbox", serviceId: SERVICES.gastroenterology.id },
    { target: "Specialist", serviceId: SERVICES.paediatrics.id },
  ],
  erocCode: "330",
  secondaryCareSetting: "SecondaryCare",
  batonPhones: [
    { id: 1, name: "Registrar on call", phoneNumber: "01632 960511", enabled: true, priority: 2 },
    { id: 2, name: "Day unit", phoneNumber: "01632 960512", enabled: true, priority: 1 },
  ],
  batonPhoneMode: "RandomAssignmentToOnCall",
  multiBatonPhoneMode: "Sequential",
  ersAsid: "200000001234",
  ersServiceLinks: [
    {
      id: 1,
      enabled: true,
      ifDefault: true,
      serviceId: "7001234",
      serviceLabel: "Dermatology, Northmoor General",
      specialityCode: "DERM",
      specialityLabel: "Dermatology",
      clinicTypeCode: "SKIN",
      clinicTypeLabel: "Not Otherwise Specified",
      priority: "ROUTINE",
    },
  ],
  outcomes: REFERRER_OUTCOMES,
  forms: [SKIN_LESION_FORM, ADVICE_FORM, REPORT_FORM, TREATMENT_FORM, EXAMINATION_FORM, PATCH_TEST_FORM],
  questionnaireForms: QUESTIONNAIRES,
  inputForm: SKIN_LESION_FORM,
  outputForm: REPORT_FORM,
  pathways: [
    { id: 11, name: "Rashes and eczema", inputForm: ADVICE_FORM },
    {
      id: 12,
      name: "Suspected skin cancer",
      urgent: true,
      supportsChat: false,
      callStrategy: "Parallel",
      promptForReasonOfCall: true,
      minimumAttachments: 2,
      attachmentPrompt: "Please add pictures of the lesion",
      imageClassifications: [
        { id: 1, name: "Close-up", minimumUploads: 1, requiresTagging: true },
        { id: 2, name: "From further away", minimumUploads: 1, requiresTagging: false },
      ],
      specialistOutcomes: [APPOINTMENT, ADVICE],
      triageHubs: [
        { id: 121, name: "Adults", description: "<p>From 16 years.</p>" },
        {
          id: 122,
          name: "Children",
          description: "<p>Up to 15 years.</p>",
          supportsCall: false,
          minimumAttachments: 0,
        },
      ],
    },
    {
      id: 13,
      name: "Other",
      inputForm: ADVICE_FORM,
      triageHubs: [
        { id: 131, name: "Blisters and wounds", urgent: true },
        { id: 132, name: "Hair and nails" },
      ],
    },
  ],
};

/**
 * Two slots a day, a longer Wednesday, and registrars who take over when the consultants have left. It is closed on one
 * Monday of this month, at the end that is further off.
 */
const cardiology = (): Service => ({
  ...EVERY_CONTACT,
  id: SERVICES.cardiology.id,
  name: "Cardiology",
  phoneNumber: "01632960402",
  contactEmail: "cardiology.northmoor@nhs.net",
  ccgIds: [northmoor.id],
  hospitalId: general.id,
  hospitalName: general.name,
  supportsChat: false,
  dEvedudeResponseTimeDescription: "Answered by the next morning",
  workingDays: WORKDAYS,
  workingHours: hoursOn(WORKDAYS, [9, 12.5], [13.5, 17]),
  dayWorkingHours: hoursOn(["Weds"], [8, 20]),
  roles: [CONSULTANT, REGISTRAR],
  nonWorkingDays: [{ date: farMonday().format(ISO_DATE) }],
  roleWorkingHours: [{ role: REGISTRAR, workingDays: WEEK, workingHours: hoursOn(WEEK, [0, 9], [17, 24]) }],
  callStrategy: "FirstOnCallSequential",
  specialistOutcomes: [ADVICE, APPOINTMENT, REVIEW, UNSUITABLE],
  redirects: [{ target: "All", serviceId: SERVICES.dermatology.id }],
  inputForm: ADVICE_FORM,
  outputForm: REPORT_FORM,
  pathways: [
    {
      id: 21,
      name: "Chest pain",
      prescreenForm: CHEST_PAIN_FORM,
      promptForReasonOfCall: true,
      triageHubs: [
        { id: 211, name: "Rapid access clinic", roles: [CONSULTANT] },
        {
          id: 212,
          name: "Registrar on call",
          description: "<p>For advice in the evening and at night.</p>",
          roles: [REGISTRAR],
          promptForReasonOfCall: false,
          supportsMail: false,
          supportsBooking: false,
          supportsVideoBooking: false,
        },
        { id: 213, name: "Same-day clinic", urgent: true, roles: [CONSULTANT] },
      ],
    },
    {
      id: 22,
      name: "Heart failure",
      promptForSelectionReason: true,
      promptForSelectionReasonText: "What makes you suspect heart failure?",
    },
  ],
});

/**
 * Gives the first Monday of the month when today is past the 15th, otherwise the last one. The
 * closed day is thus at least a week away: on the 16th the first Monday was the 7th at the latest,
 * and on the 15th the last one is the 22nd at the earliest, in a February of 28 days.
 */
function farMonday(): dayjs.Dayjs {
  const today = dayjs();
  // Picks the first of seven days in a row at one end of the month. Seven days hold exactly one
  // Monday, so the next step cannot leave the month. With 30 days, the end less 6 is the 24th, and
  // the week runs from the 24th to the 30th.
  const week = today.date() > 15 ? today.startOf("month") : today.endOf("month").subtract(6, "day");
  // Adds the days that are missing to Monday, 0 to 6: Sunday gives 8 % 7 = 1, Monday 7 % 7 = 0,
  // Tuesday 6 and Saturday 2. Without the remainder, a week that begins on a Monday would jump to
  // the next one.
  return week.add((8 - week.day()) % 7, "day");
}

/** The night team's hours run over midnight; by day there is only writing. */
const paediatrics: Service = {
  id: SERVICES.paediatrics.id,
  name: "Paediatrics",
  phoneNumber: "01632960403",
  freeRoster: true,
  ccgIds: [eastvale.id],
  hospitalId: infirmary.id,
  hospitalName: infirmary.name,
  supportsCall: true,
  supportsMail: true,
  dEvedudeResponseTime: 24,
  workingDays: WEEK,
  workingHours: hoursOn(WEEK, [0, 8], [18, 24]),
  specialistOutcomes: [ADVICE, REVIEW],
  inputForm: ADVICE_FORM,
  outputForm: REPORT_FORM,
  pathways: [
    { id: 31, name: "Feeding and growth" },
    {
      id: 32,
      name: "Behaviour and sleep",
      ...NO_CONTACT,
      signposting: "<p>Please turn to the <b>school nursing team</b> first; families can also refer themselves.</p>",
    },
  ],
};

/** Takes calls alone, and is closed for the fortnight from today. */
function respiratory(): Service {
  // Built on each call, so that the fourteen closed days, today plus 0 to 13, count from that
  // moment and not from the loading of the module. The opening hours are one pair of minutes, 480
  // to 1080, instead of slots from hoursOn.
  return {
    id: SERVICES.respiratory.id,
    name: "Respiratory Medicine",
    phoneNumber: "01632960404",
    freeRoster: true,
    hospitalId: infirmary.id,
    hospitalName: infirmary.name,
    supportsCall: true,
    supportsCallBack: true,
    workingDays: WEEK,
    workingHourFromMins: 8 * 60,
    workingHourToMins: 18 * 60,
    nonWorkingDays: Array.from({ length: 14 }, (_, days) => ({ date: dayjs().add(days, "day").format(ISO_DATE) })),
    specialistOutcomes: [ADVICE, APPOINTMENT],
    outputForm: REPORT_FORM,
  };
}

/**
 * The backslashes keep the placeholders as plain text in the string. Without them JavaScript would
 * try to fill in requesterName and the others right here, where no such variables exist, and
 * loading the module would fail.
 */
const REFERRAL_MAIL = `<p>Dear colleague,</p>
<p>\${requesterName} of \${practiceName} asks for your advice on <b>\${patientName}</b>, born
\${patientDateOfBirth}, NHS number \${nhsNumber}.</p>
<p>\${form}</p>
<p>Case \${caseId}: \${serviceName} \${pathwayName}</p>`;

/**
 * Belongs to the external eyeCentre, and mail is the one way of contact that is switched on.
 * Glaucoma names an address of its own, whereas Cataract has none beside the service's.
 */
const ophthalmology: Service = {
  id: SERVICES.ophthalmology.id,
  name: "Ophthalmology",
  hospitalId: eyeCentre.id,
  hospitalName: eyeCentre.name,
  supportsMail: true,
  externalEmailAddresses: ["harbour-eye.clinics@nhs.net"],
  externalEmailTemplate: REFERRAL_MAIL,
  inputForm: ADVICE_FORM,
  pathways: [
    { id: 51, name: "Cataract" },
    { id: 52, name: "Glaucoma", externalEmailAddresses: ["harbour-eye.glaucoma@nhs.net"] },
  ],
};

/**
 * Changes the given state in place. Nothing is undone if a step throws, so what was added before
 * it stays.
 */
export function addServices(state: State): void {
  const { services, telephone } = state;
  telephone.dialInNumber = DIAL_IN_NUMBER;
  // The hospitals are constants of their modules, so the state gets deep copies: a later change,
  // even in the nested location, cannot reach the constants or another state filled from them.
  // They go in before the services that refer to them.
  for (const hospital of structuredClone([
    general,
    infirmary,
    eyeCentre,
    SALTMARSH_HOSPITAL,
    ...ADMINISTERED_HOSPITALS,
  ]))
    services.addHospital(hospital);
  // cardiology and respiratory are called here, so their closed days are worked out anew each time
  // a state is filled. The other entries are the same objects at every call.
  const records = [
    dermatology,
    cardiology(),
    paediatrics,
    respiratory(),
    ophthalmology,
    ...MORE_SERVICES,
    HAEMATOLOGY,
    ...SALTMARSH_SERVICES,
  ];
  // What is saved is the result of withOwnForms, not the record itself. Each service is saved
  // before the next one is prepared, so the order of the list is also the order in which the state
  // gets them.
  for (const service of records) services.save(withOwnForms(state, service));
  services.pictures.save("pathwayMap", 82, 1, HIP_PAIN_MAP);
}
