/** A field: its text, or its components. */
type Field = string | readonly string[];

/** By the numbers that the standard gives them. */
export type NumberedFields = Record<number, Field>;

/** What separates fields and their parts stands for itself in no text. */
const ESCAPES: Record<string, string> = { "\\": "\\E\\", "|": "\\F\\", "^": "\\S\\", "~": "\\R\\", "&": "\\T\\" };

/** Line breaks end segments, and other control characters whole messages. */
const escaped = (text: string): string =>
  text
    .replace(/[\\|^~&]/g, (separator) => ESCAPES[separator] ?? "")
    .replace(/\r\n?|\n/g, "\\.br\\")
    .replace(/\p{Cc}/gu, " ");

const written = (field: Field): string => [field].flat().map(escaped).join("^").replace(/\^+$/, "");

export function segment(name: string, fields: NumberedFields): string {
  const last = Math.max(...Object.keys(fields).map(Number));
  const texts = Array.from({ length: last }, (_, place) => written(fields[place + 1] ?? ""));
  return [name, ...texts].join("|").replace(/\|+$/, "");
}

/** The first segment. Its first two fields name the separators. */
export const header = (fields: NumberedFields): string => segment("MSH", fields).replace("|||", "|^~\\&|");
