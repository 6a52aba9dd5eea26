import { INTERIM_MARK } from "../../utils/typing/interimMark";

/** Texts may still hold a prompt from when it was written into them. */
export const SPEECH_PROMPT_REGEXP = /\u200B(?:Speak now|Listening).{3}\u200B/g;

export type TextField = HTMLInputElement | HTMLTextAreaElement;

/** The interim text that the next one replaces, and what stood in front of it. */
export type Interim = { before: string; text: string };

type Heard = { transcript: string; partial: boolean };

/** Puts the next text in the place of the former one. */
export function writeText(field: TextField, former: Interim, { transcript, partial }: Heard): Interim {
  replace(field, 0, field.value.length, field.value.replace(SPEECH_PROMPT_REGEXP, ""));
  const [start, end] = findMarked(field.value, former);
  const next = joined(field.value.slice(0, start), transcript);
  replace(field, start, end, next + (partial && next ? INTERIM_MARK : ""));
  const before = field.value.slice(0, start);
  return partial ? { before, text: next } : { before: before + next, text: "" };
}

/** The same after the end of the dictation, when the field and its caret belong to the person who types. */
export function writeLateText(field: TextField, former: Interim, { transcript, partial }: Heard): Interim {
  const start = findSettled(field.value, former);
  // Somebody has corrected it in the meantime.
  if (start < 0) return former;
  const before = field.value.slice(0, start);
  const next = joined(before, transcript);
  replaceBesideCaret(field, start, start + former.text.length, next);
  return partial ? { before, text: next } : { before: before + next, text: "" };
}

/** The interim text stays as it is, without its mark. */
export function settleText(field: TextField): void {
  for (let at = field.value.indexOf(INTERIM_MARK); at >= 0; at = field.value.indexOf(INTERIM_MARK)) {
    replaceBesideCaret(field, at, at + 1, "");
  }
}

function findMarked(value: string, { text }: Interim): [start: number, end: number] {
  const standing = text && [text + INTERIM_MARK, text].find((one) => value.includes(one));
  if (!standing) return [value.length, value.length];
  const start = value.lastIndexOf(standing);
  return [start, start + standing.length];
}

/** Short words may come again in what was typed since. */
function findSettled(value: string, { before, text }: Interim): number {
  if (value.startsWith(before + text)) return before.length;
  return text ? value.lastIndexOf(text) : value.length;
}

/** Two dictated numbers would else become one. */
function joined(before: string, text: string): string {
  return /\S$/.test(before) && /^[\p{L}\p{N}]/u.test(text) ? ` ${text}` : text;
}

function replace(field: TextField, start: number, end: number, text: string): void {
  if (field.value.slice(start, end) === text) return;
  // Through `value`, React would not notice that the text is another one.
  field.setRangeText(text, start, end, "end");
  if (start + text.length === field.value.length) field.scrollTop = field.scrollHeight;
  reportChange(field);
}

function replaceBesideCaret(field: TextField, start: number, end: number, text: string): void {
  if (field.value.slice(start, end) === text) return;
  const isCaretBehind = field.selectionStart === end;
  field.setRangeText(text, start, end, "preserve");
  // Browsers would select the new text, and the next key would wipe it out.
  if (isCaretBehind) field.selectionStart = start + text.length;
  reportChange(field);
}

function reportChange(field: TextField): void {
  field.dispatchEvent(new Event("change", { bubbles: true }));
}
