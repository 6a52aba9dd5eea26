/*
 * Compares the whole text that textOfAnswers returns with the text expected, so order, separators
 * and left-out lines all count. The first test passes answers alone and gets one line for each.
 * The others pass a form too: answered turns a small drawing into the answers and the form they
 * belong to, and the headings of that form then shape the text.
 */
import { expect, test } from "vitest";
import type { FieldValue, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { complete } from "../forms/fieldKinds";
import { textOfAnswers } from "./answerText";

test("answers as text leave out what is no longer asked, and say what was measured and ticked", () => {
  const choice = complete({ id: 1, name: "<p>Review?</p>", componentType: "Radios" });
  // Its answer is handed over both times, but counts only while field 1 says "Yes": with "No" the
  // line has to go.
  const date = complete({ id: 2, name: "When?", componentType: "Text", dependentFieldId: "1", dependentValue: "Yes" });
  const dose = complete({ id: 3, name: "Dose", componentType: "Number", unit: "mg" });
  const immune = complete({ id: 4, name: "Immune system", componentType: "Checkbox", description: "Suppressed" });
  const answers = (review: string) => [
    { field: choice, value: review },
    { field: date, value: "In May" },
    { field: dose, value: "0" },
    { field: immune, value: true },
  ];
  // Zero is an answer and keeps its unit.
  const rest = "Dose: 0 mg\nImmune system: [x] Suppressed";
  expect(textOfAnswers(answers("Yes"))).toBe(`Review?: Yes\nWhen?: In May\n${rest}`);
  expect(textOfAnswers(answers("No"))).toBe(`Review?: No\n${rest}`);
});

/** A form as it is drawn: "=" stands before an answer, also before none. What stands alone in a row is as wide as the form. */
function answered(drawing: string[]): [FieldValue[], ReferralForm] {
  const rows = drawing.map((row) => row.split("|"));
  // The longest row sets the width: below "LEFT EYE | RIGHT EYE" it is 2, so "ACUITY" alone in its
  // row spans both columns.
  const width = Math.max(...rows.map(({ length }) => length));
  const given = rows.flatMap((row, index) =>
    row.flatMap((cell, column): FieldValue[] => {
      // "Pupil=" gives an empty value, a question left open; "ACUITY" gives undefined and becomes
      // static text. An answer can hold neither "=" nor "|" here, as both are split on.
      const [name = "", value] = cell.trim().split("=");
      const componentType = value === undefined ? "StaticText" : "LongText";
      const place = {
        row: index + 1,
        col: column + 1,
        rowMobile: 1,
        colMobile: 1,
        colSpan: row.length > 1 ? 1 : width,
      };
      // The id comes from the place, since names such as "Pupil" recur in one form.
      return name ? [{ field: complete({ id: `${index}/${column}`, name, componentType, ...place }), value }] : [];
    }),
  );
  // Fields keep the order in which they were added to the form.
  const fields = given.map(({ field }) => field).reverse();
  // Only filled answers are handed over, in drawn order, while the form keeps each field,
  // reversed: rows and columns alone can restore the layout.
  return [given.filter(({ value }) => value), { id: 1, name: "Examination", fields }];
}

const EYES = "LEFT EYE | RIGHT EYE";
const NO_PUPILS = "Pupil: Not entered | Pupil: Not entered";
const STOP = "Don't take these until you have been seen again.";

// Each case has a name, a drawing and the lines expected. In the third, "LEFT EYE" has no answer,
// so its first question says "Not entered" and "Acuity" is dropped; "PLAN" comes after the last
// answer and is left out altogether.
test.each<[string, string[], string[]]>([
  [
    "side by side, with empty places",
    [EYES, "Acuity=6/60 | Acuity=", "Pupil= | Pupil=3 mm\nround"],
    [EYES, "Acuity: 6/60 | ", " | Pupil: 3 mm; round"],
  ],
  [
    "over a further heading",
    [EYES, "Pupil= | Pupil=", "ACUITY", "Far= | Far=6/6"],
    [EYES, NO_PUPILS, "ACUITY", " | Far: 6/6"],
  ],
  [
    "one below the other, the first without an answer",
    ["LEFT EYE", "Pupil=", "Acuity=", "RIGHT EYE", "Pupil=", "Acuity=6/6", "PLAN", "Review="],
    ["LEFT EYE", "Pupil: Not entered", "RIGHT EYE", "Acuity: 6/6"],
  ],
  [
    "telling whose an answer is, above a further one",
    ["FAMILY HISTORY", "Adopted?=", "CANCER", "Breast=At 40"],
    ["FAMILY HISTORY", "Adopted?: Not entered", "CANCER", "Breast: At 40"],
  ],
  [
    "before text over the whole width",
    [EYES, "Pupil= | Pupil=", "HISTORY", "Onset=May | Course=Slow", "Notes=One\nTwo"],
    [EYES, NO_PUPILS, "HISTORY", "Onset: May | Course: Slow", "Notes: One\nTwo"],
  ],
  [
    "that are sentences",
    [STOP, "Drug=Warfarin", "CONTINUE", "Drug=Aspirin"],
    [STOP, "Drug: Warfarin", "CONTINUE", "Drug: Aspirin"],
  ],
  ["with an instruction below", [`<p>LEFT EYE</p><p>${STOP}</p>`, "Pupil=3 mm"], [`LEFT EYE ${STOP}`, "Pupil: 3 mm"]],
  [
    "none, but an instruction above everything",
    ["For a suspected melanoma use the urgent pathway instead.", "Where?=Left arm", "Since=May"],
    ["Where?: Left arm", "Since: May"],
  ],
])("headings in the text of a form: %s", (_, drawing, lines) => {
  expect(textOfAnswers(...answered(drawing))).toBe(lines.join("\n"));
});

test("an answer doesn't reach into the next column by what it says", () => {
  const [given, form] = answered([EYES, "Lens=Clear | Lens=Cloudy"]);
  // Added after drawing, because answered would take the bar for a new column.
  const typed = given.map((answer) => ({ ...answer, value: `${answer.value} | 2+` }));
  expect(textOfAnswers(typed, form)).toBe(`${EYES}\nLens: Clear / 2+ | Lens: Cloudy / 2+`);
});

test("answers that were given on another form are all said, without its headings", () => {
  const [given, form] = answered([EYES, "Acuity=6/60 | Acuity=6/6"]);
  // With the fields reversed, the first is the right eye's "Acuity": its answer is still given but
  // has no place on this form.
  const changed = { ...form, fields: form.fields.slice(1) };
  expect(textOfAnswers(given, changed)).toBe("Acuity: 6/60\nAcuity: 6/6");
});
