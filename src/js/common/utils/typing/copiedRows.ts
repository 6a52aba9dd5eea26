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

  const rows = findTables(body).flatMap((lines, index) => {
    const isOnTop = index === 0 && body.textContent.trimStart().startsWith(lines[0].textContent.trimStart());
    const table = readCells(lines, isOnTop);
    const columns = table[0].filter((_, column) => table.some((row) => row[column]));
    // Medicines, letters and signatures: nothing can stand under another date.
    if (columns.length < 3) return [];
    for (const line of lines) line.replaceWith(READ);
    return table.map((row) => (isTitle(row) ? row.slice(0, 1) : row));
  });
  return { rows, between: body.textContent.split(READ) };
}

/** The rows of each table. One that holds another is a page's frame. */
function findTables(body: HTMLElement): HTMLTableRowElement[][] {
  const tables: HTMLTableRowElement[][] = [];
  let isContinued = false;
  for (const table of body.querySelectorAll("table")) {
    const lines = Array.from(table.querySelectorAll("tr"));
    if (lines.length === 0 || table.querySelector("table")) continue;
    if (isContinued) tables[tables.length - 1].push(...lines);
    else tables.push(lines);
    // Headings that stay in sight while the rest is scrolled are a table of their own.
    isContinued = !table.querySelector("td");
  }
  return tables;
}

function readCells(lines: HTMLTableRowElement[], isOnTop: boolean): string[][] {
  const rows: string[][] = lines.map(() => []);
  let width = 0;
  for (const [index, line] of lines.entries()) {
    for (const cell of line.cells) {
      // A cell of a row above can reach down to here.
      let column = 0;
      while (column in rows[index]) column++;
      for (const row of rows.slice(index, index + cell.rowSpan)) {
        for (let covered = 0; covered < cell.colSpan; covered++) row[column + covered] = "";
      }
      rows[index][column] = cell.textContent.trim();
      width = Math.max(width, column + 1);
    }
  }
  if (isOnTop) addCorner(rows, width, lines);
  return rows.map((row) => Array.from({ length: width }, (_, column) => row[column] ?? ""));
}

/** Whoever begins to drag at the first date copies no corner: one or two rows of headings are shorter than the others. */
function addCorner(rows: string[][], width: number, lines: HTMLTableRowElement[]): void {
  const whole = rows.slice(1).filter((row) => row.length === width);
  const word = whole[0]?.[width - 1] ?? "";
  // "Show" in each row may have no heading. A result has figures, or stands in other columns as well.
  const hasButtons = /^\D+$/.test(word) && whole.every((row) => row.indexOf(word) === width - 1);
  for (const [index, row] of rows.slice(0, 2).entries()) {
    const missing = width - row.length;
    if (isTitle(row) || missing <= 0) return;
    const unheaded = hasButtons && lines[index].lastElementChild?.textContent.trim() ? 1 : 0;
    // Before a date, at least the corner is missing.
    const lost = Math.max(missing - unheaded, /\d/.test(row[0]) ? 1 : 0);
    row.unshift(...Array<string>(lost).fill(""));
  }
}

const isTitle = ([first, ...others]: string[]): boolean => Boolean(first) && !others.some(Boolean);
