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
  for (const table of body.querySelectorAll("table")) if (isHeadings(table)) removeScrollRoom(table);

  const rows = findTables(body).flatMap((lines, index) => {
    const isOnTop = index === 0 && body.textContent.trimStart().startsWith(lines[0].textContent.trimStart());
    const table = readCells(lines, isOnTop);
    const columns = table[0]?.filter((_, column) => table.some((row) => row[column])) ?? [];
    // Medicines, letters and signatures: nothing can stand under another date.
    if (columns.length < 3) return [];
    for (const line of lines) line.replaceWith(READ);
    return table.map((row) => (isTitle(row) ? row.slice(0, 1) : row));
  });
  return { rows, between: body.textContent.split(READ) };
}

/** The rows of each table, in the order of the page. */
function findTables(body: HTMLElement): HTMLTableRowElement[][] {
  const tables: HTMLTableRowElement[][] = [];
  let last: HTMLTableElement | undefined;
  for (const table of body.querySelectorAll("table")) {
    const lines = linesOf(table);
    if (lines.length === 0 || last?.contains(table)) continue;
    if (last && isContinued(last, table)) tables[tables.length - 1].push(...lines);
    else tables.push(lines);
    last = table;
  }
  return tables;
}

/** One that holds others is a page's frame, unless only a few of its rows do: these are opened, to show their details. */
function linesOf(table: HTMLTableElement): HTMLTableRowElement[] {
  const lines = Array.from(table.rows);
  const plain = lines.filter((line) => !line.querySelector("table"));
  return plain.length > lines.length / 2 ? plain : [];
}

/** Headings that stay in sight while the rest is scrolled are a table of their own, right above it. */
function isContinued(headings: HTMLTableElement, table: HTMLTableElement): boolean {
  const between = headings.ownerDocument.createRange();
  between.setStartAfter(headings);
  between.setEndBefore(table);
  const [width, widthBelow] = [headings, table].map(({ rows }) => Math.max(...Array.from(rows, widthOf)));
  return isHeadings(headings) && between.toString().trim() === "" && width <= widthBelow;
}

const isHeadings = (table: HTMLTableElement): boolean => !table.querySelector("td");

/** Above a scroll bar there can be an empty heading. */
function removeScrollRoom({ rows }: HTMLTableElement): void {
  for (const { lastElementChild: last } of rows) if (!last?.textContent.trim()) last?.remove();
}

const widthOf = ({ cells }: HTMLTableRowElement): number =>
  Array.from(cells).reduce((width, { colSpan }) => width + colSpan, 0);

function readCells(lines: HTMLTableRowElement[], isOnTop: boolean): string[][] {
  const rows: string[][] = lines.map(() => []);
  for (const [index, line] of lines.entries()) {
    for (const cell of line.cells) {
      // A cell of a row above can reach down to here.
      let column = 0;
      while (column in rows[index]) column++;
      for (const row of rows.slice(index, index + cell.rowSpan)) {
        for (let covered = 0; covered < cell.colSpan; covered++) row[column + covered] = "";
      }
      rows[index][column] = cell.textContent.trim();
    }
  }
  // Where the copy begins and ends in the midst of its rows, nobody can tell which columns these are.
  if (isOnTop && rows.slice(1).every((row) => row.length < rows[0].length)) return [];
  const width = Math.max(...rows.map((row) => row.length));
  if (isOnTop) addCorner(rows, width, lines);
  return rows.map((row) => Array.from({ length: width }, (_, column) => row[column] ?? ""));
}

/**
 * Whoever begins to drag at the first date copies no corner, and the headings are shorter than the rows below them. They
 * belong where most results stand below them.
 */
function addCorner(rows: string[][], width: number, lines: HTMLTableRowElement[]): void {
  const hasGroups = widthOf(lines[0]) > lines[0].cells.length;
  const headings = rows.slice(0, hasGroups ? 2 : 1);
  const lowest = headings[headings.length - 1];
  if (headings[0][0] === "" || (isTitle(lowest) && lowest.length < width)) return;
  const whole = rows.slice(headings.length).filter((row) => row.length === width);
  // The first column has the tests' names, or times.
  const resultsBelow = (corner: number): number =>
    whole.flatMap((row) => row.filter((cell, column) => column > 0 && lowest[column - corner] && RESULT.test(cell)))
      .length;

  const missing = width - lowest.length;
  const isDate = lowest.map((heading) => /\b\d/.test(heading));
  const isUnheaded = missing > (isDate[0] ? 1 : 0) && lowest.at(-1) !== "" && haveButtons(lines.slice(headings.length));
  const corners = Array.from({ length: missing + (isUnheaded ? 0 : 1) }, (_, size) => size);
  // Without results to go by, "Test" is the corner of the dates behind it. Else the whole corner is missing.
  if (isDate[0] || !isDate.includes(true)) corners.reverse();
  const corner = corners.reduce((best, size) => (resultsBelow(size) > resultsBelow(best) ? size : best));
  const unheaded = missing - corner;
  for (const row of headings) row.unshift(...Array<string>(Math.max(0, width - row.length - unheaded)).fill(""));
}

/** But no range, such as 120-150 or <5. */
const RESULT = /^[^\w<>]*[\d.]+(?![\d.]*\s*[-–])/;

/** "Show" in each row needs no heading. */
function haveButtons(lines: HTMLTableRowElement[]): boolean {
  const last = lines.map(({ lastElementChild }) => lastElementChild);
  return last.every((cell) => cell?.querySelector("a, button") && cell.textContent === last[0]?.textContent);
}

const isTitle = ([first, ...others]: string[]): boolean => Boolean(first) && !others.some(Boolean);
