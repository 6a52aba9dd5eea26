import { html } from "../texts/markup";

/** Shown in place of a patient whose NHS number is no longer valid. */
export const INVALIDATED_NUMBER = html`<ul class="text-left">
  <li>The NHS number being used is no longer valid.</li>
  <li>The record is being referred to the practice admins for processing.</li>
  <li>All demographic and clinical information for this patient should be regarded with caution until the processing is complete.</li>
</ul>`;
