import DOMPurify from "dompurify";
import { Markup } from "./markup";

/** Rich text from the server or a person, without anything that could run or restyle the page. */
export function cleanHtml(stored: string): Markup {
  return Markup.trusted(DOMPurify.sanitize(stored, { FORBID_TAGS: ["style", "form"], ADD_ATTR: ["target"] }));
}
