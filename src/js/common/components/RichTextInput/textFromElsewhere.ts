import { readWithRaisedNumbers } from "../../utils/texts/raisedNumbers";

/**
 * HTML from another program, so that it says the same without tables and raised text, which the field doesn't have: a row
 * becomes a line.
 */
export function textFromElsewhere(given: string): string {
  const { template } = readWithRaisedNumbers(given);
  const { content } = template;
  // Those of an inner table come before the row that it stands in.
  for (const row of [...content.querySelectorAll("tr")].reverse()) row.replaceWith(lineOf(row));
  for (const frame of content.querySelectorAll("table, caption, thead, tbody, tfoot")) {
    frame.replaceWith(...frame.childNodes);
  }
  return template.innerHTML;
}

/** Word processors have a paragraph in each cell. Where there are several, they stay. */
function lineOf(row: HTMLTableRowElement): HTMLElement {
  const line = document.createElement("div");
  for (const cell of row.cells) {
    if (!cell.textContent.trim()) continue;
    const text = cell.querySelector(":scope > :is(p, div):only-child") ?? cell;
    line.append(...text.childNodes, " ");
  }
  return line;
}
