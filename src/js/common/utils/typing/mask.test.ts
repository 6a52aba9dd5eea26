/*
 * Checks editMasked and fitMask through tables of cases. For editing, press() plays the browser:
 * it reads the caret or selection from a marked string, applies one key after another to the plain
 * text, and feeds the text and caret that editMasked returns into the next key. The outcome is
 * marked again, so a case shows the field before and after.
 */
import { describe, expect, test } from "vitest";
import { editMasked, fitMask } from "./mask";

const DATE = "99/99/9999";

/** "|" is the caret, "[" and "]" are the ends of a selection. */
function press(mask: string, field: string, keys: (string | "Backspace" | "Delete")[]): string {
  let text = field.replace(/[|[\]]/g, "");
  let start = field.replace("|", "[").indexOf("[");
  // One less, as "[" isn't in the text: in "[19/09]/2026" the "]" is at 6, the end at 5.
  let end = field.includes("]") ? field.indexOf("]") - 1 : start;
  for (const key of keys) {
    const selected = end > start;
    const forwards = key === "Delete";
    if (key === "Backspace" && !selected) start = Math.max(0, start - 1);
    if (key === "Delete" && !selected) end++;
    const typed = key === "Backspace" || key === "Delete" ? "" : key;
    const edited = text.slice(0, start) + typed + text.slice(end);
    // Text and caret alone can't tell the direction: Delete on "19|/09/2026" and Backspace on
    // "19/|09/2026" both give "1909/2026" with the caret at 2.
    const result = editMasked(mask, text, { text: edited, caret: start + typed.length, forwards });
    text = result.text;
    start = end = result.caret;
  }
  return `${text.slice(0, start)}|${text.slice(start)}`;
}

describe("a masked field", () => {
  // Spread strings are typed digit by digit; a whole string in the list arrives as one edit, like
  // a paste.
  test.each([
    ["typing steps over the fixed characters", DATE, "|", [..."1909"], "19/09/|____"],
    ["the fixed characters may be typed too", DATE, "|", [..."19/09/2026"], "19/09/2026|"],
    ["a day and a month may have one digit", DATE, "|", [..."5/1/2027"], "05/01/2027|"],
    ["a text is pasted", "999-999-9999", "|", [" 943 476 5919 "], "943-476-5919|"],
    ["what is too much is dropped", "999 999", "|", ["1234567"], "123 456|"],
    ["a letter changes nothing", DATE, "1|_/__/____", ["x"], "1|_/__/____"],
    ["typing goes over what is there", DATE, "19/|09/2026", [..."10"], "19/10/|2026"],
    ["a digit equal to its neighbour", DATE, "1|1/09/2026", ["1"], "11/|09/2026"],
    ["Backspace leaves the others in place", DATE, "19|/02/2024", ["Backspace"], "1|_/02/2024"],
    ["Backspace reaches over a fixed character", DATE, "19/|__/____", ["Backspace"], "1|_/__/____"],
    ["Delete reaches over a fixed character", DATE, "19|/09/2026", ["Delete", "Delete"], "19/__|/2026"],
    ["a selection is replaced", DATE, "[19/09]/2026", ["2"], "2|_/__/2026"],
    ["without digits it is empty", DATE, "1|_/__/____", ["Backspace"], "|"],
  ])("%s", (_what, mask, field, keys, expected) => {
    expect(press(mask, field, keys)).toBe(expected);
  });

  test.each([
    ["07700900123", "99 999 999 999", "07 700 900 123"],
    ["1_/02/2024", DATE, "1_/02/2024"],
    ["__/__/____", DATE, ""],
    ["", DATE, ""],
  ])("shows %j", (text, mask, expected) => {
    expect(fitMask(mask, text)).toBe(expected);
  });
});
