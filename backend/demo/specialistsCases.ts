/*
 * Gives a dermatologist a history: answered cases that reach back about five months, three claimed
 * ones that are still open, and one that is removed after its answer. The entries of ANSWERED go
 * to addAnsweredCase, while the other cases are sent by sendCase and carried on through the
 * CaseStory it returns. In both ways the referrer is found from the patient's number. ANSWERED
 * counts in days and CLAIMED in hours, both back from now, so a larger number is an earlier time.
 */
import type { State } from "../state/State";
import { type AnsweredCase, addAnsweredCase } from "./answeredCases";
import { CaseStory } from "./CaseStory";
import { type ChoiceName, hoursAgo } from "./caseParts";
import { eastvaleReferrer } from "./eastvalePatients";

/** By the hours since the specialist claimed them: each has another reminder. */
const CLAIMED: { patient: string; to: ChoiceName; question: string; claimedHoursAgo: number; draft?: string }[] = [
  {
    patient: "9000003350",
    to: "dermatology",
    question: "A crusted spot on the rim of the left ear, sore when she lies on it. Freeze it, or cut it out?",
    claimedHoursAgo: 72,
  },
  {
    patient: "9000003202",
    to: "rashes",
    question: "White, itchy skin around the vulva for a year; oestrogen cream has not helped.",
    claimedHoursAgo: 48,
    draft: "This looks like lichen sclerosus. Clobetasol ointment once a day for a month, then",
  },
  {
    patient: "9000003229",
    to: "rashes",
    question: "Small itchy blisters along the sides of the fingers each spring. She works as a hairdresser.",
    claimedHoursAgo: 24,
  },
];

/** The latest first. */
const ANSWERED: Omit<AnsweredCase, "by">[] = [
  {
    patient: "9000003318",
    to: "rashes",
    question: "Cracked, dry skin on both shins each winter; emollients help for an hour.",
    advice: "Fewer baths, no soap, and a greasy ointment at night. Hydrocortisone for the red cracks, one week.",
    daysAgo: 1.2,
    unread: true,
  },
  {
    patient: "9000003342",
    to: "dermatology",
    question: "A soft lump on the left shoulder blade for six years, 4 cm, lately uncomfortable under a strap.",
    advice: "It is a lipoma. It can be removed if it troubles him; an ultrasound is not needed.",
    daysAgo: 2.5,
    rating: 5,
  },
  {
    patient: "9000003245",
    to: "rashes",
    question: "Oval scaling patches on the trunk for two weeks, one larger one before them.",
    advice: "Pityriasis rosea. It goes by itself within ten weeks; no treatment beyond emollients.",
    daysAgo: 4,
    rating: 5,
  },
  {
    patient: "9000003237",
    to: "skinCancer",
    question: "A pearly nodule beside the nose with small vessels on it, 7 mm, slowly growing.",
    advice: "A basal cell carcinoma. He has an appointment for its removal.",
    outcome: "Outpatient appointment",
    daysAgo: 7,
    rating: 4,
  },
  {
    patient: "9000003253",
    to: "rashes",
    question: "A round bald patch at the back of the head, smooth, for a month.",
    advice: "Alopecia areata. Mometasone lotion once a day for three months, then please send a picture.",
    type: "CALL",
    daysAgo: 10,
    rating: 5,
  },
  {
    patient: "9000003326",
    to: "dermatology",
    question: "Bumps on the neck after each shave, some with pus.",
    advice: "Let the beard grow for four weeks, then clippers instead of a razor. Benzoyl peroxide 5 % at night.",
    daysAgo: 15,
    rating: 4,
  },
  {
    patient: "9000003261",
    to: "rashes",
    question: "A red, sore fold under both breasts that returns after each course of clotrimazole.",
    advice: "Please test for diabetes. A cream with hydrocortisone for a week, then zinc paste to keep it dry.",
    outcome: "Review by the GP",
    daysAgo: 21,
    rating: 5,
  },
  {
    patient: "9000003296",
    to: "dermatology",
    question: "Hands that sweat so much that paper tears. Aluminium chloride stings.",
    advice: "Tap-water iontophoresis is the next step. Our nurses teach it; a letter follows.",
    type: "VIDEO",
    daysAgo: 33,
    rating: 5,
  },
  {
    patient: "9000003210",
    to: "dermatology",
    question: "Rough spots on the bald scalp, some tender. He has worked on roofs for thirty years.",
    advice: "Actinic keratoses. Fluorouracil cream for four weeks; warn him that it gets worse before it heals.",
    daysAgo: 47,
    rating: 5,
    addendum: "He may pause for three days if it hurts too much, and then go on.",
  },
  {
    patient: "9000003334",
    to: "rashes",
    question: "A strawberry mark on the upper arm, paler since her third birthday.",
    advice: "It is fading as it should. Nothing to do.",
    daysAgo: 60,
    rating: 5,
  },
  {
    patient: "9000003202",
    to: "rashes",
    question: "Flushing and pustules on the cheeks; metronidazole gel has done little in eight weeks.",
    advice: "Change to ivermectin cream, and doxycycline 40 mg a day for twelve weeks.",
    daysAgo: 74,
    rating: 4,
  },
  {
    patient: "9000003350",
    to: "skinCancer",
    question: "A black spot under the nail of the right big toe, no injury that she remembers.",
    advice: "The pictures show old blood. Please measure it in six weeks: it has to move with the nail.",
    daysAgo: 90,
    rating: 5,
  },
  {
    patient: "9000003288",
    to: "dermatology",
    question: "Boils in both armpits for two years, now with a scar that drains.",
    advice: "Hidradenitis. Lymecycline twice a day until we see him; smoking makes it worse.",
    outcome: "Outpatient appointment",
    daysAgo: 112,
    rating: 5,
  },
  {
    patient: "9000003229",
    to: "rashes",
    question: "An itchy rash below the navel that comes and goes.",
    advice: "Nickel, most likely from a belt. A cloth between buckle and skin proves it.",
    type: "CALL",
    daysAgo: 131,
    rating: 5,
  },
  {
    patient: "9000003318",
    to: "dermatology",
    question: "Many waxy, brown growths on the back. The family is worried.",
    advice: "Seborrhoeic keratoses, all harmless.",
    daysAgo: 155,
    rating: 3,
  },
];

/** The dermatologist's own: what is still to be answered, what is done, and one that was taken away. */
export function addSpecialistsCases(state: State): void {
  // Goes from 155 days ago to 1.2, so that older cases are added before newer ones although the
  // table has the latest on top. toReversed works on a copy and leaves the table as it is for
  // another call.
  for (const answered of ANSWERED.toReversed()) {
    // The type of the table leaves out by, so the spread that follows cannot replace the referrer
    // worked out here. Fields such as rating, unread or addendum are passed on just where an entry
    // has them.
    addAnsweredCase(state, { by: eastvaleReferrer(answered.patient), ...answered });
  }
  // Runs from 72 hours to 24 and is thus oldest first already, so it needs no turning round.
  for (const { patient, to, question, claimedHoursAgo, draft } of CLAIMED) {
    // Each request is five hours older than its claim: with 72, it was sent 77 hours ago and
    // claimed 72 hours ago. at stands before claim to give it this later time.
    const story = sendCase(state, patient, to, question, claimedHoursAgo + 5)
      .at(hoursAgo(claimedHoursAgo))
      .claim();
    // Only the case claimed 48 hours ago has a draft. Its text breaks off in mid-sentence and no
    // answer follows, so the case stays open with a half-written reply. A missing or empty draft
    // is passed over.
    if (draft) story.draftAnswer(draft);
  }
  // Sent 40 hours ago and answered ten hours later, with no claim in the chain. Of the finished
  // story only the consultation is kept, because the removal asks for that.
  const { consultation } = sendCase(state, "9000003245", "rashes", "Sent twice by mistake.", 40)
    .at(hoursAgo(30))
    .answer("The other case with the same request is answered.");
  // A step on the state and not on the story, so no at dates it. It has to come last, as the chain
  // above first makes the case and answers it.
  state.cases.remove(consultation);
}

/**
 * Stops at send and returns the story, so that the caller can go on with claim or answer. hours is
 * the age of the request, and an at that follows needs a smaller number, such as 30 after the 40
 * above.
 */
function sendCase(state: State, patient: string, to: ChoiceName, question: string, hours: number): CaseStory {
  // No type is given here, so calls and videos come only from the entries of ANSWERED that name
  // one.
  return new CaseStory(state, hoursAgo(hours), eastvaleReferrer(patient), { to, patient }).write(question).send();
}
