/*
 * Fills the state with one case for each working day of the past 210 days, then with a few very
 * old and some unanswered ones. The place of a day in that list decides by remainders who asks,
 * how, and how it ends, so nothing is left to chance. tell takes a case through its whole life:
 * begin opens it, ring plays out a call, and deliver notes the mail. Memberships end and an
 * account is barred only after the cases exist, because the stories need these people at work.
 */
import dayjs, { type Dayjs } from "dayjs";
import type { CallOutcome, CaseType } from "../../src/js/common/records/cases/CaseRecord";
import type { DeliveryType } from "../../src/js/common/records/figures/AnalyticsCases";
import { ISO_DATE } from "../../src/js/common/utils/times/dates";
import type { GpSystem } from "../state/cases/Case";
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";
import { at, HOUR, hoursAgo } from "./caseParts";
import { SYMPTOMS_FORM } from "./clinicForms";
import { ORGANISATIONS, SERVICES } from "./organisations";
import { linkQuestionnaires } from "./patientLinks";
import { demoPerson } from "./people";
import { LIGHTHOUSE_PATIENTS, QUAYSIDE_PATIENTS, SEAFARERS_PATIENTS } from "./saltmarshPatients";
import { SALTMARSH_QUESTIONS } from "./saltmarshQuestions";
import { isWorkday, REFERRER_OUTCOMES } from "./serviceParts";

/**
 * Both the distance back to the first day and the number of days told, so the last case falls on
 * yesterday at the latest.
 */
const DAYS = 210;
const MINUTE = HOUR / 60;
/** One after another. */
const PATIENCE = 20_000;

/** Each asks about the patients of the own practice; the first ones ask most. */
const REFERRERS = [
  ["quaygp", QUAYSIDE_PATIENTS],
  ["lighthousegp", LIGHTHOUSE_PATIENTS],
  ["quaypartner", QUAYSIDE_PATIENTS],
  ["quaygp", QUAYSIDE_PATIENTS],
  ["seafarersgp", SEAFARERS_PATIENTS],
  ["formerquaygp", QUAYSIDE_PATIENTS],
  ["lighthousegp", LIGHTHOUSE_PATIENTS],
] as const;

const SPECIALISTS = ["joints", "spine", "joints", "gout", "retiredjoints", "archivedjoints"];
/**
 * The order counts: ring marks a missed call on the first of them.
 */
const ON_CALL = ["spine", "gout", "joints"];

/** How a call went before somebody took it: whom of the others it reached, and what the baton phone did. */
const CALLS: { missed?: "Rejected" | "AnswerPhone"; batonPhone?: CallOutcome[] }[] = [
  {},
  { missed: "Rejected" },
  { missed: "AnswerPhone" },
  { batonPhone: ["Unanswered", "Redialed", "Accepted"] },
];

const GP_SYSTEMS: GpSystem[][] = [["EMIS"], [], ["SystmOne"]];

/**
 * "open" sends a text as "written" does, but it is left out of KINDS: only addUnanswered asks for
 * it, and such a case stops after begin.
 */
type Kind = "written" | "call" | "callback" | "video" | "unanswered" | "cancelled" | "open";

const KINDS: Kind[] = [
  ...(["written", "call", "written", "callback", "written", "call", "video"] as const),
  ...(["written", "unanswered", "call", "written", "cancelled", "written"] as const),
];

/** Seven months of them: in every way that a service can be asked, with all that can come of it. */
export function addSaltmarshCases(state: State): void {
  keepRota(state);
  for (const [place, day] of workdays(DAYS).entries()) {
    // Spreads the cases between 9:00 and 16:59. Place 9 gives 9 + 1 = 10 hours and 63 % 60 = 3
    // minutes, so 10:03.
    const time = day.add(9 + (place % 8), "hour").add((place * 7) % 60, "minute");
    tell(state, place, time.valueOf());
  }
  addOldCases(state);
  addUnanswered(state);
  state.memberships.retire(demoPerson(state, "retiredjoints"), SERVICES.rheumatology);
  state.memberships.retire(demoPerson(state, "formerquaygp"), ORGANISATIONS.quayside);
  const archived = demoPerson(state, "archivedjoints");
  // A colleague has taken over what she had not answered yet.
  for (const each of state.cases.list()) {
    if (each.awaitsReport && each.specialist === archived) each.giveTo(demoPerson(state, "spine"));
  }
  // Comes last, when her open cases have gone to somebody else.
  archived.barred = "accountDisabled";
}

/** Of so many days, beginning seven months ago. */
function workdays(length: number): Dayjs[] {
  // Index 0 is 210 days ago, so a length of 210 ends yesterday, and the 240 of keepRota ends 29
  // days from now. Weekends and other free days drop out afterwards, which makes the list shorter
  // than its length.
  const first = dayjs().startOf("day").subtract(DAYS, "day");
  return Array.from({ length }, (_, index) => first.add(index, "day")).filter(isWorkday);
}

/**
 * The steps depend on their order: a report has to exist before it can be read, rated or
 * delivered. Calls that nobody took end right after begin, as they have nothing to answer.
 */
function tell(state: State, place: number, time: number): void {
  const kind = at(KINDS, place);
  const story = begin(state, place, time, kind);
  const { advice, outcome } = at(SALTMARSH_QUESTIONS, place);
  if (kind === "unanswered" || kind === "cancelled") return;
  // A written case waits between 2 and 41 hours: place 12 gives 2 + 12 = 14. Calls skip this, as
  // ring has already timed them.
  if (kind === "written") story.at(time + (2 + (place % 40)) * HOUR);
  // One in ten still waits for its report.
  if (place % 10 === 9 && time > hoursAgo(60 * 24)) {
    // ring has claimed the calls already, so this concerns written cases. Older than 60 days, a
    // case with the same remainder is answered like the others.
    if (story.consultation.isUnclaimed) story.claim();
    return;
  }
  story.answer(advice, outcome);
  // Remainders 1 and 2 give ratings of 4 and 5; with 0 the report is neither read nor rated.
  if (place % 3 > 0) story.read().rate(3 + (place % 3));
  if (place % 4 === 0) {
    story.happens(({ feedback }) => feedback.note({ outcome: at(REFERRER_OUTCOMES, place / 4) }));
  }
  // 48 hours is more than the longest wait of 41, so the mail is dated after the report it
  // carries.
  if (place % 2 === 0) deliver(story, time + 48 * HOUR, "ReferrerPractice");
}

function begin(state: State, place: number, time: number, kind: Kind): CaseStory {
  const [who, patients] = at(REFERRERS, place);
  const { to, question } = at(SALTMARSH_QUESTIONS, place);
  // Kinds missing from this table, such as "callback" or "cancelled", are calls.
  const type = ({ written: "TEXT", open: "TEXT", video: "VIDEO" } as Partial<Record<Kind, CaseType>>)[kind] ?? "CALL";
  const story = new CaseStory(state, time, who, {
    type,
    to,
    patient: at(patients, place).nhsNumber,
    training: place % 17 === 5,
    gpSystems: at(GP_SYSTEMS, place),
  });
  const specialist = at(SPECIALISTS, place);
  story.by(specialist);
  // Places 4, 15, 26 and so on also get a booking of 15 minutes that begins with the question and
  // points to the same case.
  if (place % 11 === 4) {
    const { consultation } = story;
    state.bookings.add({ from: time, to: time + 15 * MINUTE, specialist: demoPerson(state, specialist), consultation });
  }
  if (type === "TEXT") return story.write(question).send();
  return ring(state, story, place, time, kind);
}

/** Until people have talked, or one of them gives up. */
function ring(state: State, story: CaseStory, place: number, time: number, kind: Kind): CaseStory {
  const whom = { specialists: ON_CALL.map((who) => demoPerson(state, who)), patience: PATIENCE };
  // Nine seconds into a first, second or third stretch of patience: 9, 29 or 49 seconds after the
  // start.
  const answered = time + (place % 3) * PATIENCE + 9000;
  story.happens(({ calls, requester }) =>
    kind === "video" ? calls.openRoom(requester, whom) : calls.start(requester, whom, kind === "callback"),
  );
  if (kind === "unanswered") return story.at(time + 3 * MINUTE).happens(({ calls }) => calls.leave());
  if (kind === "cancelled") {
    return story.at(time + 40_000).happens(({ calls, requester }) => calls.interrupt(requester));
  }
  // Done before the case is claimed, while the call is still ringing. The name ring stands for the
  // state of that call here and hides the function around it.
  story.happens(({ calls: { ring } }) => {
    const { missed, batonPhone = [] } = at(CALLS, place);
    const [first] = whom.specialists;
    if (missed && first) ring?.missed.set(first, missed);
    ring?.batonPhone.push(...batonPhone);
    return ring !== undefined;
  });
  story.at(kind === "callback" ? time + 25 * MINUTE : answered).claim();
  if (kind === "callback") story.happens(({ calls, specialist }) => specialist !== undefined && calls.dial(specialist));
  // A callback is claimed after 25 minutes and ends 31 minutes after the computed answer, so at
  // place 3 it ends at 31:09, some six minutes after the claim. Other calls last 3 to 11 minutes.
  return story.at(answered + (kind === "callback" ? 31 : 3 + (place % 9)) * MINUTE).hangUp();
}

/** The mail itself is long gone. */
function deliver(story: CaseStory, time: number, type: DeliveryType): void {
  // Needs a report to be there already, as it attaches the latest one. Of the practices in
  // Saltmarsh only Quayside has a report address; the others take the fallback.
  const { exchange, patient } = story.consultation;
  const to = patient.practice.reportEmailAddress ?? "saltmarsh.records@nhs.net";
  exchange.deliveries.push({ at: time, to, type, report: exchange.reports.at(-1) });
}

/** From when deliveries were not noted yet, or not with their dates. */
function addOldCases(state: State): void {
  // Asked at 10:00, with deliveries noted at 15:00 and 16:00. Places 0 to 2 avoid the remainders
  // that would add a booking or mark a training case.
  for (const [place, day] of ["2020-03-02", "2020-04-15", "2020-06-01"].entries()) {
    const time = dayjs(day).add(10, "hour").valueOf();
    const story = begin(state, place, time, "written").at(time + 5 * HOUR);
    story.answer(at(SALTMARSH_QUESTIONS, place).advice);
    deliver(story, time + 5 * HOUR, "ReferrerPractice");
    deliver(story, time + 6 * HOUR, "PatientPractice");
  }
}

/** By nobody at all, by a service outside, and by a patient; one call rings right now. */
function addUnanswered(state: State): void {
  // tell is not called, so these stay as they were sent. None of the four places leaves 4 when
  // divided by 11 or 5 when divided by 17, hence no booking and no training case.
  for (const [place, hours] of [3, 27, 50, 75].entries()) begin(state, place, hoursAgo(hours), "open");
  const patient = at(QUAYSIDE_PATIENTS, 1).nhsNumber;
  new CaseStory(state, hoursAgo(100), "quaygp", { to: "cataract", patient }).write("Cataracts on both sides.").send();
  const questionnaire = { id: 93, phoneNumber: "07700003814", form: SYMPTOMS_FORM };
  new CaseStory(state, hoursAgo(52), "quaygp", { patient, questionnaire });
  linkQuestionnaires(state);
  new CaseStory(state, hoursAgo(30), "lighthousegp", { to: "sleep", patient: at(LIGHTHOUSE_PATIENTS, 0).nhsNumber })
    .write("Snores, and falls asleep while driving. Shall he go on?")
    .send()
    .at(hoursAgo(8))
    .answer("No. He has to tell the licensing agency, and we see him next week.");
  new CaseStory(state, Date.now(), "seafarersgp", {
    type: "CALL",
    to: "gout",
    patient: at(SEAFARERS_PATIENTS, 0).nhsNumber,
  }).call();
}

/** The same hours on every working day, until next month. */
function keepRota(state: State): void {
  for (const [who, from, to] of [
    ["joints", 8, 12],
    ["spine", 13, 18],
    ["gout", 9, 13],
  ] as const) {
    // Hours become minutes since midnight: 8 to 12 is stored as 480 to 720.
    const slot = {
      specialist: demoPerson(state, who),
      serviceId: SERVICES.rheumatology.id,
      dailyMinutesFrom: from * 60,
      dailyMinutesTo: to * 60,
    };
    state.rota.addSeries(workdays(DAYS + 30).map((day) => ({ ...slot, date: day.format(ISO_DATE) })));
  }
}
