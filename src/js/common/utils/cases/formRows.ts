import type { ReferralFormField } from "../../records/forms/ReferralForm";
import { type FormLayout, PLACEMENT_KEYS } from "./referralForm";

/** A place in a row of a form. Its column counts from 0; an empty one has no fields. */
export type FormCell<Field> = { column: number; colSpan: number; rowSpan: number; fields: Field[] };

/** From where to where something reaches in its row. */
export type Columns = Pick<FormCell<unknown>, "column" | "colSpan">;

export const endOf = ({ column, colSpan }: Columns): number => column + colSpan;
export const meet = (one: Columns, other: Columns): boolean => one.column < endOf(other) && other.column < endOf(one);
export const covers = (one: Columns, other: Columns): boolean =>
  one.column <= other.column && endOf(other) <= endOf(one);

type PlacedCell<Field> = FormCell<Field> & { row: number };

/** What was asked, or is a heading: not the texts and pages that belong to the asking only. */
export const isInReports = ({ componentType, hideOnReport }: ReferralFormField): boolean =>
  componentType !== "FileUpload" &&
  componentType !== "ThankPageText" &&
  !(componentType === "StaticText" && hideOnReport);

/**
 * The fields row by row, each in the column in which the form asks it. Rows and columns that none of them uses are left
 * out. Those without a place follow one by one.
 */
export function formRows<Field extends ReferralFormField>(fields: Field[], screen: FormLayout): FormCell<Field>[][] {
  const hasPlaces = fields.some((field) => isPlaced(field, screen));
  // In a form that nobody has laid out for phones, only its columns tell which heading an answer belongs to.
  const layout = hasPlaces || !fields.some(({ componentType }) => componentType === "StaticText") ? screen : "desktop";
  const placed = fields.filter((field) => isPlaced(field, layout));
  const cells = withoutGaps(withoutOverlaps(cellsOf(placed, layout)));
  const width = Math.max(1, ...cells.map(endOf));
  const unplaced = fields.filter((field) => !placed.includes(field));
  return [...rowsIn(cells).map((row) => rowOf(cells, row, width)), ...oneByOne(unplaced, width)];
}

export const oneByOne = <Field>(fields: Field[], width = 1): FormCell<Field>[][] =>
  fields.map((field) => [{ column: 0, colSpan: width, rowSpan: 1, fields: [field] }]);

function isPlaced(field: ReferralFormField, layout: FormLayout): boolean {
  const { row, col } = PLACEMENT_KEYS[layout];
  return Boolean(field[row] && field[col]);
}

const rowsIn = (cells: PlacedCell<unknown>[]): number[] =>
  [...new Set(cells.map(({ row }) => row))].sort((one, other) => one - other);

/** Fields that start in the same place share it. */
function cellsOf<Field extends ReferralFormField>(fields: Field[], layout: FormLayout): PlacedCell<Field>[] {
  const keys = PLACEMENT_KEYS[layout];
  const cells = new Map<string, PlacedCell<Field>>();
  for (const field of fields) {
    const [row, column] = [field[keys.row] ?? 0, field[keys.col] ?? 0];
    const { colSpan = 1, rowSpan = 1, fields: others = [] } = cells.get(`${row}/${column}`) ?? {};
    cells.set(`${row}/${column}`, {
      row,
      column,
      colSpan: Math.max(colSpan, field[keys.colSpan] ?? 1),
      rowSpan: Math.max(rowSpan, field[keys.rowSpan] ?? 1),
      fields: [...others, field],
    });
  }
  return [...cells.values()];
}

/** A cell ends where another one starts that would lie on it: neither is lost, nor leaves its column. */
function withoutOverlaps<Field>(cells: PlacedCell<Field>[]): PlacedCell<Field>[] {
  const narrowed = cells.map((cell) => {
    const next = cells.filter(({ row, column }) => row === cell.row && column > cell.column);
    return { ...cell, colSpan: Math.min(cell.colSpan, ...next.map(({ column }) => column - cell.column)) };
  });
  return narrowed.map((cell) => {
    const below = narrowed.filter((other) => other.row > cell.row && meet(other, cell));
    return { ...cell, rowSpan: Math.min(cell.rowSpan, ...below.map(({ row }) => row - cell.row)) };
  });
}

function withoutGaps<Field>(cells: PlacedCell<Field>[]): PlacedCell<Field>[] {
  const rows = rowsIn(cells);
  const fromLeft = [...cells].sort((one, other) => one.column - other.column);
  const usedBefore = (column: number): number => {
    let [used, end] = [0, 0];
    for (const cell of fromLeft) {
      const next = Math.min(endOf(cell), column);
      used += Math.max(0, next - Math.max(end, cell.column));
      end = Math.max(end, next);
    }
    return used;
  };
  return cells.map((cell) => ({
    ...cell,
    column: usedBefore(cell.column),
    rowSpan: rows.filter((row) => row >= cell.row && row < cell.row + cell.rowSpan).length,
    row: rows.indexOf(cell.row),
  }));
}

/** With an empty cell wherever nothing stands, and nothing reaches down from above. */
function rowOf<Field>(cells: PlacedCell<Field>[], row: number, width: number): FormCell<Field>[] {
  const standing = cells
    .filter((cell) => cell.row <= row && row < cell.row + cell.rowSpan)
    .sort((one, other) => one.column - other.column);
  const found: FormCell<Field>[] = [];
  let column = 0;
  const fillTo = (end: number) => {
    if (end > column) found.push({ column, colSpan: end - column, rowSpan: 1, fields: [] });
  };
  for (const { row: first, ...cell } of standing) {
    fillTo(cell.column);
    if (first === row) found.push(cell);
    column = endOf(cell);
  }
  fillTo(width);
  return found;
}
