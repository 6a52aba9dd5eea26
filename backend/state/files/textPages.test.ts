import { expect, test } from "vitest";
import { textPages } from "./textPages";

test.each([
  [
    "50 μg, 5 µmol/L, 38.5 °C, 24 kg/m², ½ tablet, 3 × 5 mm, ±2",
    "50 µg, 5 µmol/L, 38.5 °C, 24 kg/m², ½ tablet, 3 × 5 mm, ±2",
  ],
  ["TSH ≥ 4, eGFR ≤ 30, BE −4, ≈ 2 cm", "TSH >= 4, eGFR <= 30, BE -4, ~ 2 cm"],
  ["↑ CRP, ↓ Na, 5 → 10 mg", "\\(up\\) CRP, \\(down\\) Na, 5 -> 10 mg"],
  ["WBC 11 × 10⁹/L, 10¹⁰, 10⁻³, SpO₂ 94%", "WBC 11 × 10^9/L, 10^10, 10^-3, SpO2 94%"],
  ["“No β‑blocker” – it’s…", '"No beta-blocker" - it\'s...'],
  ["Paweł Żak, Zoë Ní Dhúill, 王", "Pawel Zak, Zoë Ní Dhúill, ?"],
])("a document says %s in the letters that it has", (text, printed) => {
  expect(textPages("Report.pdf", "Report", text).bytes.toString("latin1")).toContain(`(${printed}) Tj`);
});
