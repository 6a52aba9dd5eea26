import { pdfFile } from "../../demo/files/pdfFile";
import type { Upload } from "../../fields";

const LINE = 88;
const LINES_OF_A_PAGE = 36;

/** A document of plain text; the heading stands on every page. */
export function textPages(name: string, heading: string, text: string): Upload {
  const lines = text.split(/\r?\n/).flatMap((line) => wrapped(printable(line)));
  const pages = Array.from({ length: Math.ceil(lines.length / LINES_OF_A_PAGE) }, (_, page) => [
    printable(heading),
    "",
    ...lines.slice(page * LINES_OF_A_PAGE, (page + 1) * LINES_OF_A_PAGE),
  ]);
  return { name, type: "application/pdf", bytes: pdfFile(pages) };
}

function wrapped(line: string): string[] {
  return line.match(new RegExp(`\\S.{0,${LINE - 1}}(?=\\s|$)|\\S{${LINE}}`, "g")) ?? [""];
}

const PLAIN: Record<string, string> = { "‘": "'", "’": "'", "“": '"', "”": '"', "–": "-", "—": "-", "…": "..." };

/** The document's typeface has the letters of western Europe alone. */
const printable = (text: string): string =>
  text.normalize("NFC").replace(/[^\x20-\x7e\xa0-\xff]/gu, (letter) => PLAIN[letter] ?? "?");
