import { notify } from "../notify";

/** What came of a dictation when its text had been sent or left; and whom that is about, where the page says so. */
export type Missed = { key: string; words: string; patient?: string };

/** Its writer may still need it: it stays until they close it. */
export function tellMissed(missed: Missed, sentence: string): void {
  missed.words = [missed.words, sentence].filter(Boolean).join(" ");
  const { key, words: description, patient } = missed;
  const text = `This was dictated, and came too late for your text${patient ? ` about ${patient}` : ""}:`;
  void notify("warning", text, { key, corner: "bottomLeft", seconds: 0, description, words: `${text} ${description}` });
}
