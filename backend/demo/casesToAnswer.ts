/*
 * Adds cases that wait for an answer at different stages: claimed, talked about on the phone,
 * asked again after a first answer, or sent and not yet claimed. Most are written by a small
 * helper that returns the story unsent, so that each can go its own way from there. The times
 * count back from now and rise within a story. Besides the cases, one service gets a longer report
 * form and one patient a record with the specialist's own organisations, so the order of the steps
 * matters.
 */
import { recordPatient } from "../state/patients/patientLookUp";
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";
import { type ChoiceName, DAY, HOUR, hoursAgo, picture } from "./caseParts";
import { REPORT_FORM } from "./clinicForms";
import { eastvaleReferrer } from "./eastvalePatients";
import { SERVICES } from "./organisations";
import { demoPerson } from "./people";

/** Held by the demonstration's specialists: each shows another side of answering. */
export function addCasesToAnswer(state: State): void {
  // The patient's number also decides who refers, through eastvaleReferrer. The story comes back
  // before it is sent, which lets the caller add pictures first.
  const write = (hours: number, patient: string, to: ChoiceName, question: string) =>
    new CaseStory(state, hoursAgo(hours), eastvaleReferrer(patient), { patient, to }).write(question);

  addFurtherQuestion(write(8 * 24, "9000003296", "dermatology", "Cracked fingertips since she began to bake."));

  const moles = write(21, "9000003342", "skinCancer", "Two moles on the back have changed since the summer.");
  for (const [name, lesion] of [
    ["Left mole.svg", "#5a3424"],
    ["Right mole.svg", "#7d4a33"],
  ] as const) {
    // Stored while the case is still unsent, so the pictures are part of what the referrer sends.
    state.folders.store(moles.consultation.folder, picture(name, "#ecc9b2", lesion), { consented: true });
  }
  moles.send().at(hoursAgo(2)).claim();

  write(5, "9000003326", "nails", "A dark stripe along the thumbnail for a year. Is a biopsy needed?")
    .send()
    .at(hoursAgo(1))
    .claim();
  // Has to come after the nails case above, which is thereby one of those that keep the shorter
  // form.
  changeNailsForm(state);

  // Taken once, so that the call and its end fit together: it began 30 minutes ago and was over
  // after 10.
  const called = hoursAgo(0.5);
  new CaseStory(state, called, "castlehill", { type: "CALL", to: "dermatology", patient: "9000003245" })
    .write("A burning rash on the face after a day in the garden.")
    .call()
    .claim()
    .at(called + HOUR / 6)
    .hangUp();

  const pathwaySelectionReason = "It began when he cleared the snow.";
  new CaseStory(state, hoursAgo(7), "castlehill", { patient: "9000003210", to: "chestPain", pathwaySelectionReason })
    .write("Tightness behind the breastbone on the hill to his house, gone after two minutes of rest.")
    .send()
    .at(hoursAgo(2))
    .claim();

  addCasesSeenFirst(state, write);
}

function addFurtherQuestion(story: CaseStory): void {
  // Begun 8 days ago, the case is answered 7 days ago, asked about again 9 hours ago and claimed 3
  // hours ago. It ends claimed, with the second question open.
  const asked = story.consultation.created;
  story
    .send()
    .at(asked + DAY)
    .answer("Gloves for the dough, and a greasy ointment at night.", "Advice given")
    .read()
    .at(hoursAgo(9))
    .ask("They are no better. Is this a picture of an allergy?", [picture("Fingertips.svg", "#e9c4ad", "#c26a5a")])
    .at(hoursAgo(3))
    .claim();
}

/** Reports on hair and nails are longer from now on; the cases that are there already keep their form. */
function changeNailsForm({ services }: State): void {
  // A copy, so the service in the state stays as it is until save is called with the whole new
  // one.
  const former = structuredClone(services.withId(SERVICES.dermatology.id));
  const [first] = REPORT_FORM.fields;
  // Without the service or a first field to copy from, nothing is saved.
  if (!former || !first) return;
  const added = {
    ...first,
    id: 5139,
    name: "<p>What to tell the patient</p>",
    cleanedName: "What to tell the patient",
  };
  // One more than the number of fields, which puts the new field below the others: with four
  // fields it gets row 5.
  const row = REPORT_FORM.fields.length + 1;
  const fields = [...REPORT_FORM.fields, { ...added, required: false, row, rowMobile: row }];
  const outputForm = { ...REPORT_FORM, id: 540, name: "Report on hair and nails", fields };
  const forms = [...(former.forms ?? []), outputForm];
  // Just the hub with this name gets the new form; the others are passed on unchanged. A renamed
  // hub would leave the form in the service's list but in use nowhere.
  const pathways = former.pathways?.map((pathway) => ({
    ...pathway,
    triageHubs: pathway.triageHubs?.map((hub) => (hub.name === "Hair and nails" ? { ...hub, outputForm } : hub)),
  }));
  services.save({ ...former, forms, pathways });
}

/** By a service that passes on what others should answer. */
function addCasesSeenFirst(
  state: State,
  write: (hours: number, patient: string, to: ChoiceName, question: string) => CaseStory,
): void {
  // Used twice: for the case, and below for the record that the specialist's organisations have of
  // the same patient.
  const child = "9000003253";
  write(28, child, "neurology", "He stares for some seconds, several times a day, since May.")
    .send()
    .at(hoursAgo(4))
    .claim();
  // Sent but not claimed, so it still waits for somebody to take it.
  write(6, "9000003237", "neurology", "A tremor of the right hand at rest, and smaller handwriting.").send();

  const specialist = demoPerson(state, "triage");
  for (const { organisation } of state.memberships.of(specialist)) {
    // One record and one folder for each organisation that the specialist belongs to, apart from
    // the folder of the case. The picture is stored in the specialist's name.
    const own = state.folders.create(recordPatient(state, organisation, child, {}));
    state.folders.store(own, picture("Sleep diary.svg", "#f4f4f4", "#9aa7b0"), {}, specialist);
  }
}
