import { isOnTopmostScreen } from "../../utils/screen/topmostDialog";
import { lastPressAt } from "../../utils/session/lastPress";
import type { Dispatch } from "../../utils/store/buildActions";
import { patientOf } from "../../utils/typing/patientOf";
import { claimSpeech, isSpeechClaimedElsewhere, speechElsewhereAt } from "../../utils/typing/speechClaim";
import { notify } from "../notify";
import { whileBusy } from "../whileBusy";
import { type Interim, settleText, type TextField, writeLateText, writeText } from "./dictatedText";
import type { Transcript } from "./dictation";
import {
  areQuestionsAnswered,
  askWhetherItBelongs,
  fieldInUse,
  isDoubtful,
  isQuestionOpen,
  LATE_WORDS,
  noteGiven,
} from "./dictationQuestion";
import { type Missed, tellMissed } from "./missedWords";

export const SPEECH_PROMPT_PHRASE = "Speak now...";
export const LISTENING_PROMPT_PHRASE = "Listening...";

/** By then the server has completed the sentence in which a dictation was stopped. */
const LAST_WORD = 5000;
/** So long the next dictation, or whoever sends the text, waits for that; and so long a last word may come unannounced. */
const PATIENCE = 2000;
/** Whoever sends the text waits longer than that only while words still come. */
const LONGEST_WAIT = 10_000;
/** On a slow line the words of a dictation come until so long after its end. */
const DELAY = 15_000;
/** After a sentence another one may still be on its way. */
const PAUSE = 1000;
/** Somebody who speaks elsewhere has ended without a last word. */
const SILENCE = 15_000;

/** Text of any kind, not a secret, a number or a date. */
const WRITABLE = `:is(textarea, input:is([type="text"], [type="search"], :not([type]))):read-write:not(
  [autocomplete="one-time-code"], [inputmode="numeric"], .number-formfield, .ant-picker *
)`;

type Dictation = {
  /** Its texts keep to the fields that it began in, whatever has the focus by then. */
  fields: Map<TextField, Interim>;
  /** Recorded by this page, stopped there, or recorded somewhere else. */
  state: "own" | "stopped" | "heard";
  /** Nobody works in this page, or others are still to come: whether the words belong to this field has to be asked. */
  doubtful?: TextField;
  timer?: ReturnType<typeof setTimeout>;
  /** When it began, as long as nothing has come of it. */
  unheardSince?: number;
  stoppedAt?: number;
  /** Its words still came long after its end, and no next one had begun. */
  isSlow?: boolean;
  /** The next one has begun. Until then what comes is still its own; later on it only completes its sentence. */
  until?: number;
  /** Somebody has begun to speak elsewhere since: what comes now is no end of it. */
  isOver?: boolean;
  missed: Missed;
};

/** As they began. What the server says is about the first: a stopped one stays until its last word. */
const dictations = new Set<Dictation>();
let dictatedAt = Number.NEGATIVE_INFINITY;
/** The last one that was recorded here, until the next one begins: its words may still come when it has ended. */
let lastOwn: Dictation | undefined;
let heardAt = Number.NEGATIVE_INFINITY;
/** So long after the end of a dictation its words came lately. */
let lateness = 0;

/**
 * Writes what was understood of a dictation into the page's text fields, and tells which these are; without a message the
 * prompts go.
 */
export function writeTranscript(message: Transcript | undefined): TextField[] {
  if (message && !message.stop) return hear(message);
  if (message) stopDictation();
  else removePrompts();
  return [];
}

/** For the recorder, whose sound may be for a field of this page. */
export function noteSound(): void {
  if (![...dictations].some(({ state }) => state === "own")) return;
  dictatedAt = performance.now();
  claimSpeech();
}

/**
 * For whoever is about to send, save or leave the page's texts, who is not to get half a sentence, nor to wait for long.
 * Words that may belong elsewhere wait for an answer first. False when its user has turned to something else in place of
 * it, or when another case has taken the screen meanwhile, which they are told.
 */
export async function finishDictation(dispatch: Dispatch, isStillOpen: () => boolean): Promise<boolean> {
  document.querySelector<HTMLElement>(".transcription-btn-active")?.click();
  const isAsked = isQuestionOpen();
  if (isAsked && !(await areQuestionsAnswered())) return false;
  const hasToWait = isAwaited();
  if (hasToWait) await whileBusy({ dispatch }, awaitLastWord);
  closeTexts();
  if (!(isAsked || hasToWait) || isStillOpen()) return true;
  await notify("warning", "Another case has taken the screen. What you have written is kept as a draft.");
  return false;
}

const isAwaited = (): boolean => [...dictations].some(({ fields }) => fields.size > 0);

/** With the one that has ended, and whose words may still come. */
const allAwaited = (): Set<Dictation> => new Set(lastOwn ? [...dictations, lastOwn] : dictations);

async function awaitLastWord(): Promise<void> {
  const begun = performance.now();
  const since = (moment: number): number => performance.now() - Math.max(begun, moment);
  while (isAwaited() && since(heardAt) < PATIENCE && since(begun) < LONGEST_WAIT) {
    await new Promise((resolve) => setTimeout(resolve, PATIENCE / 20));
  }
}

/** What comes now comes too late: the text has been read. Somebody who speaks elsewhere may go on in what stays open. */
function closeTexts(): void {
  for (const dictation of allAwaited()) {
    settle(dictation);
    if (dictation.state === "heard") continue;
    for (const field of dictation.fields.keys()) if (isOnTopmostScreen(field)) dictation.fields.delete(field);
  }
}

function hear(message: Transcript): TextField[] {
  const isStart = Boolean(message.start) && message.transcript === null;
  if (isStart) endFinished();
  const dictation = (isStart ? undefined : goingOn(message)) ?? beginDictation(isStart);
  heardAt = performance.now();
  write(dictation, message);
  awaitMore(dictation, Boolean(message.partial));
  return [...dictation.fields.keys()];
}

/** Whose the next words are, unless somebody has just begun to speak. */
function goingOn({ start = false }: Transcript): Dictation | undefined {
  const [last] = dictations;
  // Its own beginning has come: this is the next one's, however late.
  if (start && last?.until !== undefined && last.unheardSince === undefined) end(last);
  const [first = lateOne()] = dictations;
  if (first && first.until === undefined) {
    first.isOver = start && isFollowed(first);
    if (first.isOver || isOpenedAgain(first)) {
      end(first);
      return undefined;
    }
  }
  if (first) dictations.add(first);
  return first;
}

/** Whoever has left the text and come back may want the words there, and is asked. Another patient's is not offered. */
function isOpenedAgain(dictation: Dictation): boolean {
  const { fields, state, missed } = dictation;
  if (state !== "stopped" || [...fields.keys()].some((field) => isOpen(dictation, field))) return false;
  return focusedField().some((field) => patientOf(field) === missed.patient);
}

/**
 * Its own beginning has come: what begins now is spoken elsewhere, for the text that is in use. Where none is, it may as
 * well be the end of this one, begun anew after a gap in the line.
 */
function isFollowed({ fields, state, unheardSince }: Dictation): boolean {
  return state === "stopped" && unheardSince === undefined && focusedField().some((field) => !fields.has(field));
}

/** It has ended, and on a slow line its words still come. */
function lateOne(): Dictation | undefined {
  const age = performance.now() - dictatedAt;
  if (!lastOwn || lastOwn.isOver || age > LATE_WORDS || isSpeechClaimedElsewhere()) return undefined;
  const focused = focusedField();
  const isTypedInto = focused.some((field) => lastOwn?.fields.has(field) && !mayBeForOthers(field));
  if (age < DELAY || isTypedInto) return lastOwn;
  // By now they may as well be somebody's who speaks elsewhere.
  if (focused.length > 0) return undefined;
  lastOwn.fields.clear();
  lastOwn.missed.patient = undefined;
  return lastOwn;
}

function write(dictation: Dictation, { transcript, partial = false, start = false }: Transcript): void {
  const { fields, state } = dictation;
  const heard = { transcript: transcript ?? "", partial };
  if (transcript) noteLateness(dictation, partial);
  // Nobody sees a question in a text that has been left.
  const doubtful = dictation.doubtful?.isConnected ? dictation.doubtful : undefined;
  if (doubtful) {
    askWhetherItBelongs(doubtful, heard, (interim) => {
      dictation.doubtful = undefined;
      fields.set(doubtful, interim);
      return dictations.has(dictation) && dictation.state !== "stopped";
    });
  }
  const open = [...fields].filter(([field]) => isOpen(dictation, field));
  for (const [field, interim] of open) {
    if (state === "heard") noteGiven(field);
    if (state === "stopped") {
      const written = writeLateText(field, interim, heard);
      moveNext(field, interim, written);
      fields.set(field, written);
    } else {
      prompt(field, start ? SPEECH_PROMPT_PHRASE : LISTENING_PROMPT_PHRASE);
      fields.set(field, writeText(field, interim, heard));
    }
  }
  const isMissed = !doubtful && open.length === 0 && (state === "stopped" || fields.size > 0);
  if (isMissed && transcript && !partial) tellMissed(dictation.missed, transcript);
}

function noteLateness(dictation: Dictation, partial: boolean): void {
  const { stoppedAt, until } = dictation;
  dictation.unheardSince = undefined;
  // A whole sentence waits for the silence after it, which is no fault of the line.
  lateness = stoppedAt === undefined ? 0 : performance.now() - stoppedAt - (partial ? 0 : PAUSE);
  if (until === undefined) dictation.isSlow ||= partial && lateness > PATIENCE;
  else if (until) dictation.until = Math.max(until, endOfWords(dictation));
}

/** On a slow line another sentence may follow. What comes too late for that is more likely the next one's. */
function endOfWords({ stoppedAt = dictatedAt, isSlow }: Dictation): number {
  return stoppedAt + Math.min(lateness + (isSlow ? PATIENCE : PAUSE), LAST_WORD + PAUSE);
}

/** The next dictation may be for the same text: its words come behind these. */
function moveNext(field: TextField, former: Interim, written: Interim): void {
  const stood = former.before + former.text;
  for (const { fields } of allAwaited()) {
    const next = fields.get(field);
    if (!next?.before.startsWith(stood)) continue;
    fields.set(field, { ...next, before: written.before + written.text + next.before.slice(stood.length) });
  }
}

/** Neither sent nor left. */
function isOpen({ state }: Dictation, field: TextField): boolean {
  return field.isConnected && (state !== "stopped" || field.matches(WRITABLE) || isDictatedInto(field));
}

/** How long it goes on taking words. One that this page records does so until it is stopped. */
function awaitMore(dictation: Dictation, partial: boolean): void {
  const { fields, state, doubtful } = dictation;
  if (state === "stopped") {
    if (!partial) completeSentence(dictation);
    if (partial) endAfter(LAST_WORD, dictation);
    else if (dictation.until !== undefined) endAt(dictation.until, dictation);
    else endAfter(performance.now() - dictatedAt > PATIENCE ? PATIENCE : PAUSE, dictation);
  }
  if (state === "heard") {
    // The next words of somebody who speaks elsewhere go where the focus is then.
    if (!partial || (fields.size === 0 && !doubtful)) end(dictation);
    else endAfter(SILENCE, dictation);
  }
}

function beginDictation(isStart: boolean): Dictation {
  const find = (name: string): TextField[] => [...document.querySelectorAll<TextField>(`.${name}`)];
  const marked = find("transcription-formfield");
  const previews = find("transcription-preview");
  const isOwn = isStart && marked.length + previews.length > 0;
  const isForOthers = !isOwn && isSpeechClaimedElsewhere();
  const focused = marked.length > 0 || isForOthers ? [] : focusedField();
  const doubtful = isOwn ? marked.find(isLastUnheard) : focused.find(mayBeForOthers);
  const others = isForOthers ? [] : [...focused, ...previews];
  const fields = (marked.length > 0 ? marked : others).filter((field) => field !== doubtful);
  const begunAt = performance.now();
  const dictation: Dictation = {
    doubtful,
    fields: new Map(fields.map((field) => [field, { before: field.value, text: "" }])),
    state: isOwn ? "own" : "heard",
    unheardSince: isOwn ? begunAt : undefined,
    missed: { key: `dictation ${begunAt}`, words: "", patient: fields[0] && patientOf(fields[0]) },
  };
  if (isStart) lastOwn = undefined;
  dictations.add(dictation);
  return dictation;
}

/** Nothing has come yet of the last dictation, whose text was sent or left: on a slow line that comes first. */
function isLastUnheard(): boolean {
  if (lastOwn?.unheardSince === undefined) return false;
  const isThere = [...lastOwn.fields.keys()].some(({ isConnected }) => isConnected);
  // Whoever has only pressed the wrong button has said nothing.
  return !isThere && dictatedAt - lastOwn.unheardSince > PATIENCE && performance.now() - dictatedAt < DELAY;
}

/** Nobody works in this page, or the words may be the last ones of a dictation for another text. */
function mayBeForOthers(field: TextField): boolean {
  const isOtherText = lastOwn && !lastOwn.fields.has(field);
  const othersAt = Math.max(speechElsewhereAt(), isOtherText ? dictatedAt : Number.NEGATIVE_INFINITY);
  return isDoubtful(field, Math.max(lastPressAt(), dictatedAt), othersAt);
}

/** Every open page of the person hears a dictation: only the one in use takes it into a field that has the focus. */
function focusedField(): TextField[] {
  const focused = document.hasFocus() ? fieldInUse(document.activeElement) : null;
  return focused?.matches(WRITABLE) ? [focused as TextField] : [];
}

/** It can't be typed into from when its microphone opens, and still takes the end of the dictation before. */
function isDictatedInto(field: TextField): boolean {
  return field.matches(".transcription-formfield, .transcription-preview");
}

function isUnfinished({ fields }: Dictation): boolean {
  return [...fields.values()].some(({ text }) => text !== "");
}

/** Also where it could not be written, because somebody has corrected its beginning. */
function completeSentence({ fields }: Dictation): void {
  for (const [field, { before, text }] of fields) if (text) fields.set(field, { before: before + text, text: "" });
}

function stopDictation(): void {
  removePrompts();
  const latest = [...dictations].at(-1);
  if (latest?.state === "heard") end(latest);
  if (latest?.state !== "own") return;
  latest.state = "stopped";
  dictatedAt = performance.now();
  latest.stoppedAt = dictatedAt;
  lastOwn = latest;
  settle(latest);
  endAfter(isUnfinished(latest) ? LAST_WORD : PATIENCE, latest);
}

/** Before the next one begins. A sentence that was broken off is still completed where it stands. */
function endFinished(): void {
  removePrompts();
  for (const dictation of dictations) if (dictation.state !== "stopped") end(dictation);
  if (!lastOwn || lastOwn.isOver) return;
  dictations.add(lastOwn);
  lastOwn.until = isOnItsWay(lastOwn) ? endOfWords(lastOwn) : 0;
  if (isUnfinished(lastOwn)) endAfter(LAST_WORD, lastOwn);
  else endAt(lastOwn.until, lastOwn);
}

/** Whether more of it may come before the server says that the next one begins. */
function isOnItsWay({ unheardSince }: Dictation): boolean {
  const now = performance.now();
  // After a shorter pause the server takes both for one, and says nothing.
  if (unheardSince === undefined) return now - dictatedAt >= PAUSE;
  // The next text asks whose its words are.
  if (isLastUnheard()) return false;
  // Whoever has pressed the wrong button, and only thought for a while, has said nothing: their line tells.
  return dictatedAt - unheardSince >= PATIENCE && now - unheardSince <= lateness;
}

function endAt(moment: number, dictation: Dictation): void {
  const rest = moment - performance.now();
  if (rest < 0) end(dictation);
  else endAfter(rest, dictation);
}

function endAfter(delay: number, dictation: Dictation): void {
  clearTimeout(dictation.timer);
  dictation.timer = setTimeout(() => end(dictation), delay);
}

function end(dictation: Dictation): void {
  clearTimeout(dictation.timer);
  settle(dictation);
  dictations.delete(dictation);
  if (dictations.size === 0) removePrompts();
}

function settle(dictation: Dictation): void {
  if (isUnfinished(dictation)) for (const field of dictation.fields.keys()) settleText(field);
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
