import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { keepColumns, withColumns, withCorners } from "./pastedTable";

const RESULTS = "\t12/05\t28/12\r\nCRP\t\t112\r\n";

test.each([
  ["an empty cell", "CRP\t<5\t\t112", "CRP | <5 | | 112"],
  ["an empty cell at the end", "Test\t12/05\t28/12\nCRP\t<5\t", "Test | 12/05 | 28/12\nCRP | <5 |"],
  ["headings beside an empty corner", RESULTS, "| 12/05 | 28/12\nCRP | | 112\n"],
  ["a title above it", `Bloods\t\t\n${RESULTS}`, "Bloods | |\n| 12/05 | 28/12\nCRP | | 112\n"],
  ["words around it", "\t\tBloods:\tbelow\n\nCRP\t<5\t112", "\t\tBloods:\tbelow\n\nCRP | <5 | 112"],
])("a table keeps its columns: %s", (_what, copied, pasted) => {
  expect(withColumns(copied)).toBe(pasted);
});

test.each([
  ["a list", "•\tAspirin 75 mg\r\n•\tRamipril 5 mg"],
  ["an indented entry", "\t•\tAspirin 75 mg\nas before"],
  ["a list within a list", "\t•\tAspirin 75 mg\n\t•\tRamipril 5 mg"],
  ["words that are lined up", "Diagnosis:\t\tAsthma\nAllergies:\t\tNone"],
])("%s stays as it is", (_what, copied) => {
  expect(withColumns(copied)).toBe(copied);
});

test("a table that was copied with its title keeps its columns, too", () => {
  const html = `<h3>Bloods</h3><table><tr><th></th><th>12/05</th><th>
    28/12</th></tr><tr><td>CRP</td><td></td><td>112</td></tr></table>`;
  const copied = "Bloods\n12/05\t28/12\nCRP\t\t112";
  expect(withColumns(withCorners(copied, html))).toBe("Bloods\n| 12/05 | 28/12\nCRP | | 112");
  expect(withCorners(RESULTS, html), "copied from within").toBe(RESULTS);
});

test("one Undo takes back a pasted table, and nothing that was typed around it", async () => {
  keepColumns();
  await render(<textarea />);
  const field = page.getByRole("textbox");
  await field.click();
  await userEvent.keyboard("Bloods: ");
  const clipboardData = new DataTransfer();
  clipboardData.setData("text/plain", RESULTS);
  field.element().dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true, cancelable: true }));
  await userEvent.keyboard("Better?");

  const pasted = "Bloods: | 12/05 | 28/12\nCRP | | 112\n";
  await expect.element(field).toHaveValue(`${pasted}Better?`);
  for (const left of [pasted, "Bloods: ", ""]) {
    await userEvent.keyboard("{Control>}z{/Control}");
    await expect.element(field).toHaveValue(left);
  }
});
