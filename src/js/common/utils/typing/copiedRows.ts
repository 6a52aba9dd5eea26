export type CopiedRow = {
  /** Where its lines begin and end in the copied text. */
  start: number;
  end: number;
  /** The words of each column; a title has no other columns. */
  cells: string[];
};

/**
 * The rows of a page's tables in which a result could stand under another date. The copied text has their words, but
 * lacks empty cells, and breaks lines between others. The mark-up tells the cells, and has the same letters in the same
 * order.
 */
export function copiedRows(copied: string, markup: string): CopiedRow[] {
  const { rows, between } = readTables(markup);
  if (rows.length === 0) return [];
  const text = `${copied}\n`;
  const letters = lettersOf(text);
  const places = placesOf(text);
  // The text alone has what is chosen or typed in a page's fields: a row can stand so many letters further on.
  let surplus = Math.max(0, letters.length - lettersOf([...between, ...rows.flat()].join("")).length);
  let next = 0;
  const found: CopiedRow[] = [];
  for (const [index, row] of rows.entries()) {
    next += lettersOf(between[index]).length;
    const words = lettersOf(row.join(""));
    const skipped = Math.max(0, letters.slice(next, next + surplus + words.length).indexOf(words));
    surplus -= skipped;
    next += skipped;
    const start = text.lastIndexOf("\n", places[next]) + 1;
    const cells = row.map((cell) => {
      const first = places[next];
      next += lettersOf(cell).length;
      return text.slice(first, places[next]).trim();
    });
    const end = text.indexOf("\n", places[next - 1]);
    // Else such a field is within it, or it shares a line with other words.
    if (words && lettersOf(text.slice(start, end)) === words) found.push({ start, end, cells });
  }
  return found;
}

/** Pages show capitals and blanks that are not written so. */
const lettersOf = (text: string): string => text.replace(/\s/g, "").toUpperCase();

/** Where in the text each of its letters stands, and where it ends. The capital of one letter can be two: "ß", "SS". */
function placesOf(text: string): number[] {
  const places: number[] = [];
  let place = 0;
  for (const character of text) {
    for (let letter = 0; letter < lettersOf(character).length; letter++) places.push(place);
    place += character.length;
  }
  return [...places, place];
}

/** Stands for a row that has been read. No mark-up can contain it. */
const READ = "\0";

/** The words in each column of each row, and those before, between and after the rows. */
function readTables(markup: string): { rows: string[][]; between: string[] } {
  const { body } = new DOMParser().parseFromString(markup, "text/html");
  // In the text, a picture is its name, and a list the chosen entry, which the mark-up doesn't tell.
  for (const picture of body.querySelectorAll("img")) picture.replaceWith(picture.alt || picture.title);
  for (const unread of body.querySelectorAll("select, style")) unread.remove();

  const read = new Map<HTMLTableRowElement, string[]>();
  for (const lines of findTables(body)) {
    const table = readCells(lines);
    const columns = table[0]?.filter((_, column) => table.some((row) => row[column])) ?? [];
    // Medicines, letters and signatures: nothing can stand under another date.
    if (columns.length < 3) continue;
    for (const [index, row] of table.entries()) read.set(lines[index], isTitle(row) ? row.slice(0, 1) : row);
  }
  // Those of a table within another one stand between the other's rows.
  const rows: string[][] = [];
  for (const line of body.querySelectorAll("tr")) {
    const row = read.get(line);
    if (!row) continue;
    rows.push(row);
    line.replaceWith(READ);
  }
  return { rows, between: body.textContent.split(READ) };
}

/** The rows of each table. */
function findTables(body: HTMLElement): HTMLTableRowElement[][] {
  const tables: HTMLTableRowElement[][] = [];
  let last: HTMLTableElement | undefined;
  for (const table of body.querySelectorAll("table")) {
    const lines = linesOf(table);
    if (lines.length === 0) continue;
    if (last && isHeadings(last)) removeScrollRoom(last, table);
    if (last && isContinued(last, table)) tables[tables.length - 1].push(...lines);
    else tables.push(lines);
    last = table;
  }
  return tables;
}

/** One that holds others is a page's frame, unless only a few of its rows do: these are opened, to show their details. */
function linesOf(table: HTMLTableElement): HTMLTableRowElement[] {
  // `rows` has a footer last, wherever it stands.
  const lines = Array.from(table.querySelectorAll("tr")).filter((line) => line.closest("table") === table);
  const plain = lines.filter((line) => !line.querySelector("table"));
  return plain.length > lines.length / 2 ? plain : [];
}

/** Headings that stay in sight while the rest is scrolled are a table of their own, right above it. */
function isContinued(headings: HTMLTableElement, table: HTMLTableElement): boolean {
  const between = new Range();
  between.setStartAfter(headings);
  between.setEndBefore(table);
  return isHeadings(headings) && between.toString().trim() === "" && widthOf(headings) <= widthOf(table);
}

const isHeadings = (table: HTMLTableElement): boolean => !table.querySelector("td");

/** Above a scroll bar there can be one more heading, which is empty. */
function removeScrollRoom(headings: HTMLTableElement, table: HTMLTableElement): void {
  const surplus = widthOf(headings) - widthOf(table);
  const isFromDate = surplus === 0 && hasNumber(headings.querySelector("th")?.textContent ?? "");
  const hasResults = Array.from(table.rows).some(({ lastElementChild: last }) =>
    /^\W*\d/.test(last?.textContent ?? ""),
  );
  if (surplus <= 0 && !isFromDate && !hasResults) return;
  for (const { lastElementChild: last } of headings.rows) if (!last?.textContent.trim()) last?.remove();
}

const widthOf = ({ rows }: HTMLTableElement): number =>
  Math.max(...Array.from(rows, ({ cells }) => Array.from(cells).reduce((width, { colSpan }) => width + colSpan, 0)));

function readCells(lines: HTMLTableRowElement[]): string[][] {
  const covered: string[][] = lines.map(() => []);
  let width = 0;
  for (const [index, line] of lines.entries()) {
    for (const cell of line.cells) {
      // A cell of a row above can reach down to here.
      let column = 0;
      while (column in covered[index]) column++;
      for (const row of covered.slice(index, index + cell.rowSpan)) {
        for (let next = column; next < column + cell.colSpan; next++) row[next] = "";
      }
      covered[index][column] = cell.textContent.trim();
      width = Math.max(width, column + 1);
    }
  }
  // A title can reach further than its table.
  const rows = covered.map((row) => row.slice(0, width));
  if (isOnTop(lines[0])) {
    // Where the copy begins and ends in the midst of its rows, nobody can tell which columns these are.
    if (rows.slice(1).every((row) => row.length < rows[0].length)) return [];
    addCorner(rows, lines);
  }
  return rows.map((row) => Array.from({ length: width }, (_, column) => row[column] ?? ""));
}

/** The copy can begin in the midst of this row. */
function isOnTop(line: HTMLTableRowElement): boolean {
  const before = new Range();
  before.selectNodeContents(line.ownerDocument.body);
  before.setEndBefore(line);
  return before.toString().trim() === "";
}

/** Whoever begins to drag at the first date copies no corner, and the headings are shorter than the rows below them. */
function addCorner(rows: string[][], lines: HTMLTableRowElement[]): void {
  // Beside an empty corner nothing is missing. Of two, above icons and names, a copy has only one.
  if (rows[0][0] === "" && rows.some(([first]) => first)) return;
  const hasGroups = rows[0].length > lines[0].cells.length;
  const firstBelow = lines.findIndex((line) => line.cells.length === 1 || line.querySelector("td"));
  const headings = rows.slice(0, Math.max(hasGroups ? 2 : 1, firstBelow));
  const end = endOfHeadings(headings[headings.length - 1], rows.slice(headings.length), lines.slice(headings.length));
  for (const row of headings) row.unshift(...Array<string>(Math.max(0, end - row.length)).fill(""));
}

/** That of the rows below them, unless these end with buttons: "Show" needs no heading. */
function endOfHeadings(headings: string[], rows: string[][], lines: HTMLTableRowElement[]): number {
  // Titles and blank rows can have any length.
  const entries = [...rows.keys()].filter((index) => rows[index].slice(1).some(Boolean));
  const widths = entries.map((index) => rows[index].length);
  // The drag can end within the last one.
  const width = median(widths.length > 1 ? widths.slice(0, -1) : widths);
  if (isTitle(headings) && headings.length < width) return 0;

  // The tests' names stand before the dates in any case, and icons before them.
  const [first] = headings;
  const hasIcons = first !== "" && entries.every((index) => !rows[index][0]);
  const before = (hasNumber(first) ? 1 : 0) + (hasIcons ? 1 : 0);
  const last = entries.filter((index) => rows[index].length === width).map((index) => lines[index].lastElementChild);
  const others = rows.flatMap((row) => row.slice(0, width - 1));
  const isUnheaded = width - headings.length > before && areButtons(last, others) && !isAboveButtons(headings);
  return isUnheaded ? width - 1 : width;
}

/** How long most rows are: a few can have a note more at their end. */
function median(widths: number[]): number {
  widths.sort((one, other) => one - other);
  return widths[Math.ceil(widths.length / 2) - 1] ?? 0;
}

/** "Show" in each row needs no heading. "Negative" does, which others say, too. */
function areButtons(cells: (Element | null)[], others: string[]): boolean {
  const text = cells[0]?.textContent.trim() ?? "";
  if (hasNumber(text) || (text && others.includes(text))) return false;
  return cells.every((cell) => cell?.querySelector("a, button, svg") && cell.textContent.trim() === text);
}

/** It can have one: a blank, or "Actions" behind the dates. */
function isAboveButtons(headings: string[]): boolean {
  const [last = "", before = ""] = [...headings].reverse();
  return last === "" || (hasNumber(before) && !hasNumber(last));
}

const hasNumber = (text: string): boolean => /\d/.test(text);

const isTitle = ([first, ...others]: string[]): boolean => Boolean(first) && !others.some(Boolean);
