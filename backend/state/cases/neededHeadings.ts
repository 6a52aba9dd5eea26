import { type AnsweredField, isHeading } from "../../../src/js/common/utils/cases/formHeadings";
import { covers, endOf, type FormCell, meet } from "../../../src/js/common/utils/cases/formRows";

export type Cell = FormCell<AnsweredField>;

export const headingsIn = (row: Cell[]): Cell[] => row.filter(({ fields }) => fields.some(isHeading));

const namesIn = (row: Cell[]): (string | undefined)[] =>
  row.flatMap(({ fields }) => fields.map(({ cleanedName }) => cleanedName));

const isAnswered = ({ fields }: Cell): boolean => fields.some(({ answer }) => answer);

/**
 * What was answered on a form, row by row, and its headings. Forms don't say how far a heading reaches, and one too many does
 * less harm than one too few: without "RIGHT EYE" its acuity would be the left one's. So those of a row go together, and only
 * if nothing was answered that may be theirs.
 */
export function withNeededHeadings(rows: Cell[][]): Cell[][] {
  const names = namesIn(rows.flat());
  return rows.map((row, index) => {
    const hasHeadings = areNeeded(rows, index, (name) => names.indexOf(name) !== names.lastIndexOf(name));
    const isSaid = (field: AnsweredField): boolean => (isHeading(field) ? hasHeadings : field.answer !== undefined);
    return row.map((cell) => ({ ...cell, fields: cell.fields.filter(isSaid) }));
  });
}

/** `recurs`: the form has this text more than once. */
function areNeeded(rows: Cell[][], index: number, recurs: (name: string | undefined) => boolean): boolean {
  const headings = headingsIn(rows[index] ?? []);
  const rest = rows.slice(index + 1);
  const firstInRest = (isMeant: (row: Cell[], place: number) => boolean): number => {
    const found = rest.findIndex(isMeant);
    return found < 0 ? rest.length : found;
  };

  const next = firstInRest((row) => headingsIn(row).length > 0);
  const own = [...(rows[index] ?? []), ...rest.slice(0, next).flat()];
  if (headings.length === 0 || own.some(isAnswered)) return headings.length > 0;

  /** "LEFT EYE" ends where "RIGHT EYE" asks the same again; "Acuity", which both have, ends neither. */
  const isParallel = (row: Cell[], place: number): boolean => {
    const others = headingsIn(row);
    const isInSamePlaces = placesOf(others) === placesOf(headings);
    const asksSame = String(namesIn(rest[place + 1] ?? [])) === String(namesIn(rest[0] ?? []));
    return isInSamePlaces && !namesIn(others).some(recurs) && (asksSame || namesIn(headings).some(recurs));
  };
  const asksNothing = own.every(({ fields }) => fields.every(isHeading));
  const below = rest.slice(next, firstInRest(isParallel));
  return below.some((row, distance) =>
    row.some((cell) => {
      if (!isAnswered(cell) || !headings.some((heading) => covers(heading, cell))) return false;
      const nearer = below.slice(0, distance + 1).flatMap(headingsIn);
      const isAskedElsewhere = cell.fields.some(({ answer, cleanedName }) => answer && recurs(cleanedName));
      return asksNothing || isAskedElsewhere || !nearer.some((heading) => meet(heading, cell));
    }),
  );
}

const placesOf = (cells: Cell[]): string => cells.map((cell) => `${cell.column}-${endOf(cell)}`).join();
