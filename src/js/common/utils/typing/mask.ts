/** In a mask each "9" takes a digit and everything else stands fast; a place not yet typed shows "_". */
const PLACE = "9";
const BLANK = "_";

const isDigit = (character: string | undefined): boolean => character !== undefined && /^\d$/.test(character);

const placesIn = (text: string): number => text.replace(/\D/g, "").length;

/** A text as a field with this mask shows it: as it is when it fits, else its digits from the first place on. */
export function fitMask(mask: string, text: string): string {
  const fits = text.replace(/[\d_]/g, PLACE) === mask;
  if (fits) return /\d/.test(text) ? text : "";
  return editMasked(mask, "", { text, caret: text.length }).text;
}

/** What the browser made of the field's text, and where it left the caret. */
type Edit = { text: string; caret: number; forwards?: boolean; inserted?: string };

/**
 * The field's text and caret after an edit. Digits keep their places: typing goes over what is there, deleting
 * leaves blanks, and the caret steps over the fixed characters. Without any digit the text is empty.
 */
export function editMasked(mask: string, before: string, { text, caret, forwards, inserted }: Edit): Edit {
  // A whole number mixes with none that stands there: together they may be somebody else's.
  if (inserted && placesIn(inserted) >= placesIn(mask))
    return editMasked(mask, "", { text: inserted, caret: inserted.length });
  // Pasted over itself.
  if (text === before) return { text, caret };

  const placeFrom = (index: number): number => {
    const found = mask.indexOf(PLACE, index);
    return found < 0 ? mask.length : found;
  };

  // The edit replaced [start, end) of the former text by what now stands between start and the caret.
  let end = before.length - (text.length - caret);
  let start = 0;
  while (start < Math.min(end, caret) && text[start] === before[start]) start++;
  const typed = text.slice(start, caret);

  // Deleting a fixed character means the digit beyond it.
  if (!typed && !mask.slice(start, end).includes(PLACE)) {
    if (forwards) end = placeFrom(end) + 1;
    else start = Math.max(0, mask.lastIndexOf(PLACE, start));
  }

  const characters = [...mask].map((fixed, index) => {
    if (fixed !== PLACE) return fixed;
    const kept = index < start || index >= end ? before[index] : undefined;
    return kept ?? BLANK;
  });
  /** After the first of its two digits: 5/1/2027. */
  const endsDayOrMonth = (character: string, index: number): boolean =>
    /[/.-]/.test(character) && mask[index + 1] === "/" && characters[index] === BLANK && isDigit(characters[index - 1]);
  let position = start;
  for (const character of typed) {
    if (isDigit(character)) {
      position = placeFrom(position);
      if (position < mask.length) characters[position++] = character;
    } else if (character === mask[position]) position++;
    else if (endsDayOrMonth(character, position)) {
      characters.copyWithin(position, position - 1, position).fill("0", position - 1, position);
      position++;
    }
  }

  if (!characters.some((character, index) => mask[index] === PLACE && isDigit(character)))
    return { text: "", caret: 0 };
  if (typed) position = placeFrom(position);
  else if (forwards) position = end;
  return { text: characters.join(""), caret: position };
}
