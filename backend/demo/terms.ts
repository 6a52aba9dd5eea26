/*
 * Turns a table of titles and clauses into one HTML string and stores it as the state's terms.
 * Each entry gives a title row followed by its clause rows, and all rows are joined without
 * separators in the order of the table.
 */
import type { State } from "../state/State";

const CLAUSES: [title: string, ...clauses: string[]][] = [
  [
    "Who may use Vornalix",
    "Vornalix is for clinicians and staff of organisations that provide NHS care.",
    "Your account is yours alone. Do not share its password, access codes or PIN.",
  ],
  [
    "Advice about patients",
    "A specialist's answer supports your decision. You remain responsible for the care of your patient.",
    "Do not use a written request in an emergency. Call the service, or 999.",
  ],
  [
    "Patients' information",
    "Enter only what the specialist needs to answer, and check the NHS number before you send it.",
    "Pictures need the consent of the patient, or of a parent or guardian.",
    "Your organisation can see which records you opened, and when.",
  ],
  [
    "Recordings",
    "Calls and video calls are recorded and belong to the patient's record.",
    "Tell the patient if they can be heard or seen.",
  ],
  [
    "Changes",
    "We ask you again when these terms change.",
    "Write to your organisation's administrator if you no longer need your account.",
  ],
];

export function addTerms(state: State): void {
  // Numbers come from positions, counted from 1: the first clause of the second entry is "2.1".
  // Moving or inserting an entry renumbers those after it.
  state.terms = CLAUSES.map(([title, ...clauses], index) => {
    const rows = clauses.map((text, clause) => row("second-title", `${index + 1}.${clause + 1}`, text));
    return [row("first-title", `${index + 1}.`, title), ...rows].join("");
  }).join("");
}

/**
 * The text goes into the markup unchanged, so a literal "<" or "&" in a clause has to be written
 * as an entity.
 */
function row(className: string, number: string, text: string): string {
  return `<div class="${className}"><div>${number}</div><div>${text}</div></div>`;
}
