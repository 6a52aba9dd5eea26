import { topmostDialog } from "../../utils/screen/topmostDialog";
import { notify } from "../notify";
import { type Interim, settleText, type TextField, writeText } from "./dictatedText";

type Heard = { transcript: string; partial: boolean };

/** `take`: a sentence that was inserted in its middle is the dictation's to complete. False when that has ended. */
type Question = { box: HTMLElement; quote: HTMLElement; said: string; interim: string; take: Take };
type Take = (interim: Interim) => boolean;

/** In milliseconds. Whoever has pressed nothing here for so long may be about another patient on another device. */
const IN_USE = 15_000;
/** Who uses that one as a microphone for this page looks and thinks between two sentences. */
const IN_DICTATION = 120_000;
/** So long after a dictation for one text, words may be its last ones, and enter no other text unasked. */
export const LATE_WORDS = 60_000;

const CLASS = "transcription-question";
const CLOSED = "close";

const questions = new WeakMap<TextField, Question>();
const fields = new WeakMap<Element, TextField>();
/** When a field was last given words from elsewhere. */
const givenAt = new WeakMap<TextField, number>();
let discardedAt = Number.NEGATIVE_INFINITY;

export function noteGiven(field: TextField): void {
  givenAt.set(field, performance.now());
}

/** Whoever is about to answer has the focus in the question, and speaks on into the field that it is about. */
export function fieldInUse(focused: Element | null): Element | null {
  const box = focused?.closest(`.${CLASS}`);
  return box ? (fields.get(box) ?? null) : focused;
}

/**
 * Whether words may be meant for something else. `usedAt`: when somebody last worked here; `othersAt`: when they last
 * dictated into another text.
 */
export function isDoubtful(field: TextField, usedAt: number, othersAt: number): boolean {
  // Sentences stay together, and in their order.
  if (questions.get(field)?.box.isConnected) return true;
  const now = performance.now();
  const given = givenAt.get(field) ?? Number.NEGATIVE_INFINITY;
  if (given < othersAt && now - othersAt < LATE_WORDS) return true;
  const isInDictation = given > discardedAt && now - given < IN_DICTATION;
  // Who has discarded something works here, and yet the next sentence is no more for this page than the one before.
  return usedAt <= discardedAt || now - usedAt > (isInDictation ? IN_DICTATION : IN_USE);
}

/** They are kept beside the field until somebody says where they belong. */
export function askWhetherItBelongs(field: TextField, { transcript, partial }: Heard, take: Take): void {
  const open = questions.get(field);
  const question = open?.box.isConnected ? open : ask(field);
  question.take = take;
  question.interim = partial ? transcript : "";
  if (!partial) question.said = joined(question.said, transcript);
  question.quote.textContent = joined(question.said, question.interim);
  // What was only half understood may have been nothing.
  if (!question.quote.textContent) close(question.box);
}

function close(box: HTMLElement): void {
  box.remove();
  box.dispatchEvent(new Event(CLOSED));
}

const joined = (...texts: string[]): string => texts.filter(Boolean).join(" ");

function ask(field: TextField): Question {
  const box = document.createElement("div");
  const quote = document.createElement("q");
  const text = document.createElement("p");
  const question: Question = { box, quote, said: "", interim: "", take: () => false };
  box.className = CLASS;
  box.tabIndex = -1;
  box.setAttribute("role", "status");
  text.append("Dictated elsewhere: ", quote, " Does it belong here?");
  box.append(
    text,
    answer("Insert", insert),
    answer("Discard", () => (discardedAt = performance.now())),
  );
  // It goes with its field.
  field.parentElement?.append(box);
  questions.set(field, question);
  fields.set(box, field);
  return question;

  function insert(): void {
    const write = (transcript: string, partial: boolean): Interim =>
      writeText(field, { before: field.value, text: "" }, { transcript, partial });
    if (question.said) write(question.said, false);
    if (!question.take(write(question.interim, true))) settleText(field);
    noteGiven(field);
  }
  function answer(label: string, act: () => void): HTMLElement {
    const button = document.createElement("button");
    button.type = "button";
    button.textContent = label;
    button.addEventListener("click", () => {
      act();
      field.focus();
      close(box);
    });
    return button;
  }
}

/**
 * In a text that is written in another tab by now, nobody can answer; nor under a dialog, where the text stays as it is
 * while the dialog's own is sent.
 */
function openQuestion(screen: Element): HTMLElement | null {
  return screen.querySelector(`.${CLASS}:not([inert] *)`);
}

const screenInUse = (): Element => topmostDialog() ?? document.body;

export const isQuestionOpen = (): boolean => openQuestion(screenInUse()) !== null;

/**
 * For whoever is about to send or leave the text. False when they turn to something else in place of an answer.
 * `screen`: where they do so, whatever opens over it meanwhile.
 */
export async function areQuestionsAnswered(screen = screenInUse()): Promise<boolean> {
  const box = openQuestion(screen);
  if (!box) return true;
  // Not one of its buttons: the key that has sent the text may still be held down.
  box.focus();
  const text = "First choose Insert or Discard for what was dictated elsewhere.";
  void notify("warning", text, { style: { pointerEvents: "none" } });
  return (await isAnswered(box)) && areQuestionsAnswered(screen);
}

async function isAnswered(box: HTMLElement): Promise<boolean> {
  const end = new AbortController();
  const answer = await new Promise<boolean>((resolve) => {
    const turnAway = ({ target }: Event): void => {
      if (!box.contains(target as Node)) resolve(false);
    };
    box.addEventListener(CLOSED, () => resolve(true));
    for (const press of ["click", "keydown"]) {
      window.addEventListener(press, turnAway, { capture: true, signal: end.signal });
    }
  });
  end.abort();
  return answer;
}
