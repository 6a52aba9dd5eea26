/*
 * Words an upload's failure: without an answer it says only that it was not completed, otherwise
 * that the type was refused, with the status.
 */
import { failureOf, isLost } from "../utils/server/http";
import { html, type Markup } from "../utils/texts/markup";
import { NOT_COMPLETED } from "./attempt";

/** The server decides which files it takes. */
export function notAcceptedFile(error: unknown): Markup | string {
  if (isLost(error)) return NOT_COMPLETED;
  return html`<div class="text-center">The type of the file uploaded was not accepted.<br>[ERROR CODE: ${failureOf(error).status}]</div>`;
}
