import { SPEECH_PROMPT_REGEXP, type TextField, writeText } from "./dictatedText";

type Question = { box: HTMLElement; quote: HTMLElement; said: string };

const questions = new WeakMap<TextField, Question>();

/**
 * For words from another device that reach a page in which nobody works: they may be about the patient who is open
 * there. Kept beside the field until somebody says where they belong.
 */
export function askWhetherItBelongs(field: TextField, heard: { transcript: string; partial: boolean }): void {
  const open = questions.get(field);
  const question = open?.box.isConnected ? open : ask(field);
  const said = [question.said, heard.transcript].filter(Boolean).join(" ");
  question.quote.textContent = said;
  if (!heard.partial) question.said = said;
}

function ask(field: TextField): Question {
  const box = document.createElement("div");
  const quote = document.createElement("q");
  const text = document.createElement("p");
  const question = { box, quote, said: "" };
  box.className = "transcription-question";
  box.setAttribute("role", "status");
  text.append("Dictated on another device: ", quote, " Does it belong here?");
  function insert(): void {
    const before = field.value.replace(SPEECH_PROMPT_REGEXP, "");
    writeText(field, { before, text: "" }, { transcript: quote.textContent ?? "", partial: false });
  }
  box.append(text, answer("Insert", insert), answer("Discard"));
  field.parentElement?.append(box);
  questions.set(field, question);
  return question;

  function answer(label: string, take?: () => void): HTMLElement {
    const button = document.createElement("button");
    button.type = "button";
    button.textContent = label;
    button.addEventListener("click", () => {
      box.remove();
      take?.();
      field.focus();
    });
    return button;
  }
}
