/*
 * Holds the parts from which the demo's service records are put together: weekdays, opening hours,
 * roles, outcomes and two hospitals. The records take outcomes and roles by reference, so one
 * object can stand in several services, and a change made here shows in each of them. Opening
 * hours go through hoursOn, which turns hours into the slots in minutes that a record holds.
 * Outcomes with a form take only its id and name.
 */
import type { Dayjs } from "dayjs";
import type { OutcomeDefinition } from "../../src/js/common/records/cases/OutcomeDefinition";
import type { WorkingHoursSlot } from "../../src/js/common/records/services/WorkingTime";
import { EXAMINATION_FORM, TREATMENT_FORM } from "./reportForms";

/** Asks for a PIN, which tells the case. The pages have the number from `.env`, too. */
export const DIAL_IN_NUMBER = "01632960501";

/**
 * The spelling matters: cardiology writes "Weds" by hand, and as days are plain strings, the type
 * check would not notice a difference.
 */
export const WORKDAYS = ["Mon", "Tues", "Weds", "Thurs", "Fri"];
export const WEEK = [...WORKDAYS, "Sat", "Sun"];
/**
 * Day.js counts from Sunday as 0 to Saturday as 6, and just these two leave no remainder: 6 % 6 is
 * 0, while Monday gives 1.
 */
export const isWorkday = (day: Dayjs) => day.day() % 6 !== 0;
/**
 * 23:59 in minutes. A span that ends at 24 would give 1440 and is cut down to this.
 */
const END_OF_DAY = 1439;

/** `[9, 12.5]` is 09:00 to 12:30. */
export function hoursOn(days: string[], ...spans: [from: number, to: number][]): WorkingHoursSlot[] {
  // Two days with two spans give four slots, day by day. Nothing carries over to the next day, so
  // a night from 18 to 8 needs two spans, [0, 8] and [18, 24].
  return days.flatMap((day) =>
    spans.map(([from, to]) => ({
      day,
      workingHourFromMins: from * 60,
      workingHourToMins: Math.min(to * 60, END_OF_DAY),
    })),
  );
}

export const CONSULTANT = { id: 1, name: "Consultant" };
export const REGISTRAR = { id: 2, name: "Registrar" };
export const DIABETOLOGIST = { id: 3, name: "Diabetologist" };

export const ADVICE: OutcomeDefinition = { id: 1, name: "Advice given", erocCategory: "10", thisReplyable: true };
export const MORE_INFORMATION: OutcomeDefinition = {
  id: 2,
  name: "More information needed",
  erocCategory: "20",
  thisReplyable: true,
  commentable: true,
};
export const APPOINTMENT: OutcomeDefinition = {
  id: 3,
  name: "Outpatient appointment",
  erocCategory: "30",
  promptForDate: true,
  dateLabel: "Appointment date",
};
export const REVIEW: OutcomeDefinition = {
  id: 4,
  name: "Review by the GP",
  erocCategory: "11",
  promptForDate: true,
  dateLabel: "Review Date",
};
export const UNSUITABLE: OutcomeDefinition = { id: 5, name: "Not suitable for this service", erocCategory: "40" };

export const TREATMENT: OutcomeDefinition = {
  id: 6,
  name: "Treatment in the practice",
  erocCategory: "10",
  thisReplyable: true,
  form: { id: TREATMENT_FORM.id, name: TREATMENT_FORM.name },
};
export const EXAMINATION: OutcomeDefinition = {
  id: 7,
  name: "Examined from head to toe",
  erocCategory: "10",
  form: { id: EXAMINATION_FORM.id, name: EXAMINATION_FORM.name },
};
/**
 * The link's id is that of the entry in dermatology's ersServiceLinks; change them together.
 */
export const E_REFERRAL: OutcomeDefinition = {
  id: 8,
  name: "Referral through e-RS",
  erocCategory: "30",
  isErs: true,
  ersServiceLink: { id: 1 },
};
export const HEART_FIRST: OutcomeDefinition = {
  id: 9,
  name: "To be seen by cardiology first",
  erocCategory: "40",
  redirectService: { id: 1, department: { id: 2, name: "Cardiology" } },
};
export const FOR_CHILDREN: OutcomeDefinition = {
  id: 10,
  name: "To be answered by paediatrics",
  erocCategory: "40",
  redirectService: { id: 2, department: { id: 3, name: "Paediatrics" } },
};

/** What a referrer can say of a case that is over. */
export const REFERRER_OUTCOMES: OutcomeDefinition[] = [
  { id: 61, name: "Managed in the practice" },
  { id: 62, name: "Referred to the clinic" },
  { id: 63, name: "Call failed" },
];

export const general = {
  id: 1,
  name: "Northmoor General Hospital",
  odsCode: "RN101",
  parentCcg: 1,
  location: { lat: 54.972, lng: -2.101, address: "1 Hospital Road, Northmoor NM1 1AA" },
};
export const infirmary = {
  id: 2,
  name: "Eastvale Royal Infirmary",
  odsCode: "RE201",
  parentCcg: 2,
  location: { lat: 54.853, lng: -1.831, address: "Infirmary Square, Eastvale EV1 1ZZ" },
};
