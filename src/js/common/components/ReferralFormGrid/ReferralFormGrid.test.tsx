/*
 * Renders `ReferralFormGrid` in a real browser and checks mainly where the boxes of the fields end
 * up, which needs actual layout. One shared form serves as the base, and several tests merge their
 * own fields into it. The rest covers which fields are drawn, how often they are drawn again, and
 * what the designer sees.
 */
import type { ReactNode } from "react";
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { ReferralFormField } from "../../records/forms/ReferralForm";
import { withAnswer } from "../../utils/cases/referralForm";
import { persist } from "../../utils/store/persistent";
import { FormField, type FormFieldProps } from "../controls/FormField";
import { ReferralFormGrid } from ".";

const field = (id: number, name: string, more: Partial<ReferralFormField> = {}): ReferralFormField => ({
  id,
  name,
  cleanedName: name,
  componentType: "Text",
  ...more,
});

/**
 * Holds the awkward cases on purpose: a doubled space between tracks, no mobile rows, two fields
 * on row 1, column 1 at a desk, one field with a desktop place alone, and several with no place at
 * all.
 */
const form = persist({
  id: 1,
  name: "Report",
  gridTemplateCols: "1fr  1fr",
  gridTemplateRows: "0fr 120px",
  gridTemplateColsMobile: "1fr",
  gridTemplateRowsMobile: null,
  fields: [
    field(1, "Right", { row: 1, col: 2, rowMobile: 1, colMobile: 1 }),
    field(2, "Left", { row: 1, col: 1, rowMobile: 2, colMobile: 1 }),
    field(3, "Also left", { row: 1, col: 1, rowMobile: 3, colMobile: 1 }),
    field(4, "Nowhere"),
    field(5, "Desktop only", { row: 2, col: 1 }),
    field(6, "Instructions", { componentType: "StaticText", hideOnReport: true }),
    field(7, "Findings", { componentType: "StaticText" }),
    field(8, "Thanks", { componentType: "ThankPageText" }),
  ],
});

/**
 * Reads the labels in document order, so an expected list fixes the order of drawing as well as
 * the selection.
 */
const prompts = (): (string | null)[] =>
  [...document.querySelectorAll(".vornalix-form-field-label")].map((label) => label.textContent);
/**
 * Measures the whole box, not just the label. The exact match matters: "Left" would otherwise find
 * "Also left" too.
 */
const placeOf = (name: string): DOMRect =>
  page.getByText(name, { exact: true }).element().closest(".vornalix-form-field")?.getBoundingClientRect() ??
  new DOMRect();

// Tests narrow the viewport, so each one has to start again from desktop width.
beforeEach(() => page.viewport(1280, 800));
afterAll(() => page.viewport(414, 896));

test("fields stand in the desktop's places, and on a narrow screen in the phone's", async () => {
  await render(<ReferralFormGrid form={form} responsive />);
  // "Right" comes first in the list but has column 2, so its position must come from its place and
  // not from its order.
  expect(placeOf("Right").top).toBe(placeOf("Left").top);
  expect(placeOf("Right").left).toBeGreaterThan(placeOf("Left").right);
  // Without a place in both layouts a field stands below.
  expect(placeOf("Desktop only").top).toBeGreaterThan(placeOf("Left").bottom);

  await page.viewport(500, 800);
  // The phone layout has one column with "Right" in row 1 and "Left" in row 2, so the two now
  // stand one above the other.
  expect(placeOf("Left").top).toBeGreaterThan(placeOf("Right").bottom);
  expect(placeOf("Left").left).toBe(placeOf("Right").left);
  expect(placeOf("Desktop only").top).toBeGreaterThan(placeOf("Also left").bottom);
});

test("on phones a question that has its place at a desk alone stands below the same one as there", async () => {
  // "Pain" has row 4 at a desk, between "Glasses" in row 3 and "Right eye" in row 5. On phones it
  // has no place, yet must still come between those two.
  const headed = {
    gridTemplateColsMobile: "1fr 1fr",
    fields: [
      field(1, "Left eye", { row: 1, col: 1, rowMobile: 1, colMobile: 1, rowSpanMobile: 2 }),
      field(2, "Sight", { row: 2, col: 1, rowMobile: 1, colMobile: 2 }),
      field(3, "Glasses", { row: 3, col: 1, rowMobile: 2, colMobile: 2 }),
      field(4, "Right eye", { row: 5, col: 1, rowMobile: 3, colMobile: 1, colSpanMobile: 2 }),
      field(5, "Pain", { row: 4, col: 1 }),
    ],
  };
  // The merge is shallow: the new `fields` replace the old list as a whole, while tracks that are
  // not named here stay.
  await render(<ReferralFormGrid form={form.merge(persist(headed)) as typeof form} responsive />);
  for (const width of [1280, 500]) {
    await page.viewport(width, 800);
    for (const name of ["Left eye", "Glasses"]) expect(placeOf("Pain").top).toBeGreaterThan(placeOf(name).bottom);
    expect(placeOf("Right eye").top).toBeGreaterThan(placeOf("Pain").bottom);
  }
});

test("below headings side by side on phones a question that has its place at a desk alone stands in its column", async () => {
  // The questions are listed in the reverse order of their columns, so the list order alone would
  // put them under the wrong headings.
  const headed = {
    gridTemplateColsMobile: "1fr 1fr",
    fields: [
      field(1, "Left eye", { componentType: "StaticText", row: 1, col: 1, rowMobile: 1, colMobile: 1 }),
      field(2, "Right eye", { componentType: "StaticText", row: 1, col: 2, rowMobile: 1, colMobile: 2 }),
      field(3, "Its pain", { row: 2, col: 2 }),
      field(4, "Pain", { row: 2, col: 1 }),
    ],
  };
  await page.viewport(500, 800);
  await render(<ReferralFormGrid form={form.merge(persist(headed)) as typeof form} responsive />);
  // Comparing both edges shows that the box fills its heading's column exactly and does not spread
  // over the two.
  expect(placeOf("Pain")).toMatchObject({ left: placeOf("Left eye").left, right: placeOf("Left eye").right });
  expect(placeOf("Its pain")).toMatchObject({ left: placeOf("Right eye").left, right: placeOf("Right eye").right });
});

test("at a desk each question stands below its heading, also without a place on phones, and none over another", async () => {
  const headed = {
    fields: [
      field(1, "Left eye", { row: 1, col: 1, rowMobile: 1, colMobile: 1 }),
      field(2, "Right eye", { row: 1, col: 2, rowMobile: 2, colMobile: 1 }),
      field(3, "Its pain", { row: 2, col: 2 }),
      field(4, "Pain", { row: 2, col: 1 }),
      field(5, "Stray", { row: 1, col: 1 }),
    ],
  };
  await render(<ReferralFormGrid form={form.merge(persist(headed)) as typeof form} responsive />);
  expect(placeOf("Pain").left).toBe(placeOf("Left eye").left);
  expect(placeOf("Its pain").left).toBe(placeOf("Right eye").left);
  // "Stray" claims row 1, column 1, which "Left eye" already holds, so it has to move below row 2
  // instead of covering the heading.
  expect(placeOf("Stray").top).toBeGreaterThan(placeOf("Pain").bottom);
});

test("a control can be used in a column without a share of the width", async () => {
  const seen = { row: 1, rowMobile: 1, colMobile: 1, componentType: "Date" } as const;
  // `columnSize` turns "0fr" into min-content, which makes the first column as narrow as its
  // content allows. The date control in it must still be wide enough to use.
  const narrow = {
    gridTemplateCols: "0fr 1fr",
    fields: [field(1, "On", { ...seen, col: 1 }), field(2, "Until", { ...seen, col: 2 })],
  };
  await render(<ReferralFormGrid form={form.merge(persist(narrow)) as typeof form} responsive />);
  expect(page.getByRole("textbox", { name: "On" }).element().clientWidth).toBeGreaterThan(100);
  expect(placeOf("On").right).toBeLessThan(placeOf("Until").left);
});

test("a form whose record has no fields is empty", async () => {
  await render(<ReferralFormGrid form={form.remove("fields") as typeof form} responsive />);
  expect(prompts()).toEqual([]);
});

test("an answer draws no other field again, also where places on phones follow those at a desk", async () => {
  // The spy has to be in place before the first render, because `Box` looks up the control by its
  // kind each time it draws.
  const drawn = vi.spyOn(FormField as Record<string, (field: FormFieldProps) => ReactNode>, "Text");
  const screen = await render(<ReferralFormGrid form={form} responsive />);
  const before = drawn.mock.calls.length;
  await screen.rerender(<ReferralFormGrid form={withAnswer(form, { id: 2, value: "Clear" })} responsive />);
  // The first render draws every text field, so only the calls after it count. `FieldBox` compares
  // its props by value, which leaves "Left" as the one field that changed.
  expect(drawn.mock.calls.slice(before).map(([{ name }]) => name)).toEqual(["Left"]);
});

test("a report leaves out what belongs to the asking only", async () => {
  await render(<ReferralFormGrid form={form} responsive readonly hideStaticText />);
  // "Instructions" goes because of `hideOnReport` and "Thanks" because of its kind, while
  // "Findings" is static text without that flag and stays. "Desktop only" precedes "Nowhere"
  // because placed fields are drawn before the others.
  expect(prompts()).toEqual(["Right", "Left", "Also left", "Desktop only", "Nowhere", "Findings"]);
});

test("one field at a time, without its label", async () => {
  const { rerender } = await render(<ReferralFormGrid form={form} responsive singleStepMode itemIndex={1} />);
  await expect.element(page.getByRole("textbox", { name: "Left" })).toBeVisible();
  // The label is hidden but still in the document, where it names the text box; that is why
  // `prompts` finds it.
  await expect.element(page.getByText("Left")).not.toBeVisible();
  expect(prompts()).toEqual(["Left"]);
  // The index counts from zero, so 8 lies just past the last of the eight fields.
  await rerender(<ReferralFormGrid form={form} responsive singleStepMode itemIndex={8} />);
  expect(prompts()).toEqual([]);
});

test("the designer sees the cells, selects a field and is warned of missing and doubled places", async () => {
  const select = vi.fn();
  await render(<ReferralFormGrid form={form} showGrid selected={form.getIn(["fields", 1])} onSelectField={select} />);

  const warningOf = (name: string): string | null | undefined =>
    page
      .getByText(name, { exact: true })
      .element()
      .closest(".vornalix-form-field")
      ?.querySelector("[role=img]")
      ?.getAttribute("aria-label");
  // "Left" and "Also left" share a cell at a desk, but the warning goes only to the later one in
  // the list.
  expect(warningOf("Left")).toBeUndefined();
  expect(warningOf("Also left")).toBe("Layout of this field is in conflict with the other field.");
  expect(warningOf("Nowhere")).toBe("Please configure both the desktop and mobile layout of this field.");
  expect(warningOf("Desktop only")).toBe("Please configure the mobile layout for this field.");
  await expect.element(page.getByText("Unconfigured Fields")).toBeVisible();
  // The field stands in the row of 120px, which may grow with its content but not shrink below
  // that height.
  expect(placeOf("Desktop only").height).toBeGreaterThanOrEqual(120);

  await page.getByRole("button", { name: "Select the field Right" }).click();
  expect(select).toHaveBeenCalledWith(form.getIn(["fields", 0]));
  // The pressed state follows the `selected` prop, not the click: the handler is a mock that
  // changes nothing, so "Left" stays pressed after "Right" was clicked.
  await expect
    .element(page.getByRole("button", { name: "Select the field Left" }))
    .toHaveAttribute("aria-pressed", "true");
});

test("on a phone a form's designer sees the layout that is edited", async () => {
  await page.viewport(390, 800);
  // Without `responsive` the width of the screen does not choose the layout. At 390 pixels the
  // desktop places still hold, until `mobile` asks for the others.
  const { rerender } = await render(<ReferralFormGrid form={form} showGrid editing />);
  expect(placeOf("Right").top).toBe(placeOf("Left").top);
  await rerender(<ReferralFormGrid form={form} showGrid editing mobile />);
  expect(placeOf("Left").top).toBeGreaterThan(placeOf("Right").bottom);
});
