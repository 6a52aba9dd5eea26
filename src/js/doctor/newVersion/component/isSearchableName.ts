import { straightApostrophes } from "../../../common/utils/texts/searchText";

const LETTER = "A-Za-z\\u00C0-\\u00D6\\u00D8-\\u00F6\\u00F8-\\u00FF";
/** Digits and what stands within names, with the asterisk for "and whatever follows". */
const WORD = `[${LETTER}][${LETTER}0-9'-.\\u00B7]*`;
const EnglishNameReg = new RegExp(`^${WORD}(\\s${WORD})*$`);

/** Whether the national register can be searched for the name: "Ann*" is one, "A*" stands for too many. */
export function isSearchableName(text: string): boolean {
  const name = straightApostrophes(text).trim();
  return EnglishNameReg.test(name) && name.indexOf("*") !== 1;
}
