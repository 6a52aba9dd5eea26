import { fileURLToPath } from "node:url";
import dayjs from "dayjs";
import PDFDocument from "pdfkit";
import type { Upload } from "../../fields";

const TYPEFACE = fileURLToPath(import.meta.resolve("dejavu-fonts-ttf/ttf/DejaVuSans.ttf"));
const MARGIN = 64;

/** A document of plain text; the heading stands on every page. */
export function textPages(name: string, heading: string, text: string): Upload {
  const margins = { top: 116, right: MARGIN, bottom: MARGIN, left: MARGIN };
  // The patient's page tells by the bytes whether a report has changed: they name the day alone.
  const info = { CreationDate: dayjs().startOf("day").toDate() };
  const pages = new PDFDocument({ size: "A4", margins, font: TYPEFACE, bufferPages: true, info });
  pages.fontSize(10.5).text(printable(text), { lineGap: 4 });
  pages.fontSize(16);
  for (let page = 0; page < pages.bufferedPageRange().count; page++) {
    pages.switchToPage(page);
    pages.text(printable(heading), MARGIN, MARGIN, { height: 40, ellipsis: true });
  }
  pages.end();
  return { name, type: "application/pdf", bytes: pages.read() as Buffer };
}

/** Signs that the typeface lacks: bullets, ticks and crosses of word processors, and those that phones offer. */
const PLAIN: Record<string, string> = {
  ...{ "\uf0b7": "•", "\uf0a7": "•", "\uf0fc": "✔", "\uf0fb": "✘" },
  ...{ "✅": "✔", "❌": "✘" },
};

/** Whatever can't be wrapped would take minutes: a long word may break anywhere, and blanks become a new line. */
const printable = (text: string): string =>
  text
    .normalize("NFC")
    .replace(/\r\n?|[\v\f\u2028\u2029]/g, "\n")
    .replace(/[^\S\n]/g, " ")
    .replace(/[^\P{Cc}\n]|\u00ad/gu, "")
    .replace(/[\uf0b7\uf0a7\uf0fc\uf0fb✅❌]/g, (sign) => PLAIN[sign] ?? sign)
    .replace(/ {80,}/g, "\n")
    .replace(/\S{80}/gu, "$&\u200b");
