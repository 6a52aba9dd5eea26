/*
 * Fills the dermatologists' shared inbox with cases that nobody has taken on yet or that have come
 * back to it. Plain requests stand in the table UNCLAIMED, whereas redirected cases, further
 * questions, an addendum and a call that is just beginning are told step by step. Each case starts
 * in begin, which makes a CaseStory, and goes on through a chain of calls in which at sets the
 * time for the steps after it. Times are counted back from now, and within a chain they run
 * forwards.
 */
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";
import { type ChoiceName, DAY, HOUR, hoursAgo, picture } from "./caseParts";
import { eastvaleReferrer } from "./eastvalePatients";

type WrittenCase = {
  patient: string;
  to: ChoiceName;
  question: string;
  /**
   * The table goes from 1 to 121. With 48 hours promised, the case at 44 is still in time and the
   * one at 57 is late.
   */
  hoursAgo: number;
  /** Of each picture the name, and the colours of skin and lesion. */
  pictures?: [name: string, skin: string, lesion: string][];
};

/** The latest first; the service promises an answer within two days. */
const UNCLAIMED: WrittenCase[] = [
  {
    patient: "9000003296",
    to: "rashes",
    question: "Red, scaling patches on both eyelids since she changed her shampoo. May I use tacrolimus there?",
    hoursAgo: 1,
  },
  {
    patient: "9000003318",
    to: "blisters",
    question: "Tense blisters on both forearms and thighs for five days, itchy before they came. No new medicines.",
    hoursAgo: 2,
    pictures: [["Left forearm.svg", "#e9c4ad", "#c26a5a"]],
  },
  {
    patient: "9000003210",
    to: "skinCancer",
    question: "A firm nodule on the scalp has grown to 12 mm in six weeks and bleeds when he combs his hair.",
    hoursAgo: 4,
    pictures: [
      ["Scalp, close-up.svg", "#d7a583", "#8f4a3c"],
      ["Scalp, from further away.svg", "#d7a583", "#a3604f"],
    ],
  },
  {
    patient: "9000003245",
    to: "dermatology",
    question: "Dark patches on both cheeks since her pregnancy. Is azelaic acid enough, or is hydroquinone better?",
    hoursAgo: 7,
    pictures: [["Right cheek.svg", "#8d5a3b", "#5e3923"]],
  },
  {
    patient: "9000003334",
    to: "rashes",
    question: "Eczema in both elbow creases, weeping since the weekend. Swab taken; shall I start flucloxacillin now?",
    hoursAgo: 11,
  },
  {
    patient: "9000003342",
    to: "nails",
    question: "Three fingernails lift off at the tips. No fungus on two samples, and he has had psoriasis as a boy.",
    hoursAgo: 19,
    pictures: [["Right hand.svg", "#ecc9b2", "#d8b48c"]],
  },
  {
    patient: "9000003229",
    to: "dermatology",
    question: "Acne on the jaw that flares each month. Two antibiotics have failed, and she has migraine with aura.",
    hoursAgo: 26,
  },
  {
    patient: "9000003288",
    to: "rashes",
    question: "Itching all over for three months without a rash. Blood count, liver and thyroid are normal.",
    hoursAgo: 31,
  },
  {
    patient: "9000003261",
    to: "skinCancer",
    question: "A brown patch on the left cheek has become darker at one edge since the summer, now 15 mm.",
    hoursAgo: 44,
    pictures: [
      ["Left cheek, close-up.svg", "#f0d0bd", "#6b4630"],
      ["Left cheek, from further away.svg", "#f0d0bd", "#7d563e"],
    ],
  },
  {
    patient: "9000003326",
    to: "dermatology",
    question:
      "A raised scar on the chest, itchy and still growing a year after a small cut. Is an injection worthwhile?",
    hoursAgo: 57,
    pictures: [["Chest.svg", "#6f452c", "#8e5a44"]],
  },
  {
    patient: "9000003237",
    to: "blisters",
    question: "A sore on the right shin has not closed in ten weeks of compression, and its edge is raised.",
    hoursAgo: 78,
    pictures: [["Right shin.svg", "#e6bfa8", "#a8453a"]],
  },
  {
    patient: "9000003350",
    to: "nails",
    question:
      "Her parting has widened over two years. Ferritin 18 µg/l, thyroid normal. Iron first, or minoxidil, too?",
    hoursAgo: 97,
  },
  {
    patient: "9000003253",
    to: "rashes",
    question: "Some thirty small pearly bumps on the trunk for eight months; his parents ask for treatment.",
    hoursAgo: 121,
  },
];

/** What waits for any of the dermatologists, in all the ways in which a case gets there. */
export function addSharedInbox(state: State): void {
  // Oldest first, from 121 hours ago to 1, so these cases enter the state in the order in which
  // they were sent. toReversed makes a new array; reverse would turn UNCLAIMED itself round, and a
  // second call would add them the wrong way.
  for (const written of UNCLAIMED.toReversed()) write(state, written);
  addRedirectedCases(state);
  addClarifiedCases(state);
  addAddendum(state);
  // Starts at this moment and stops at call, with neither claim nor hangUp after it, unlike the
  // two finished calls further down.
  begin(state, hoursAgo(0), "9000003342", "dermatology", "CALL")
    .write("Swollen lips and hives an hour after the first dose of ibuprofen, breathing well.")
    .call(true);
}

/**
 * The field hoursAgo is renamed to hours, because under its own name it would hide the imported
 * function that the first line calls. Without pictures the list is empty, and the loop does
 * nothing.
 */
function write(state: State, { patient, to, question, hoursAgo: hours, pictures = [] }: WrittenCase): CaseStory {
  const story = begin(state, hoursAgo(hours), patient, to).write(question);
  // Pictures go into the consultation's folder between write and send, so they are there when the
  // request goes out. This is why the story is kept in a constant instead of running as one chain.
  for (const drawn of pictures) {
    state.folders.store(story.consultation.folder, picture(...drawn), { consented: true });
  }
  return story.send();
}

/**
 * The referrer is found from the patient's number, so callers give only the latter. Without a type
 * the case is a written one.
 */
function begin(state: State, time: number, patient: string, to: ChoiceName, type: "TEXT" | "CALL" = "TEXT"): CaseStory {
  return new CaseStory(state, time, eastvaleReferrer(patient), { type, to, patient });
}

function addRedirectedCases(state: State): void {
  // Sent 52 hours ago and redirected a day later, thus 28 hours ago. The start is kept in a
  // constant so that the later step can be dated from it.
  const legs = hoursAgo(52);
  begin(state, legs, "9000003202", "heartFailure")
    .write("Both lower legs are red, tight and warm. Is this her heart?")
    .send()
    .at(legs + DAY)
    .redirect("Her heart is well. The skin looks like eczema of the veins rather than an infection.", "rashes");

  // The call is claimed and ended before it is redirected. HOUR / 6 is ten minutes, so hangUp and
  // redirect both stand at 29 hours and 50 minutes ago.
  const called = hoursAgo(30);
  begin(state, called, "9000003326", "cardiology", "CALL")
    .write("A rash on both shins a week after he began amiodarone.")
    .call()
    .claim()
    .at(called + HOUR / 6)
    .hangUp()
    .redirect("He needs the amiodarone. Please advise on the rash, and on protection from the sun.", "rashes");
}

function addClarifiedCases(state: State): void {
  // Sent 216 hours ago, answered 192 hours ago and asked about again 6 hours ago. The question
  // follows answer and read in the same story, which makes it a case that returns and not a new
  // one.
  const asked = hoursAgo(9 * 24);
  begin(state, asked, "9000003210", "rashes")
    .write("Thick, scaling plaques on both elbows, and stiff fingers in the morning.")
    .send()
    .at(asked + DAY)
    .answer("This is psoriasis. Please begin calcipotriol with betamethasone once a day.")
    .read()
    .at(hoursAgo(6))
    .ask("The skin is better, the fingers are not. Do you see him, or shall I turn to rheumatology?");

  // The same return after a call: it began 144 hours ago, and hangUp and the answer follow twelve
  // minutes later, HOUR / 5. The further question is 15 hours old.
  const called = hoursAgo(6 * 24);
  begin(state, called, "9000003261", "dermatology", "CALL")
    .write("Painful blisters on one side of the forehead since yesterday.")
    .call()
    .claim()
    .at(called + HOUR / 5)
    .hangUp()
    .answer("Shingles. Aciclovir 800 mg five times a day, and an eye examination today.")
    .read()
    .at(hoursAgo(15))
    .ask("The eye is clear, but the pain keeps her awake. Is amitriptyline safe at her age?");
}

/** Begun by a specialist who then left it to the others. */
function addAddendum(state: State): void {
  // Sent 264 hours ago and answered 240 hours ago, with an outcome named by the same words as
  // APPOINTMENT in serviceParts. release comes last, since it gives up what beginAddendum took.
  const asked = hoursAgo(11 * 24);
  begin(state, asked, "9000003288", "dermatology")
    .write("A mole on the back was removed here. The laboratory asks for a wider excision; how wide?")
    .send()
    .at(asked + DAY)
    .answer("One centimetre. We do it here, the appointment is on its way.", "Outpatient appointment")
    .read()
    .at(hoursAgo(22))
    .beginAddendum()
    .release();
}
