import type { ChoiceName } from "./caseParts";

/** What the rheumatologists are asked, their answers, and what came of them. */
export const SALTMARSH_QUESTIONS: { to: ChoiceName; question: string; advice: string; outcome: string }[] = [
  {
    to: "swollenJoints",
    question:
      "Both wrists and several knuckles swollen for six weeks, stiff until noon. CRP 34, anti-CCP not back yet.",
    advice: "This sounds like early arthritis. We see her within three weeks; please don't begin steroids before.",
    outcome: "Outpatient appointment",
  },
  {
    to: "gout",
    question: "Third attack of gout this year on allopurinol 100 mg, urate 510 µmol/l. Increase during the attack?",
    advice: "Go on with the present dose, and add 100 mg every four weeks once it is over, down to 300 µmol/l.",
    outcome: "Advice given",
  },
  {
    to: "rheumatology",
    question: "Weakness in both shoulders for a month at 71 years, ESR 68. No headache. Prednisolone 15 mg today?",
    advice: "Yes. Polymyalgia answers within days: if it does not, please ring us again.",
    outcome: "Advice given",
  },
  {
    to: "hotJoint",
    question: "A hot, red knee since yesterday with a temperature of 38.6 °C. Gout is known. Can this wait?",
    advice: "No. Please send him to the ward now: the joint has to be aspirated before any antibiotic.",
    outcome: "Outpatient appointment",
  },
  {
    to: "swollenJoints",
    question: "On methotrexate 20 mg the ALT has risen to 95. Stop, or halve the dose?",
    advice: "Please send the last three results and what else she takes; stop it until we have seen them.",
    outcome: "More information needed",
  },
];
