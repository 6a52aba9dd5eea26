/*
 * Renders a one-row table twice, with different column titles, and checks which cell becomes the
 * row's header and that it looks like an ordinary cell.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { mapOf } from "../../utils/store/persistent";
import { CaseTable } from "./FilteredCases/CaseTable";

// In the first case "Case ID" stands left of "Patient", yet the patient wins: the order of
// preference decides, not the order of the columns.
test.each([
  ["the patient's name", ["Case ID", "Patient", ""], "Patient of 7"],
  ["else the number", ["Type", "Case ID", ""], "Case ID of 7"],
])("a row's buttons are told with %s, which looks like the other cells", async (_case, titles, heading) => {
  const columns = titles.map((title) => ({ title, cell: () => (title ? `${title} of 7` : "Release") }));
  await page.viewport(1280, 800);
  await render(<CaseTable columns={columns} rows={[mapOf({ id: 7 })]} />);
  const cell = page.getByRole("rowheader");
  await expect.element(cell).toHaveAccessibleName(heading);
  // Browsers draw a th bold and centred unless a style sheet says otherwise, so the computed
  // values are compared.
  const looksOf = (element: Element) => {
    const { font, color, textAlign, padding, backgroundColor } = getComputedStyle(element);
    return { font, color, textAlign, padding, backgroundColor };
  };
  expect(looksOf(cell.element())).toEqual(looksOf(page.getByRole("cell").last().element()));
});
