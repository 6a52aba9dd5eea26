import type { FieldValue, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import type { AnsweredField } from "../../../src/js/common/utils/cases/answeredFields";
import { fieldsWithHeadings, isHeading } from "../../../src/js/common/utils/cases/formHeadings";
import {
  type Columns,
  covers,
  endOf,
  type FormCell,
  formRows,
  meet,
} from "../../../src/js/common/utils/cases/formRows";
import { shownAnswers } from "./formAnswers";

type Cell = FormCell<AnsweredField>;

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
  return fields ? textOfRows(toldRows(rowsOf(fields))) : answers.map(textOfAnswer).join("\n");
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
  if (rows.some((row) => hasHeading(row.filter(({ column }) => column > 0)))) return rows;
  return rows.map((row) => {
    const [first, ...others] = row;
    const isAlone = first?.fields.every(isHeading) && !others.some((cell) => cell.fields.length > 0);
    const isFree = row.reduce((sum, { colSpan }) => sum + colSpan, 0) === width;
    return first?.fields.length && isAlone && isFree ? [{ ...first, colSpan: width }] : row;
  });
}

const hasHeading = (row: Cell[]): boolean => row.some(({ fields }) => fields.some(isHeading));
const hasAnswer = (row: Cell[]): boolean => row.some(({ fields }) => fields.some(({ answer }) => answer));

/**
 * Forms don't say how far a heading reaches: without "FAMILY HISTORY" an answer below "CANCER" would be the patient's. So
 * each one above an answer is said. Where nothing was answered to it, the first question says so: otherwise "LEFT EYE" and
 * "RIGHT EYE" would share what follows.
 */
function toldRows(rows: Cell[][]): Cell[][] {
  const sections: Cell[][][] = [[]];
  for (const row of rows.slice(0, rows.findLastIndex(hasAnswer) + 1)) {
    if (hasHeading(row)) sections.push([]);
    sections.at(-1)?.push(row);
  }
  return sections.flatMap((section) => {
    if (!section.some(hasAnswer)) return section.some(hasHeading) ? section.slice(0, 2) : [];
    const isSaid = (field: AnsweredField): boolean => Boolean(field.answer) || isHeading(field);
    return section.map((row) => row.map((cell) => ({ ...cell, fields: cell.fields.filter(isSaid) })));
  });
}

function textOf(field: AnsweredField): string {
  if (field.answer) return textOfAnswer(field.answer);
  return isHeading(field) ? `${field.cleanedName}` : `${field.cleanedName}: Not entered`;
}

/** What separates columns stands for nothing else there. */
const onOneLine = (text: string): string =>
  text
    .trim()
    .replace(/\s*\n\s*/g, "; ")
    .replaceAll("|", "/");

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
