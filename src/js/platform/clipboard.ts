import { facility } from "./facility";

export type Clipboard = {
  /** Rejects when the copy was refused. */
  writeText(text: string): Promise<void>;
};

const clipboard = facility("clipboard", { writeText: (text) => navigator.clipboard.writeText(text) });

/** Whether the text is on the clipboard now. If not, ask the user to press `copyShortcut()`. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await clipboard().writeText(text);
    return true;
  } catch {
    return false;
  }
}

export function copyShortcut(): string {
  return /Mac|iPhone|iPad/.test(navigator.userAgent) ? "⌘+C" : "Ctrl+C";
}
