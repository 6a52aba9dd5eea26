/** A window that opens after an answer has come may be one too many for the browser. */
export const WINDOW_REFUSED = "The window could not be opened. Please allow pop-up windows for this page.";

/** Shows a text as it is in a new window, and tells whether there is one. */
export function openTextWindow(text: string): boolean {
  const page = window.open("", "_blank");
  if (!page) return false;
  page.opener = null;
  const content = page.document.createElement("pre");
  // Messages between hospitals end their lines in the old way, which browsers take for blanks.
  content.textContent = text.replace(/\r\n?/g, "\n");
  page.document.body.append(content);
  return true;
}
