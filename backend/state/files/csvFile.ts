import type { Upload } from "../../fields";

/** What spreadsheets would take for a formula, and run. */
const FORMULA = /^[=+\-@\t\r]/;

/** A table for spreadsheets; its cells are text, whatever people wrote in them. */
export function csvFile(name: string, columns: string[], rows: unknown[][]): Upload {
  const lines = [columns, ...rows].map((cells) => `${cells.map(quoted).join(",")}\r\n`);
  // Without the mark in front they take the text for one of another encoding.
  return { name, type: "text/csv", bytes: Buffer.from(`\uFEFF${lines.join("")}`) };
}

function quoted(cell: unknown): string {
  const text = String(cell ?? "");
  return `"${(FORMULA.test(text) ? `'${text}` : text).replaceAll('"', '""')}"`;
}
