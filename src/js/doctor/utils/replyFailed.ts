/*
 * Fixed markup that tells the sender a reply didn't get through.
 */
import { html } from "../../common/utils/texts/markup";

export const REPLY_FAILED = html`<p class="text-center">There was an error sending your reply. Please check all required fields and try again.</p>`;
