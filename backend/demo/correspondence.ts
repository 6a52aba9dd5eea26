import { recordPatient } from "../state/patients/patientLookUp";
import type { OrganisationKey } from "../state/people/organisations";
import type { State } from "../state/State";
import { DAY, hoursAgo } from "./caseParts";
import { ORGANISATIONS, SERVICES } from "./organisations";
import { demoPerson } from "./people";
import { NHS_NUMBERS } from "./register";

type PastMessage = {
  patient: string;
  daysAgo: number;
  text: string;
  /** Of a text message, which goes to the patient. */
  isRead?: boolean;
  /** A letter goes to the patient, or to somebody else about the patient. */
  letterTo?: "patient" | { name: string; address: string; email: string };
};

const HOUSING = {
  name: "Ms J. Carver",
  address: "Housing Office, 2 Market Square, Northmoor NM1 1QA",
  email: "housing@northmoor.example.test",
};

const FROM_PRACTICE: PastMessage[] = [
  { patient: NHS_NUMBERS.usual, daysAgo: 0.2, text: "Your new cream is ready at the pharmacy.", isRead: false },
  { patient: "9434765870", daysAgo: 1, text: "Please bring your headache diary on Thursday.", isRead: true },
  {
    patient: "9000000041",
    daysAgo: 2,
    text: "Ms Karim has asthma, which mould makes worse.\n\nPlease inspect the flat as soon as you can.",
    letterTo: HOUSING,
  },
  { patient: "9000000068", daysAgo: 3, text: "Your blood pressure diary looks good. No change needed.", isRead: true },
  { patient: "9000000009", daysAgo: 5, text: "Your blood test is due. Please ring us for a time.", isRead: false },
  {
    patient: NHS_NUMBERS.usual,
    daysAgo: 6,
    text: "The specialist advises the stronger ointment for two weeks.\n\nPlease see me again when they are over.",
    letterTo: "patient",
  },
  { patient: "9000000033", daysAgo: 9, text: "The laboratory has your result: please ring us.", isRead: true },
  { patient: "9000000076", daysAgo: 12, text: "Your prescription was sent to the pharmacy.", isRead: true },
  {
    patient: "9000000017",
    daysAgo: 20,
    text: "I confirm that Mr Whitlock may travel by air, with his medicines in his hand luggage.",
    letterTo: "patient",
  },
  { patient: "9434765927", daysAgo: 31, text: "The recorder for your heart comes by post.", isRead: false },
  { patient: "9000000041", daysAgo: 45, text: "Flu vaccinations begin on Monday. No booking needed.", isRead: true },
];

const FROM_SERVICE: PastMessage[] = [
  { patient: NHS_NUMBERS.usual, daysAgo: 1, text: "Your patch test is on Tuesday at 10.", isRead: true },
  { patient: "9000000068", daysAgo: 2, text: "Please use no cream on the day of your visit.", isRead: false },
  {
    patient: "9000000033",
    daysAgo: 7,
    text: "The skin sample shows a harmless mole. No further visit is needed.",
    letterTo: "patient",
  },
];

/** What was written before the demonstration began; the outbox holds only what has left since. */
export function addCorrespondence(state: State): void {
  for (const message of FROM_PRACTICE) add("referrer", ORGANISATIONS.abbeyLane, message);
  for (const message of FROM_SERVICE) add("specialist", SERVICES.dermatology, message);

  function add(
    who: string,
    key: OrganisationKey,
    { patient: nhsNumber, daysAgo, text, isRead, letterTo }: PastMessage,
  ) {
    const organisation = state.organisations.find(key);
    if (!organisation) throw new Error(`The demonstration has no ${key.kind} ${key.id}.`);
    const patient = recordPatient(state, organisation, nhsNumber, {});
    const { address = "", phoneNumber = "", email = `patient.${patient.id}@example.test` } = patient.details;
    const addressee = typeof letterTo === "object" ? letterTo : { name: patient.fullName, address, email };
    const sent = state.correspondence.add(
      {
        sender: demoPerson(state, who),
        patient,
        text,
        correspondenceType: letterTo ? "EMAIL" : "SMS",
        recipients: [letterTo ? addressee.email : phoneNumber],
        recipientName: addressee.name,
        recipientAddress: addressee.address,
        ccPatient: typeof letterTo === "object",
        additionalCc: null,
      },
      hoursAgo(0) - daysAgo * DAY,
    );
    sent.isRead = isRead === true;
  }
}
