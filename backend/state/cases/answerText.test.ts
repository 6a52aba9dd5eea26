import { expect, test } from "vitest";
import type { FieldValue, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { complete } from "../forms/fieldKinds";
import { textOfAnswers } from "./answerText";

test("answers as text leave out what is no longer asked, and say what was measured and ticked", () => {
  const choice = complete({ id: 1, name: "<p>Review?</p>", componentType: "Radios" });
  const date = complete({ id: 2, name: "When?", componentType: "Text", dependentFieldId: "1", dependentValue: "Yes" });
  const dose = complete({ id: 3, name: "Dose", componentType: "Number", unit: "mg" });
  const immune = complete({ id: 4, name: "Immune system", componentType: "Checkbox", description: "Suppressed" });
  const answers = (review: string) => [
    { field: choice, value: review },
    { field: date, value: "In May" },
    { field: dose, value: "0" },
    { field: immune, value: true },
  ];
  const rest = "Dose: 0 mg\nImmune system: [x] Suppressed";
  expect(textOfAnswers(answers("Yes"))).toBe(`Review?: Yes\nWhen?: In May\n${rest}`);
  expect(textOfAnswers(answers("No"))).toBe(`Review?: No\n${rest}`);
});

/** A form as it is drawn: "=" stands before an answer, also before none. What stands alone in a row is as wide as the form. */
function answered(drawing: string[]): [FieldValue[], ReferralForm] {
  const rows = drawing.map((row) => row.split("|"));
  const width = Math.max(...rows.map(({ length }) => length));
  const given = rows.flatMap((row, index) =>
    row.flatMap((cell, column): FieldValue[] => {
      const [name = "", value] = cell.trim().split("=");
      const componentType = value === undefined ? "StaticText" : "LongText";
      const place = {
        row: index + 1,
        col: column + 1,
        rowMobile: 1,
        colMobile: 1,
        colSpan: row.length > 1 ? 1 : width,
      };
      return name ? [{ field: complete({ id: `${index}/${column}`, name, componentType, ...place }), value }] : [];
    }),
  );
  // Fields keep the order in which they were added to the form.
  const fields = given.map(({ field }) => field).reverse();
  return [given.filter(({ value }) => value), { id: 1, name: "Examination", fields }];
}

const EYES = "LEFT EYE | RIGHT EYE";

test.each<[string, string[], string[]]>([
  [
    "side by side, with empty places",
    [
      "Use the urgent pathway if there is any sudden loss.",
      EYES,
      "Acuity=6/60 | Acuity=",
      "Pupil= | Pupil=3 mm\nround",
    ],
    [EYES, "Acuity: 6/60 | ", " | Pupil: 3 mm; round"],
  ],
  ["over a further heading", [EYES, "Pupil= | Pupil=", "ACUITY", "Far= | Far=6/6"], [EYES, "ACUITY", " | Far: 6/6"]],
  [
    "one below the other, each with the same further one",
    ["LEFT EYE", "Pupil=", "ACUITY", "Far=", "RIGHT EYE", "Pupil=", "ACUITY", "Far=6/6"],
    ["RIGHT EYE", "ACUITY", "Far: 6/6"],
  ],
  [
    "without any answer, before text over the whole width",
    [EYES, "Acuity= | Acuity=", "HISTORY", "Onset=May | Course=Slow", "Notes=One\nTwo"],
    ["HISTORY", "Onset: May", "Course: Slow", "Notes: One\nTwo"],
  ],
])("headings in the text of a form: %s", (_, drawing, lines) => {
  expect(textOfAnswers(...answered(drawing))).toBe(lines.join("\n"));
});

test("answers that were given on another form are all said, without its headings", () => {
  const [given, form] = answered([EYES, "Acuity=6/60 | Acuity=6/6"]);
  const changed = { ...form, fields: form.fields.slice(1) };
  expect(textOfAnswers(given, changed)).toBe("Acuity: 6/60\nAcuity: 6/6");
});
