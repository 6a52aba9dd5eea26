import type { ChoiceName } from "./caseParts";

/** What the haematologists are asked, and their answers; they fit any adult. */
export const HAEMATOLOGY_QUESTIONS: { to: ChoiceName; question: string; advice: string }[] = [
  {
    to: "anaemia",
    question: "Haemoglobin 92 g/l, ferritin 8 µg/l, and no iron tablet is tolerated. Is an infusion the next step?",
    advice: "Yes. Please check the coeliac antibodies meanwhile.",
  },
  {
    to: "bloodCounts",
    question: "Platelets 620 × 10⁹/l on two counts, with a normal CRP. Shall I test for JAK2?",
    advice: "Yes, please, and begin aspirin 75 mg unless something speaks against it.",
  },
  {
    to: "clots",
    question:
      "Three months of apixaban after a clot in the calf are over. It came after a long flight. Stop, or go on?",
    advice: "Stop. Stockings and walking on the next flight, no tablets.",
  },
  {
    to: "leukaemia",
    question: "White cells 48 × 10⁹/l with blasts on the film. Tired and bruised for a fortnight.",
    advice: "Please send the patient to our ward today; we have a bed ready.",
  },
  {
    to: "haematology",
    question: "A paraprotein of 6 g/l, found by chance. Kidneys, calcium and blood count are normal. What next?",
    advice: "The same tests in six months, then once a year. No scan is needed.",
  },
  {
    to: "anaemia",
    question: "Haemoglobin 104 g/l for a year, with normal iron, B12 and folate. The eGFR is 38.",
    advice: "The kidneys explain it. No further tests as long as it stays above 100 g/l.",
  },
  {
    to: "bloodCounts",
    question: "Platelets 98 × 10⁹/l, steady over three months. Is the planned operation on the knee safe?",
    advice: "Yes. Please repeat the count in the week before.",
  },
  {
    to: "clots",
    question: "A tooth has to come out on Friday. Is rivaroxaban to be stopped, and for how long?",
    advice: "Leave out the dose on the morning of the day, and take it four hours after the bleeding has stopped.",
  },
  {
    to: "bloodCounts",
    question: "Lymphocytes 9.4 × 10⁹/l, no enlarged nodes, and otherwise a normal count.",
    advice: "Please send blood for immunophenotyping, and repeat the count in three months.",
  },
  {
    to: "leukaemia",
    question: "Night sweats, a spleen down to the navel, and white cells of 96 × 10⁹/l.",
    advice: "This looks like chronic myeloid leukaemia. We ring the patient today for an appointment tomorrow.",
  },
  {
    to: "anaemia",
    question: "MCV 108 fl with normal B12, folate and thyroid function, and hardly any alcohol.",
    advice: "Please repeat the count with a film and reticulocytes in six weeks.",
  },
  {
    to: "clots",
    question: "The INR swings between 1.8 and 5 on warfarin for atrial fibrillation. Is it time for another medicine?",
    advice: "Yes. Apixaban 5 mg twice a day, begun when the INR is below 2.",
  },
  {
    to: "bloodCounts",
    question: "Neutrophils 1.2 × 10⁹/l on three counts, and no infections. May methotrexate be started?",
    advice: "Not yet. Please repeat the count in a month and ask us again.",
  },
];
