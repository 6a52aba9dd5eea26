/*
 * Prepares the document for an application and renders its screen, wrapped in the theme, into the
 * element with the id `root`. The helpers that take no part in the drawing are all called before
 * the first render.
 */
import type { ReactElement } from "react";
import { createRoot } from "react-dom/client";
import { Theme } from "./components/frame/Theme";
import { tellLostScripts } from "./utils/pages/lostScripts";
import { printTypedTexts } from "./utils/screen/printTypedTexts";
import { tabToNextField } from "./utils/screen/tabToNextField";
import { uncoverFocus } from "./utils/screen/uncoverFocus";
import { keepColumns } from "./utils/typing/pastedTable";
import { undoInSight } from "./utils/typing/undoInSight";

/** Puts an application's outermost screen on its page. */
export function showPage(screen: ReactElement): void {
  const root = document.getElementById("root");
  // Checked before any helper starts, so that a page without this element fails with a clear
  // message.
  if (!root) throw new Error("The page has no element for the application");
  uncoverFocus();
  tabToNextField();
  tellLostScripts();
  printTypedTexts();
  keepColumns();
  undoInSight();
  createRoot(root).render(<Theme>{screen}</Theme>);
}
