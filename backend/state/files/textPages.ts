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

const PLAIN: Record<string, string> = {
  ...{ "‘": "'", "’": "'", "“": '"', "”": '"', "…": "...", "\t": " " },
  ...{ "–": "-", "—": "-", "‑": "-", "−": "-", "•": "-" },
  ...{ μ: "µ", "≥": ">=", "⩾": ">=", "≤": "<=", "⩽": "<=", "≈": "~" },
  ...{ "→": "->", "←": "<-", "↔": "<->", "↑": "(up)", "↓": "(down)" },
  ...{ α: "alpha", β: "beta", γ: "gamma", Δ: "Delta", κ: "kappa", λ: "lambda" },
  ...{ Ł: "L", ł: "l", Đ: "D", đ: "d", ı: "i", Œ: "OE", œ: "oe" },
};

/** Of these powers the typeface has only the first three: 10⁹ must not become 109. */
const POWER = /[¹²³]*[⁻⁰⁴-⁹][⁻⁰¹²³⁴-⁹]*/g;

/** The document's typeface has the letters of western Europe alone. */
const printable = (text: string): string =>
  text
    .normalize("NFC")
    .replace(POWER, (power) => `^${power.normalize("NFKC")}`)
    .replace(/[^\x20-\x7e\xa0-\xff]/gu, (sign) => PLAIN[sign] ?? bare(sign));

/** A letter without its accents, an index as a digit, any blank as a blank. */
function bare(sign: string): string {
  const plain = /[\p{L}\p{Zs}₀-₉]/u.test(sign) ? sign.normalize("NFKD") : "";
  return plain.replace(/[^\x20-\x7e]/g, "") || "?";
}
