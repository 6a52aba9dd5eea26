import { type Interim, type TextField, writeText } from "./dictatedText";

type Heard = { transcript: string; partial: boolean };

/** `take`: a sentence that was inserted in its middle is the dictation's to complete. False when that has ended. */
type Question = { box: HTMLElement; quote: HTMLElement; said: string; interim: string; take: Take };
type Take = (interim: Interim) => boolean;

const questions = new WeakMap<TextField, Question>();
let discardedAt = Number.NEGATIVE_INFINITY;

/** Who has said so works here, and yet the next sentence is no more for this page than the one before. */
export function lastDiscardAt(): number {
  return discardedAt;
}

/**
 * For words from another device that reach a page in which nobody works: they may be about another patient than the one
 * who is open there. Kept beside the field until somebody says where they belong.
 */
export function askWhetherItBelongs(field: TextField, { transcript, partial }: Heard, take: Take): void {
  const open = questions.get(field);
  const question = open?.box.isConnected ? open : ask(field);
  question.take = take;
  question.interim = partial ? transcript : "";
  if (!partial) question.said = joined(question.said, transcript);
  question.quote.textContent = joined(question.said, question.interim);
}

const joined = (...texts: string[]): string => texts.filter(Boolean).join(" ");

function ask(field: TextField): Question {
  const box = document.createElement("div");
  const quote = document.createElement("q");
  const text = document.createElement("p");
  const question: Question = { box, quote, said: "", interim: "", take: () => false };
  box.className = "transcription-question";
  box.setAttribute("role", "status");
  text.append("Dictated on another device: ", quote, " Does it belong here?");
  box.append(
    text,
    answer("Insert", insert),
    answer("Discard", () => (discardedAt = performance.now())),
  );
  // It goes with its field.
  field.parentElement?.append(box);
  questions.set(field, question);
  return question;

  function insert(): void {
    const write = (transcript: string): Interim =>
      writeText(field, { before: field.value, text: "" }, { transcript, partial: false });
    if (question.said) write(question.said);
    if (!question.interim) return;
    const before = field.value;
    const isTaken = question.take({ before, text: "" });
    if (!isTaken) write(question.interim);
  }
  function answer(label: string, act: () => void): HTMLElement {
    const button = document.createElement("button");
    button.type = "button";
    button.textContent = label;
    button.addEventListener("click", () => {
      box.remove();
      act();
      field.focus();
    });
    return button;
  }
}
