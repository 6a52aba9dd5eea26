/*
 * Adds cases that go first to a triage service, some still waiting there and two already answered.
 * The waiting ones come from a table: each is written and sent through CaseStory, and then the
 * triage person may assign it or set an appointment through caseSteps. The answered ones take the
 * same first step and are then answered and read a day later. Times count back from the present,
 * so the cases look equally recent whenever the state is built.
 */
import dayjs from "dayjs";
import { ISO_DATE } from "../../src/js/common/utils/times/dates";
import { caseSteps } from "../state/cases/caseSteps";
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";
import { type ChoiceName, DAY, hoursAgo } from "./caseParts";
import { eastvaleReferrer } from "./eastvalePatients";
import { demoPerson } from "./people";

type WaitingCase = {
  patient: string;
  to: ChoiceName;
  question: string;
  hoursAgo: number;
  /**
   * A key for demoPerson. Without it the case stays unassigned.
   */
  assignee?: string;
  /** In how many days the patient has an appointment. */
  appointment?: number;
};

/**
 * Oldest first, from 122 hours ago down to 3. Assignment and appointment are independent: the
 * entries cover both, either one alone, and neither.
 */
const WAITING: WaitingCase[] = [
  {
    patient: "9000003245",
    to: "headache",
    question: "Migraine on twelve days a month in spite of propranolol. Candesartan next, or topiramate?",
    hoursAgo: 122,
    assignee: "headaches",
    appointment: 3,
  },
  {
    patient: "9000003288",
    to: "headache",
    question: "Short stabbing pain around the right eye, up to six times a night, with tears.",
    hoursAgo: 95,
    assignee: "headaches",
  },
  {
    patient: "9000003350",
    to: "neurology",
    question: "Both hands shake when she pours tea, as her father's did. Normal thyroid function.",
    hoursAgo: 74,
    appointment: 9,
  },
  {
    patient: "9000003210",
    to: "headache",
    question: "Daily headache; he takes co-codamol on most days. How do I get him off it?",
    hoursAgo: 55,
  },
  {
    patient: "9000003326",
    to: "neurology",
    question: "A first seizure in his sleep, seen by his wife. May he work as a roofer until he is seen?",
    hoursAgo: 49,
    assignee: "seizures",
  },
  {
    patient: "9000003261",
    to: "suddenHeadache",
    question: "The worst headache of her life yesterday, gone after an hour. Normal examination today.",
    hoursAgo: 20,
  },
  {
    patient: "9000003229",
    to: "headache",
    question: "Headache on waking and blurred vision when she bends. BMI 36, discs look full.",
    hoursAgo: 9,
  },
  {
    patient: "9000003342",
    to: "suddenHeadache",
    question: "Sudden headache at the gym, twice within a week, each time for half an hour.",
    hoursAgo: 3,
  },
];

/** Seen first by a service that passes on what others should answer: they wait, or are completed. */
export function addIntermediateCases(state: State): void {
  // The field is renamed to hours because hoursAgo is also the imported function.
  for (const { hoursAgo: hours, patient, to, question, assignee, appointment } of WAITING) {
    const { consultation } = write(state, hours, patient, to, question);
    // Both steps below are taken in the name of the triage person, not of the GP who asked.
    const situation = { state, person: demoPerson(state, "triage"), consultation };
    if (assignee) caseSteps.assign(situation, demoPerson(state, assignee));
    // With 3 this is the date three days from today. A missing number, or 0, stays falsy, and no
    // appointment is set.
    const day = appointment && dayjs().add(appointment, "day").format(ISO_DATE);
    if (day) caseSteps.setAppointment(situation, day);
  }
  answer(state, 12, "9000003318", "headache", "Pain over the left temple and a tender scalp, CRP 48.", {
    advice: "Please begin prednisolone 50 mg today. We see her tomorrow morning.",
    outcome: "Outpatient appointment",
  });
  answer(state, 8, "9000003334", "neurology", "She shivers in her sleep, with her eyes closed.", {
    advice: "This is harmless at her age, and needs no test.",
  });
}

/**
 * The patient's number also decides who asks, through eastvaleReferrer, so a patient in the table
 * must be one it knows.
 */
function write(state: State, hours: number, patient: string, to: ChoiceName, question: string): CaseStory {
  return new CaseStory(state, hoursAgo(hours), eastvaleReferrer(patient), { patient, to }).write(question).send();
}

type Reply = { advice: string; outcome?: string };

function answer(
  state: State,
  days: number,
  patient: string,
  to: ChoiceName,
  question: string,
  { advice, outcome }: Reply,
): void {
  // With 12 days the question is dated 288 hours ago and the answer one day later, 11 days ago.
  // Fewer than one day would put the answer in the future.
  write(state, days * 24, patient, to, question)
    .at(hoursAgo(days * 24) + DAY)
    .answer(advice, outcome)
    .read();
}
