/*
 * Fills the state with cases that have already been answered, by playing the short entries of a
 * table through a CaseStory. The time of the answer is the fixed point: the case begins 20 hours
 * before it, and further questions, an addendum or a comment follow days after it. The steps are
 * called in the order in which they happened, so their sequence here is the history that the case
 * gets. The function for a single case can also be used alone, and addBookings does so for a talk
 * that is over.
 */
import type { CaseType } from "../../src/js/common/records/cases/CaseRecord";
import type { Upload } from "../fields";
import type { Case } from "../state/cases/Case";
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";
import { type ChoiceName, DAY, HOUR, hoursAgo, picture } from "./caseParts";
import { pdfFile } from "./files/pdfFile";

/**
 * What one answered case needs to be told. A field left out stands for the ordinary course: a
 * written case from the usual referrer, one talk if it is a call, no files, and an answer that has
 * been read.
 */
export type AnsweredCase = {
  /** The referrer, if it is not the usual one. */
  by?: string;
  /**
   * The same number may stand in several entries, which gives that patient more than one case:
   * 9000000076 has one about urticaria and one about acne.
   */
  patient: string;
  to: ChoiceName;
  question: string;
  advice: string;
  outcome?: string;
  /**
   * Absent: TEXT, which is sent in writing. CALL and VIDEO both go through a conversation before
   * the answer.
   */
  type?: CaseType;
  /**
   * Counted back from now to the answer, not to the beginning of the case. Fractions are allowed:
   * 1.5 puts the answer 36 hours ago and the beginning 56 hours ago. Whatever follows the answer
   * needs room before now, so an entry with an addendum needs at least 7 days and one with a
   * comment at least 1.
   */
  daysAgo: number;
  /** Absent: the referrer has said nothing of the outcome yet. */
  rating?: number;
  /**
   * Set: the step that marks the answer as read is left out. The entries that set it have no
   * rating, since a rating belongs to an answer that was read.
   */
  unread?: boolean;
  training?: boolean;
  /** The specialist's own files. */
  attachments?: Upload[];
  /** How often they talked. */
  talks?: number;
  /** Asked about the report, and answered. */
  further?: { question: string; advice: string }[];
  /** Added to the report by the specialist. */
  addendum?: string;
  /** Added by the referrer, with files. */
  comment?: { text: string; files: Upload[] };
};

/**
 * The lines go to pdfFile as one inner array, so that a caller can list them as plain arguments
 * after the file name.
 */
const pdf = (name: string, ...lines: string[]): Upload => ({
  name,
  type: "application/pdf",
  bytes: pdfFile([lines]),
});

/**
 * Kept in order from the newest answer to the oldest, 1 day to 95 days ago. addAnsweredCases
 * reverses this order and does not sort by daysAgo, so a new entry has to go in at its right
 * place.
 */
const ANSWERED: AnsweredCase[] = [
  {
    patient: "9434765919",
    to: "rashes",
    question: "Itchy plaques on both shins for three months. Betamethasone helped only while it was used.",
    advice: "This fits discoid eczema. Clobetasol once daily for two weeks, then every other day for two more.",
    daysAgo: 1,
    unread: true,
  },
  {
    patient: "9000000009",
    to: "heartFailure",
    question: "Breathless on the stairs since the spring, NT-proBNP 620 ng/l. Is an echocardiogram needed now?",
    advice: "Yes, within six weeks. Please start furosemide 40 mg and check the renal function after a week.",
    outcome: "Outpatient appointment",
    daysAgo: 1.5,
    unread: true,
  },
  {
    patient: "9434765870",
    to: "chestPain",
    question: "Typical angina on exertion, resting ECG normal. Aspirin and a statin are started.",
    advice: "Add bisoprolol 2.5 mg. He has an appointment in the rapid access clinic.",
    type: "CALL",
    outcome: "Outpatient appointment",
    daysAgo: 2,
    unread: true,
  },
  {
    patient: "9000000025",
    to: "feeding",
    question: "Six years old, weight has crossed two centiles downwards in a year. Coeliac screen negative.",
    advice: "Please send the growth chart and a three-day food diary, then we can say more.",
    daysAgo: 3,
    unread: true,
  },
  {
    patient: "9000000033",
    to: "dermatology",
    question: "Scaling between the toes that came back after terbinafine cream.",
    advice: "Please send the result of skin scrapings. If they show a dermatophyte, terbinafine helps.",
    outcome: "More information needed",
    comment: {
      text: "The laboratory found Trichophyton rubrum.",
      files: [
        pdf("Skin scrapings.pdf", "Mycology report", "Microscopy: hyphae seen", "Culture: Trichophyton rubrum"),
        picture("Between the toes.svg", "#e7bda4", "#d9a08c"),
      ],
    },
    daysAgo: 4,
  },
  {
    patient: "9000000041",
    to: "cardiology",
    question: "Atrial fibrillation found at a routine check, rate 78, no symptoms. Anticoagulate?",
    advice: "Yes, her score is 3. Apixaban 5 mg twice daily; no rate control is needed at present.",
    type: "CALL",
    talks: 3,
    daysAgo: 5,
  },
  {
    patient: "9000000157",
    to: "skinCancer",
    question: "Training: pigmented lesion on the back, two colours, 9 mm.",
    advice: "Training: an appointment within two weeks is booked.",
    outcome: "Outpatient appointment",
    daysAgo: 6,
    training: true,
  },
  {
    patient: "9000000068",
    to: "skinCancer",
    question: "A mole on the left forearm has doubled in size since August.",
    advice: "The dermoscopy pictures show a typical seborrhoeic keratosis. No treatment is needed.",
    daysAgo: 8,
    rating: 5,
    further: [
      {
        question: "It has started to bleed when he shaves. Does that change anything?",
        advice: "No, but we can remove it. Please send him to the minor surgery list.",
      },
      {
        question: "He takes apixaban. Should he stop it before the operation?",
        advice: "He leaves out the dose of that morning, nothing more.",
      },
    ],
  },
  {
    patient: "9000000076",
    to: "rashes",
    question: "Widespread urticaria for eight weeks without a trigger. Cetirizine once a day helps a little.",
    advice: "Raise cetirizine to 10 mg four times a day before anything else, and review in four weeks.",
    outcome: "Review by the GP",
    attachments: [
      pdf(
        "Living with hives.pdf",
        "Living with hives",
        "Take the tablets every day, also without a rash.",
        "Keep cool.",
      ),
      picture("Hives, for comparison.svg", "#e3b59a", "#d98f80"),
    ],
    daysAgo: 9,
    rating: 4,
  },
  {
    patient: "9000000084",
    to: "feeding",
    question: "Vomits after most feeds but gains weight well. Is a trial of omeprazole justified?",
    advice: "No. With normal growth, smaller and more frequent feeds are enough; it settles by 18 months.",
    type: "VIDEO",
    daysAgo: 11,
    rating: 5,
  },
  {
    patient: "9000000106",
    to: "cardiology",
    question: "Falls with a blood pressure of 100/55 on three drugs. Which one should go first?",
    advice: "Stop doxazosin, then halve the ramipril if the pressure stays below 110.",
    type: "CALL",
    daysAgo: 27,
    rating: 4,
  },
  {
    patient: "9000000017",
    to: "dermatology",
    question: "Actinic keratoses across the scalp. Can we treat the whole field here?",
    advice: "Yes, fluorouracil cream twice daily for three weeks. Expect a brisk reaction in the second week.",
    daysAgo: 30,
    rating: 5,
  },
  {
    patient: "9000000114",
    to: "rashes",
    question: "Hand eczema that stops her from working as a nurse.",
    advice: "Patch testing is booked. Until then clobetasol at night and cotton under nitrile gloves.",
    outcome: "Outpatient appointment",
    daysAgo: 33,
    rating: 3,
  },
  {
    patient: "9000000122",
    to: "heartFailure",
    question: "Stable heart failure on full treatment, potassium 5.6. Reduce spironolactone?",
    advice: "Halve it and repeat the potassium in a week. Stop it above 6.0.",
    addendum: "The potassium is down to 4.9. She stays on the half dose.",
    daysAgo: 36,
    rating: 5,
  },
  {
    patient: "9434765927",
    to: "cardiology",
    question: "Palpitations twice a week, 24-hour tape normal.",
    advice: "A two-week event recorder comes by post. No treatment until then.",
    outcome: "Review by the GP",
    type: "VIDEO",
    daysAgo: 40,
    rating: 4,
  },
  {
    patient: "9000000157",
    to: "cardiology",
    question: "Training: murmur heard at a medical examination.",
    advice: "Training: an echocardiogram is not needed for this soft flow murmur.",
    daysAgo: 44,
    rating: 5,
    training: true,
  },
  {
    patient: "9434765919",
    to: "cardiology",
    question: "Ankle swelling since amlodipine was raised to 10 mg.",
    advice: "Go back to 5 mg and add indapamide 2.5 mg instead.",
    daysAgo: 52,
    rating: 5,
  },
  {
    patient: "9000000033",
    to: "chestPain",
    question: "Sharp pain on breathing in after a cold, troponin negative twice.",
    advice: "This is pericarditis. Ibuprofen 600 mg three times a day and colchicine for three months.",
    type: "CALL",
    daysAgo: 61,
    rating: 5,
  },
  {
    patient: "9000000157",
    to: "rashes",
    question: "Training: ring-shaped rash on the thigh ten days after a walk.",
    advice: "Training: treat as Lyme disease without waiting for the serology.",
    daysAgo: 70,
    rating: 4,
    training: true,
  },
  {
    patient: "9000000076",
    to: "dermatology",
    question: "Acne with scarring after two courses of lymecycline.",
    advice: "She is suitable for isotretinoin. An appointment and the information leaflet are on their way.",
    outcome: "Outpatient appointment",
    daysAgo: 83,
    rating: 5,
  },
  {
    patient: "9000000041",
    to: "dermatology",
    question: "Could this nail change be a melanoma, or is it the new shoes?",
    advice: "The bruise grows out with the nail. Compare with a photograph in eight weeks.",
    outcome: "Not suitable for this service",
    daysAgo: 95,
    rating: 2,
  },
];

/**
 * toReversed returns a new array, so the table keeps its order and a second call for another state
 * starts from the same one. Every case begins the same 20 hours before its answer, so going by the
 * age of the answers also puts the beginnings in order.
 */
export function addAnsweredCases(state: State): void {
  // The oldest first: ids rise with time.
  for (const answered of ANSWERED.toReversed()) addAnsweredCase(state, answered);
}

/**
 * Plays one entry from its beginning to the last thing that happened, and returns the case. The
 * fields are taken apart in three steps, until what remains is just what the CaseStory should
 * begin with.
 */
export function addAnsweredCase(
  state: State,
  { by = "referrer", question, advice, outcome, ...answered }: AnsweredCase,
): Case {
  // The defaults cover the entries without these fields: one talk, and an empty list of further
  // questions, so that the loop below does nothing.
  const { talks = 1, attachments, further = [], addendum, comment, ...rest } = answered;
  // What is left in beginning is the patient, the choice and the training mark. A field added to
  // AnsweredCase ends up there too, and so reaches the CaseStory, unless it is taken out here or
  // above.
  const { type = "TEXT", daysAgo, rating, unread, ...beginning } = rest;
  const answeredAt = hoursAgo(daysAgo * 24);
  // With daysAgo 1 the answer is 24 hours old and the case begins 44 hours ago. The type is passed
  // explicitly because its default was applied when it was taken out of the entry.
  const story = new CaseStory(state, answeredAt - 20 * HOUR, by, { type, ...beginning }).write(question);
  // A written case is sent and goes straight on to its answer. For CALL and VIDEO somebody has to
  // ring, be answered and hang up first.
  if (type === "TEXT") story.send();
  else story.call().claim().hangUp();
  // Starts at 1 because the first conversation has just taken place: talks 3 adds two calls back,
  // and the default of 1 adds none.
  for (let talk = 1; talk < talks; talk++) story.callBack();
  // The clock is set to the moment of the answer before answering. Without it the answer would
  // carry on from the time of the steps above, about 20 hours too early.
  story.at(answeredAt).answer(advice, outcome, attachments);
  // Question and advice are renamed here because the names of the first ones are still in scope.
  for (const [index, { question: asked, advice: added }] of further.entries()) {
    // One day apart, beginning the day after the answer. For the entry answered 8 days ago the two
    // questions fall 7 and 6 days ago, each with its advice 5 hours later, so an answer comes
    // before the next question.
    const askedAt = answeredAt + (index + 1) * DAY;
    story.at(askedAt).ask(asked);
    story.at(askedAt + 5 * HOUR).answer(added);
  }
  // A week after the answer: the entry of 36 days ago gets its addendum 29 days ago.
  if (addendum) story.at(answeredAt + 7 * DAY).amend(addendum);
  // Comes after the addendum in the code but carries an earlier time, one day after the answer. No
  // entry in the table has both, so no story here goes back in time.
  if (comment) story.at(answeredAt + DAY).comment(comment.text, comment.files);
  // Follows the steps above, so that what they added is there when the referrer reads, and comes
  // before the rating.
  if (!unread) story.read();
  // An absent rating skips this, and so would 0; the entries use 2 to 5.
  if (rating) story.rate(rating);
  // For callers that go on with the case, as addBookings does to place a booking by its time.
  return story.consultation;
}
