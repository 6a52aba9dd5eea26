import { html } from "../texts/markup";
import { withRaisedNumbers } from "../texts/raisedNumbers";
import { type CopiedRow, copiedRows } from "./copiedRows";

/** For the page's start. Tabs don't line up in a text, and are blanks on paper: a result would stand under another date. */
export function keepColumns(): void {
  document.addEventListener("paste", (event) => {
    const { target: field, clipboardData } = event;
    if (event.defaultPrevented || !(field instanceof HTMLTextAreaElement)) return;
    const copied = clipboardData?.getData("text/plain").replaceAll("\r\n", "\n") ?? "";
    const markup = clipboardData?.getData("text/html");
    const text = withRaisedNumbers(withColumns(copied, markup), markup);
    if (text === copied) return;
    selectAnew(field);
    // Nothing else leaves it to the browser's "Undo". Where that is refused, the browser pastes as ever.
    if (insert(text)) event.preventDefault();
    selectAnew(field);
    // What the browser pastes by itself is in sight.
    if (field.selectionEnd === field.value.length) field.scrollTop = field.scrollHeight;
  });
}

/** As mark-up it is there at once, while a thousand lines of text take seconds. Firefox takes the text alone. */
function insert(text: string): boolean {
  // Without a line below it, the next word would be typed before a last line break.
  const markup = html`${text}`.html.replace(/\n$/, "\n<br>");
  return document.execCommand("insertHTML", false, markup) || document.execCommand("insertText", false, text);
}

/** The cells of a table are divided by bars, also the empty ones. Its rows have as many tabs as each other. */
export function withColumns(copied: string, markup = ""): string {
  const rows = copiedRows(copied, markup).filter(({ cells }) => !cells.some(hasThreeLines));
  const lines = withWholeRows(copied, rows).split(/\r?\n/);
  const tabs = new Set([...rows.map(({ cells }) => cells.length - 1), ...lines.filter(isRow).map(countTabs)]);
  if (tabs.size === 0) return copied;
  return lines.map((line) => (line.includes("\t") && tabs.has(countTabs(line)) ? divide(line) : line)).join("\n");
}

/** Each row in a line of its own, with all its tabs. */
function withWholeRows(copied: string, rows: CopiedRow[]): string {
  let text = "";
  let done = 0;
  for (const { start, end, cells } of rows) {
    text += closed(copied.slice(done, start));
    text += cells.map(inOneLine).join("\t");
    done = end;
  }
  return done > 0 ? text + closed(copied.slice(done)) : copied;
}

/** An entry below another one, such as a time, follows a comma. */
const inOneLine = (cell: string): string =>
  cell.replace(/([,.;:!?–-]?)\s*\n\s*/, (_, mark) => `${mark || ","} `).replaceAll("\t", " ");

const hasThreeLines = (cell: string): boolean => /\n\s*\S.*\n/.test(cell);

/** Empty cells leave lines behind, before and after their rows. */
const closed = (gap: string): string => (gap.trim() ? gap.replace(/^\n\s*\n|\n\s*\n$/g, "\n\n") : gap && "\n");

/** For certain: lists, and words that are lined up, have tabs as well, but fewer cells. */
function isRow(line: string, index: number, lines: string[]): boolean {
  const filled = countFilled(line);
  const isBesideCorner = line.startsWith("\t") && /^[^\t]+\t.*\t/.test(lines[index + 1] ?? "");
  return filled > 2 || (filled === 2 && isBesideCorner);
}

const countTabs = (line: string): number => line.split("\t").length - 1;

const countFilled = (line: string): number => line.split("\t").filter((cell) => cell.trim()).length;

const divide = (line: string): string => line.replaceAll("\t", " | ").replace(/\s+/g, " ").trim();

/** Else one "Undo" would also take back what was typed before and after. */
function selectAnew(field: HTMLTextAreaElement): void {
  field.setSelectionRange(field.selectionStart, field.selectionEnd);
}
