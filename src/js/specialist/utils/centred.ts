import { html, type Message } from "../../common/utils/texts/markup";

/** For alerts of one short paragraph. */
export const centred = (text: string): Message => html`<div class="text-center">${text}</div>`;
