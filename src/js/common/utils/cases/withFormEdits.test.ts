/*
 * Tries out how the edits of one designer are merged into a referral form that another has changed
 * meanwhile. Each case gives the latest form, the stored one that the edits began from, and the
 * edited one; merge runs them through withFormEdits, answers its questions for one side, and notes
 * what was asked. The table looks at where questions end up in both layouts, the later tests at a
 * layout chosen whole, deliberate overlaps and conditions. An id like 0.4 belongs to a question
 * that is not saved yet.
 */
import { expect, test } from "vitest";
import type { ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import { persist, plain } from "../store/persistent";
import type { Clash } from "../store/withEdits";
import { withFormEdits } from "./withFormEdits";

type Changes = Partial<ReferralFormField>;

/**
 * The row holds for both layouts unless the changes, which come last, move one of them: rowMobile
 * 4 leaves the wide screen at row 3.
 */
const question = (id: number, row: number, changes: Changes = {}): ReferralFormField => ({
  id,
  name: `Question ${id}`,
  componentType: "Text",
  ...{ row, col: 1, rowMobile: row, colMobile: 1 },
  ...changes,
});
const form = (fields: ReferralFormField[], changes: Partial<ReferralForm> = {}): ReferralForm => {
  const rows = fields.map(() => "1fr").join(" ");
  return { id: 7, name: "Lesion", gridTemplateRows: rows, gridTemplateRowsMobile: rows, fields, ...changes };
};

/** By "name: row on wide screens/on phones". */
function merge(latest: ReferralForm, stored: ReferralForm, edited: ReferralForm, keepsOwn = true) {
  const clashes: string[] = [];
  // The value must be handed back as it came: for a layout, withFormEdits compares it with its own
  // description to learn which side was chosen.
  const settle = ({ place, theirs, own }: Clash): unknown => {
    clashes.push(place.join(": "));
    return keepsOwn ? own : theirs;
  };
  const merged = plain<ReferralForm>(withFormEdits(persist(latest), persist(stored), persist(edited), settle));
  const places = merged.fields.map(({ name, row, rowMobile }) => `${name}: ${row}/${rowMobile}`);
  return { merged, places, clashes };
}

const STORED = form([question(1, 1), question(2, 2)]);
const [ONE, TWO] = STORED.fields as [ReferralFormField, ReferralFormField];
/** A row was inserted below the first one. */
const INSERTED = { gridTemplateRows: "1fr 0fr 1fr", gridTemplateRowsMobile: "1fr 0fr 1fr" };
const LOWER = question(2, 3);

// A question yields its cell according to rank: stored ones are placed first, then new ones that
// are in the latest form, then those only edited in. So of two new questions in row 3, Question 3
// stays and 0.4 goes to row 4. With a row inserted, the stored Question 2 takes row 3, and
// Question 3 moves down instead.
test.each<[string, latest: ReferralForm, edited: ReferralForm, places: string[], clashes?: string[]]>([
  [
    "a new question, while the other renames the form",
    form([ONE, TWO, question(3, 3)]),
    { ...STORED, name: "Mole" },
    ["Question 1: 1/1", "Question 2: 2/2", "Question 3: 3/3"],
  ],
  [
    "new questions in the same cells",
    form([ONE, TWO, question(3, 3)]),
    form([ONE, TWO, question(0.4, 3)]),
    ["Question 1: 1/1", "Question 2: 2/2", "Question 0.4: 4/4", "Question 3: 3/3"],
  ],
  [
    "new questions in the same cells of one layout alone",
    form([ONE, TWO, question(3, 3, { rowMobile: 4 })]),
    form([ONE, TWO, question(0.4, 3)]),
    ["Question 1: 1/1", "Question 2: 2/2", "Question 0.4: 4/3", "Question 3: 3/4"],
  ],
  [
    "one between the others, and one below them",
    form([ONE, LOWER, question(3, 2)], INSERTED),
    form([ONE, TWO, question(0.4, 3)]),
    ["Question 1: 1/1", "Question 2: 3/3", "Question 0.4: 4/4", "Question 3: 2/2"],
  ],
  [
    "one below the others, and one between them",
    form([ONE, TWO, question(3, 3)]),
    form([ONE, LOWER, question(0.4, 2)], INSERTED),
    ["Question 1: 1/1", "Question 2: 3/3", "Question 0.4: 2/2", "Question 3: 4/4"],
  ],
  [
    "another order by each",
    form([question(1, 2), question(2, 1)]),
    form([question(1, 3), question(2, 2)], INSERTED),
    ["Question 1: 3/3", "Question 2: 2/2"],
    ["Layout on wide screens", "Layout on phones"],
  ],
  [
    "new questions whose save had no answer",
    form([ONE, TWO, question(3, 3, { name: "New", cleanedName: "New", fieldKey: "Text" })]),
    form([ONE, TWO, question(0.4, 3, { name: "New", fieldKey: "text", description: "" })]),
    ["Question 1: 1/1", "Question 2: 2/2", "New: 3/3"],
  ],
])("two designers at one form: %s", (_, latest, edited, expected, clashes = []) => {
  const { merged, places, clashes: asked } = merge(latest, STORED, edited);
  expect([places, asked]).toEqual([expected, clashes]);
  const lowest = Math.max(...merged.fields.map(({ row }) => row ?? 0));
  // Rows must be added for questions that were moved down: where both forms bring three tracks and
  // Question 0.4 ends in row 4, a fourth is needed.
  expect(merged.gridTemplateRows?.split(" ").length).toBeGreaterThanOrEqual(lowest);
});

test("of two layouts the chosen one stays whole", () => {
  const latest = form([question(1, 2), question(2, 1)]);
  const edited = form([question(1, 3), question(2, 2)], INSERTED);
  // Here the other side is chosen. Only the edited form changed its tracks, yet they too must
  // return to the latest form's two, or places and rows would come from different layouts.
  const { places, merged } = merge(latest, STORED, edited, false);
  expect([places, merged.gridTemplateRows]).toEqual([["Question 1: 2/2", "Question 2: 1/1"], "1fr 1fr"]);
});

test("what lies over another question on purpose stays there", () => {
  const edited = form([ONE, question(2, 1)]);
  // The new name makes the latest form differ from the stored one; otherwise the edited form would
  // be returned without any merge.
  expect(merge({ ...STORED, name: "Mole" }, STORED, edited).places).toEqual(["Question 1: 1/1", "Question 2: 1/1"]);
});

test("conditions follow the options that somebody else has renamed, and fall with their question", () => {
  const asked = (description: string) => question(1, 1, { componentType: "Radios", description });
  const waiting = (id: number, row: number, dependentValue: string) =>
    question(id, row, { dependentFieldId: 1, dependentValue });
  const stored = form([asked("No\nYes"), TWO]);
  const latest = form([asked("No\nYes, often"), TWO, waiting(3, 3, "Yes, often")]);
  // The new question still waits for "Yes", the option as this designer knew it, while Question 3
  // already names the new wording. Both must end at "Yes, often".
  const edited = form([asked("No\nYes"), TWO, waiting(0.4, 4, "Yes")]);
  const valuesOf = ({ merged }: ReturnType<typeof merge>) => merged.fields.map(({ dependentValue }) => dependentValue);
  expect(valuesOf(merge(latest, stored, edited))).toEqual([undefined, undefined, "Yes, often", "Yes, often"]);
  // Question 1 is gone from the latest form, so the condition of 0.4 is cleared to null, while
  // Question 2 never had one.
  expect(valuesOf(merge(form([TWO]), stored, edited))).toEqual([undefined, null]);
});
