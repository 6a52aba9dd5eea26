import { facility } from "./facility";

export type BrowserBoxes = {
  alert(message: string): void;
  confirm(question: string): boolean;
  /** Null when nothing was entered. */
  prompt(question: string, text?: string): string | null;
};

/**
 * The browser's own boxes hold the page until they are answered. Everything that can wait goes into the application's
 * dialogs.
 */
export const browserBoxes = facility("browserBoxes", {
  alert: (message) => window.alert(message),
  confirm: (question) => window.confirm(question),
  prompt: (question, text) => window.prompt(question, text),
});
