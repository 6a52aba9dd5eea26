/** A power, an exponent's sign or the number of a footnote. */
const RAISED_NUMBER = /[-–−+]?\d[-–−+\d]*/g;
const RAISED_SIGNS: Record<string, string> = { "+": "⁺", "-": "⁻", "–": "⁻", "−": "⁻" };

/**
 * HTML from another program, so that it says the same without tables and raised text, which the field doesn't have:
 * a row becomes a line, and 10<sup>9</sup> is no 109.
 */
export function textFromElsewhere(given: string): string {
  const template = document.createElement("template");
  template.innerHTML = given;
  const { content } = template;
  const raised = 'sup, [style*="vertical-align:super"], [style*="vertical-align: super"]';
  for (const element of content.querySelectorAll(raised)) raiseNumbers(element);
  // Those of an inner table come before the row that it stands in.
  for (const row of [...content.querySelectorAll("tr")].reverse()) row.replaceWith(lineOf(row));
  for (const frame of content.querySelectorAll("table, caption, thead, tbody, tfoot")) {
    frame.replaceWith(...frame.childNodes);
  }
  return template.innerHTML;
}

function raiseNumbers(element: Element): void {
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const { currentNode: text } = texts;
    text.nodeValue = (text.nodeValue ?? "").replace(RAISED_NUMBER, (number) => [...number].map(raisedSign).join(""));
  }
}

const raisedSign = (sign: string): string => RAISED_SIGNS[sign] ?? "⁰¹²³⁴⁵⁶⁷⁸⁹".charAt(Number(sign));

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
