import type { ChoiceName } from "./caseParts";

/** What Granary Road asks about its patients, and the answers; they fit any adult. */
export const GRANARY_QUESTIONS: { to: ChoiceName; question: string; advice: string }[] = [
  {
    to: "diabetes",
    question: "HbA1c 74 mmol/mol on metformin and gliclazide. Is a GLP-1 agonist the next step, or insulin?",
    advice: "The agonist first, once a week. Halve the gliclazide when you begin it.",
  },
  {
    to: "endocrinology",
    question: "TSH 0.02 with normal T4 and T3 on two tests, no symptoms. Treat, or watch?",
    advice: "Watch, with a test every three months. An ECG once, to rule out fibrillation.",
  },
  {
    to: "diabetes",
    question: "Hypos in the early morning since the evening dose went up to 24 units. Which dose do I change?",
    advice: "Take the evening dose back to 20 units, and leave the others for a fortnight.",
  },
  {
    to: "endocrinology",
    question:
      "Calcium 2.71 mmol/l and a parathyroid hormone at the upper end. Which tests do you need before a clinic?",
    advice: "Vitamin D, a 24-hour urine for calcium and the kidney function. Then send the patient to us.",
  },
  {
    to: "endocrinology",
    question: "An adrenal nodule of 14 mm, found on a scan for stones. Blood pressure and potassium are normal.",
    advice: "An overnight dexamethasone test. If that is normal, nothing more is needed.",
  },
];
