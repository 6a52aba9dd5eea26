/**
 * Builds a tree of yes/no questions about a painful knee, whose leaves either refer the patient or
 * give advice. A reader starts at the returned question and follows decisions by answer until the
 * node has refer or advise instead of question. The branches are put together from the leaves
 * upwards, since each ask needs its two follow-ups ready.
 */
export type Answer = "Yes" | "No";

/** A triage hub's name, or a text for a patient who needs no referral. */
export type Outcome = { refer: string } | { advise: string };

export type Question = { question: string; decisions: Record<Answer, Question | Outcome> };

/**
 * Yes comes before No. Both have the same type, so swapping them would compile and turn the
 * pathway round.
 */
const ask = (question: string, Yes: Question | Outcome, No: Question | Outcome): Question => ({
  question,
  decisions: { Yes, No },
});
const refer = (triageHubName: string): Outcome => ({ refer: triageHubName });
const advise = (text: string): Outcome => ({ advise: text });

/** The questions that lead from a painful knee to a triage hub. */
export function createKneePainDecisionTree(): Question {
  // Each No on this branch ends in advice, and only three times Yes refers. A score of 28 is
  // referred, while 29 gets the advice on lifestyle.
  const longStandingPain = ask(
    "You’ve checked the pain is not coming from the hip",
    ask(
      "The patient has OA confirmed on a weigh bearing X-ray of the knee?",
      ask(
        "The Oxford Knee Score is less than 29?",
        refer("Refer to MSK Triage"),
        advise(
          "Please advise patients on lifestyle change, NSAIDS/analgesic reduce swelling using ice and range of movement exercises.",
        ),
      ),
      advise("Please seek advise from the Acute Knee Pain Pathway"),
    ),
    advise("Please seek advise from the Hip Pain Pathway"),
  );

  const inflammation = ask(
    "You have taken blood tests and the CRP, ESR, U+Es, Uric Acid, or Rheumatoid Factors are abnormal?",
    refer("Urgent Referral to Rheumatology Triage"),
    advise("Please suggest physiotherapy to patient"),
  );
  const noInflammation = ask(
    "Pain has not improved after 2 weeks of conservative measure – gentle range of movement exercised / NSAIDs and other simple analgesics / ice therapy?",
    refer("Refer to MSK Triage"),
    advise("Please seek advise from primary care management"),
  );
  // Here it is Yes that ends the questions with a referral, and No that leads on, with the
  // fracture asked about first. Three times No reaches the question about inflammation, whose
  // answers both lead to one more question.
  const recentPain = ask(
    "Do you suspect a fracture or a septic joint? ",
    refer("A&E Referral"),
    ask(
      "There was significant immediate swelling but you don’t suspect a fracture or a septic joint? ",
      refer("Urgent Referral to Trauma Clinic or A&E"),
      ask(
        "Is the knee not weight bearing +/-swollen +/-locked +/-unstable?",
        refer("Refer to MSK Triage"),
        ask("You suspect an inflammatory cause?", inflammation, noInflammation),
      ),
    ),
  );

  return ask("Has the patient has pain for more than 6 weeks", longStandingPain, recentPain);
}
