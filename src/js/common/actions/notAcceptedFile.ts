import { failureOf } from "../utils/server/http";
import { html, type Markup } from "../utils/texts/markup";

/** The server decides which files it takes. */
export function notAcceptedFile(error: unknown): Markup {
  return html`<div class="text-center">The type of the file uploaded was not accepted.<br>[ERROR CODE: ${failureOf(error).status}]</div>`;
}
