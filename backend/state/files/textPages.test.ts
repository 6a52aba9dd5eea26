/*
 * Checks the PDF text pages by reading their lines back: signs must survive or be replaced by
 * plain ones, unbreakable text must still be wrapped, and equal input on one day must give equal
 * bytes.
 */
import { afterEach, expect, test, vi } from "vitest";
import { linesOfPdf } from "../../testing";
import { textPages } from "./textPages";

// The last test sets a fake clock, which would otherwise stay for whatever runs after it.
afterEach(() => void vi.useRealTimers());

/** The heading is set last. */
const linesOf = (text: string): string[] => linesOfPdf(textPages("Report.pdf", "Report", text).bytes);

test.each([
  ["TSH ≥ 4, BE −4, ↑ CRP, 5 → 10 mg, 50 µg, ½ tablet, WBC 11 × 10⁹/L, 10⁻³, SpO₂ 94%"],
  ["▪ Pulmonary embolism • ✓ aspirin ✗ ibuprofen “No β‑blocker” – it’s…"],
  ["Paweł Żółkiewski, Zoë Ní Dhúill, Sia\u0302n", "Paweł Żółkiewski, Zoë Ní Dhúill, Siân"],
  ["\uf0b7 one \uf0a7 two ✅ \uf0fc yes ❌ \uf0fb no", "• one • two ✔ ✔ yes ✘ ✘ no"],
  ["Na\t140\u00a0mmol/L\r\nco\u00adoperative\vK 4", "Na 140 mmol/L", "cooperative", "K 4"],
])("a document says %j as it was written", (text, ...lines) => {
  // A row with one string expects it back unchanged; further strings are the expected lines
  // instead.
  expect(linesOf(text)).toEqual([...(lines.length > 0 ? lines : [text]), "Report"]);
});

test("what can't be wrapped is set within seconds and whole, with the heading on each page", () => {
  const word = "W".repeat(100_000);
  const lines = linesOf(`${word}${" ".repeat(100_000)}End`);
  const headings = lines.filter((line) => line === "Report");
  expect(headings.length).toBeGreaterThan(10);
  // Stripping everything but word characters also drops the zero-width breaks put into the long
  // word.
  expect(lines.join("").replace(/[^\w]|Report/g, "")).toBe(`${word}End`);
  expect(Math.max(...lines.map(({ length }) => length))).toBeLessThan(60);
});

test("a document that is made again on the same day is the same, byte by byte", () => {
  vi.useFakeTimers({ now: new Date("2030-01-02T09:00") });
  const make = () => textPages("Report.pdf", "Report", "No treatment is needed.").bytes;
  const former = make();
  // Eight hours later, yet the creation date is cut to the start of the day.
  vi.setSystemTime(new Date("2030-01-02T17:00"));
  expect(make().equals(former)).toBe(true);
});
