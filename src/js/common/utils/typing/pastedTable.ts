/** For the page's start. Tabs don't line up in a text, and are blanks on paper: a result would stand under another date. */
export function keepColumns(): void {
  document.addEventListener("paste", (event) => {
    const { target: field, clipboardData } = event;
    if (event.defaultPrevented || !(field instanceof HTMLTextAreaElement)) return;
    const copied = clipboardData?.getData("text/plain") ?? "";
    const text = withColumns(withCorners(copied, clipboardData?.getData("text/html") ?? ""));
    if (text === copied) return;
    selectAnew(field);
    // Nothing else leaves it to the browser's "Undo". Where that is refused, the browser pastes as ever.
    if (document.execCommand("insertText", false, text)) event.preventDefault();
    selectAnew(field);
    // What the browser pastes by itself is in sight.
    if (field.selectionEnd === field.value.length) field.scrollTop = field.scrollHeight;
  });
}

/** Of a table that was copied with the words above it, browsers leave out the empty corner. */
export function withCorners(copied: string, html: string): string {
  if (!copied.includes("\t")) return copied;
  const tables = new DOMParser().parseFromString(html, "text/html").querySelectorAll("table");
  const headings = Array.from(tables, ({ rows: [first] }) => {
    const [corner, ...others] = Array.from(first?.cells ?? [], ({ textContent }) => textContent.trim());
    return corner === "" ? others.join("\t") : "";
  });
  const hasLostCorner = (line: string): boolean => line.includes("\t") && headings.includes(line);
  return copied.replace(/.+/g, (line) => (hasLostCorner(line) ? `\t${line}` : line));
}

/** The cells of a table are divided by bars, also the empty ones. Its rows have as many tabs as each other. */
export function withColumns(copied: string): string {
  const lines = copied.split(/\r?\n/);
  const tabs = new Set(lines.filter(isRow).map(countTabs));
  if (tabs.size === 0) return copied;
  return lines.map((line) => (tabs.has(countTabs(line)) ? divide(line) : line)).join("\n");
}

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
