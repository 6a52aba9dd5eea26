/*
 * Feeds in strings with one letter for each byte and expects readable text; the fourth row is not
 * valid UTF-8, so its letters come back as they are.
 */
import { expect, test } from "vitest";
import { recordedText } from "./recordedText";

test.each<[characterSet: string | undefined, bytes: string, text: string]>([
  ["ISO_IR 192", "M\xc3\x9cLLER^NICOL\xc3\xa0", "MÜLLER^NICOLà"],
  ["ISO_IR 100", "M\xdcLLER ", "MÜLLER"],
  ["ISO 2022 IR 101", "WA\xa3\xcaSA", "WAŁĘSA"],
  ["ISO_IR 192", "M\xdcLLER", "MÜLLER"],
  [undefined, "M\xdcLLER", "MÜLLER"],
])("a name in the character set %s is read", (characterSet, bytes, text) => {
  expect(recordedText(bytes, characterSet)).toBe(text);
});
