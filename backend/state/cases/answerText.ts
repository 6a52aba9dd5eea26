import type { FieldValue, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { type AnsweredField, fieldsWithHeadings, isHeading } from "../../../src/js/common/utils/cases/formHeadings";
import { type Columns, covers, endOf, formRows, meet } from "../../../src/js/common/utils/cases/formRows";
import { shownAnswers } from "./formAnswers";
import { type Cell, headingsIn, withNeededHeadings } from "./neededHeadings";

/**
 * One answer a line. Below the headings of the form that was answered, if it has any: where some stand side by side, a line
 * is a row of the form.
 */
export function textOfAnswers(given: FieldValue[], form?: ReferralForm | null): string {
  const answers = shownAnswers(given);
  const fields = fieldsWithHeadings(
    form,
    answers.filter(({ value }) => value !== "" && value !== null && value !== undefined),
  );
  return fields ? textOfRows(withNeededHeadings(rowsOf(fields))) : answers.map(textOfAnswer).join("\n");
}

function textOfAnswer({ field, value }: FieldValue): string {
  const { cleanedName, type, description, unit } = field;
  const tick = String(value) === "true" ? "x" : " ";
  if (type === "checkbox") return `${cleanedName}: [${tick}] ${description ?? ""}`.trim();
  return `${cleanedName}: ${value}${type === "number" && unit ? ` ${unit}` : ""}`;
}

/** Where no headings stand side by side, one that has its row for itself is for the whole width, however narrow it is. */
function rowsOf(fields: AnsweredField[]): Cell[][] {
  const rows = formRows(fields, "desktop");
  const width = Math.max(...rows.flat().map(endOf));
  if (rows.flatMap(headingsIn).some(({ column }) => column > 0)) return rows;
  return rows.map((row) => {
    const [first, ...others] = row;
    const isAlone = first?.fields.every(isHeading) && !others.some((cell) => cell.fields.length > 0);
    const isFree = row.reduce((sum, { colSpan }) => sum + colSpan, 0) === width;
    return first?.fields.length && isAlone && isFree ? [{ ...first, colSpan: width }] : row;
  });
}

const textOf = ({ answer, cleanedName = "" }: AnsweredField): string => (answer ? textOfAnswer(answer) : cleanedName);

const onOneLine = (text: string): string => text.trim().replace(/\s*\n\s*/g, "; ");

/** A column of the text is as wide as the heading above it. What lies below several of them has lines of its own. */
function textOfRows(rows: Cell[][]): string {
  const columns = columnsOf(rows.flat().filter(({ fields }) => fields.length > 0));
  const lines = rows.flatMap((row) => {
    const places = columns.map((column) => ({ ...column, texts: [] as string[] }));
    const across: string[] = [];
    for (const cell of row) {
      const texts = cell.fields.map(textOf);
      const below = places.filter((place) => meet(place, cell));
      const isNarrow = below.length === 1 || (below.length > 0 && cell.fields.every(isHeading));
      if (below.length === columns.length || !isNarrow) across.push(...texts);
      else for (const place of below) place.texts.push(...texts.map(onOneLine));
    }
    const isFilled = places.some((place) => place.texts.length > 0);
    return [...(isFilled ? [places.map((place) => place.texts.join("; ")).join(" | ")] : []), ...across];
  });
  return lines.join("\n");
}

/** Without those that only widen what has a column already. */
function columnsOf(cells: Cell[]): Columns[] {
  const headings = cells.filter(({ fields }) => fields.some(isHeading));
  const edges = [
    0,
    ...headings.flatMap((heading) => [heading.column, endOf(heading)]),
    Math.max(0, ...cells.map(endOf)),
  ];
  const inOrder = [...new Set(edges)].sort((one, other) => one - other);
  const columns = inOrder.map((column, index) => ({ column, colSpan: (inOrder[index + 1] ?? column) - column }));
  const used = columns.filter((column) => cells.some((cell) => covers(column, cell)));
  const homeless = cells.filter((cell) => !used.some((column) => meet(column, cell)));
  return columns.filter((column) => used.includes(column) || homeless.some((cell) => meet(column, cell)));
}
