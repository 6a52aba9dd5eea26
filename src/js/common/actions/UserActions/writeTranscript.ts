import { INTERIM_MARK } from "../../utils/interimMark";
import type { Transcript } from "./dictation";

export const SPEECH_PROMPT_PHRASE = "Speak now...";
export const LISTENING_PROMPT_PHRASE = "Listening...";
/** Texts may still hold a prompt from when it was written into them. */
export const SPEECH_PROMPT_REGEXP = /\u200B(?:Speak now|Listening).{3}\u200B/g;

/** By then the server has said all that it had to say about a dictation. */
const LAST_WORD = 15_000;

/** Text of any kind, not a secret, a number or a date. */
const WRITABLE = `:is(textarea, input:is([type="text"], [type="search"], :not([type]))):read-write:not(
  [autocomplete="one-time-code"], [inputmode="numeric"], .ant-picker *
)`;

type TextField = HTMLInputElement | HTMLTextAreaElement;

type Dictation = {
  /** With the interim text that stands in each. */
  fields: Map<TextField, string>;
  /** Recorded by this page, stopped there, or recorded somewhere else. */
  state: "own" | "stopped" | "heard";
};

/** Its texts keep to the fields that it began in, whatever has the focus by then. */
let dictation: Dictation | undefined;
let silence: ReturnType<typeof setTimeout>;

/** Writes what was understood of a dictation into the page's text fields; without a message the prompts go. */
export function writeTranscript(message: Transcript | undefined): void {
  if (!message) removePrompts();
  else if (message.stop) stopDictation();
  else hear(message);
}

function hear({ transcript, partial = false, start = false }: Transcript): void {
  const isStart = start && transcript === null;
  if (isStart) endDictation();
  dictation ??= beginDictation(isStart);

  for (const field of dictation.fields.keys()) {
    if (dictation.state !== "stopped") prompt(field, start ? SPEECH_PROMPT_PHRASE : LISTENING_PROMPT_PHRASE);
    write(dictation, field, transcript ?? "", partial);
  }
  if (dictation.state !== "heard") return;
  // The next words of somebody who speaks elsewhere go where the focus is then.
  if (!partial || dictation.fields.size === 0) endDictation();
  else awaitLastWord();
}

function beginDictation(isStart: boolean): Dictation {
  const find = (name: string): TextField[] => [...document.querySelectorAll<TextField>(`.${name}`)];
  const marked = find("transcription-formfield");
  const previews = find("transcription-preview");
  const fields = marked.length > 0 ? marked : [...focusedField(), ...previews];
  const isOwn = isStart && marked.length + previews.length > 0;
  return { fields: new Map(fields.map((field) => [field, ""])), state: isOwn ? "own" : "heard" };
}

/** Every open page of the person hears a dictation: only the one in use takes it into a field that has the focus. */
function focusedField(): TextField[] {
  const focused = document.hasFocus() ? document.activeElement : null;
  return focused?.matches(WRITABLE) ? [focused as TextField] : [];
}

function stopDictation(): void {
  if (dictation?.state !== "own") {
    endDictation();
    return;
  }
  dictation.state = "stopped";
  settleInterims(dictation);
  removePrompts();
  awaitLastWord();
}

function awaitLastWord(): void {
  clearTimeout(silence);
  silence = setTimeout(endDictation, LAST_WORD);
}

function endDictation(): void {
  clearTimeout(silence);
  if (dictation) settleInterims(dictation);
  dictation = undefined;
  removePrompts();
}

function write({ fields, state }: Dictation, field: TextField, transcript: string, partial: boolean): void {
  const isLate = state === "stopped";
  if (!field.isConnected || (isLate && !field.matches(WRITABLE))) return;

  const former = fields.get(field) ?? "";
  const value = field.value.replace(SPEECH_PROMPT_REGEXP, "");
  const standing = former && [former + INTERIM_MARK, former].find((text) => value.includes(text));
  // Somebody has corrected it in the meantime.
  if (isLate && former && !standing) return;

  const start = standing ? value.lastIndexOf(standing) : value.length;
  const before = value.slice(0, start);
  const text = transcript && (needsSpace(before, transcript) ? ` ${transcript}` : transcript);
  fields.set(field, partial ? text : "");
  const mark = partial && text && !isLate ? INTERIM_MARK : "";
  change(field, before + text + mark, value.slice(start + (standing || "").length));
}

/** Two dictated numbers would else become one. */
function needsSpace(before: string, text: string): boolean {
  return /\S$/.test(before) && /^[\p{L}\p{N}]/u.test(text);
}

/** Interim texts stay as they are, without their marks. */
function settleInterims({ fields }: Dictation): void {
  for (const [field, text] of fields) {
    const [before = "", ...after] = text ? field.value.split(text + INTERIM_MARK) : [];
    if (after.length > 0) change(field, before + text, after.join(text));
  }
}

function change(field: TextField, before: string, after: string): void {
  if (field.value === before + after) return;
  // Through `value`, React would not notice that the text is another one.
  field.setRangeText(before + after, 0, field.value.length, "end");
  if (after) field.setSelectionRange(before.length, before.length);
  else field.scrollTop = field.scrollHeight;
  field.dispatchEvent(new Event("change", { bubbles: true }));
}

function prompt(field: TextField, phrase: string): void {
  const { parentElement } = field;
  for (const former of parentElement?.querySelectorAll(":scope > .transcription-listening") ?? []) former.remove();
  const hint = document.createElement("div");
  hint.className = "transcription-listening";
  hint.textContent = phrase;
  parentElement?.append(hint);
}

function removePrompts(): void {
  for (const prompt of document.querySelectorAll(".transcription-listening")) prompt.remove();
}
