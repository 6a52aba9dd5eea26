import { Markup } from "./markup";

/**
 * Digits in groups, with no digit or hyphen beside them: "case 19995" and "999-123-4567" are no calls. What has one is
 * matched as well, outside the group, so that the search goes on behind it.
 */
const DIGIT_RUN = /( ?\+?\d(?:\s*\d)*(?!-|\s*\d) ?)|[\d+-]+/g;

/** An NHS number is as long, and begins with neither "0" nor "+". */
function isTelephoneNumber(run: string): boolean {
  // Lines of indented mark-up are many blanks apart, and one on the page.
  const number = run.trim().replace(/\s+/g, " ");
  return (number.length >= 9 && /^[0+]/.test(number)) || number === "999";
}

/** Telephone numbers in the message's text become tap-to-call links; the same message when it holds none. */
export function linkTelephoneNumbers(message: Markup): Markup {
  const template = document.createElement("template");
  template.innerHTML = message.html;
  const texts = textNodesOutsideLinks(template.content);
  const linked = texts.filter((text) => linkNumbersOf(text));
  return linked.length > 0 ? Markup.trusted(template.innerHTML) : message;
}

function textNodesOutsideLinks(root: DocumentFragment): Text[] {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) {
    const text = walker.currentNode as Text;
    if (!text.parentElement?.closest("a")) texts.push(text);
  }
  return texts;
}

function linkNumbersOf(text: Text): boolean {
  const pieces: (string | Node)[] = [];
  let end = 0;
  for (const { 1: run, index } of text.data.matchAll(DIGIT_RUN)) {
    if (!run || !isTelephoneNumber(run)) continue;
    pieces.push(text.data.slice(end, index), telephoneLink(run));
    end = index + run.length;
  }
  if (end === 0) return false;
  text.replaceWith(...pieces, text.data.slice(end));
  return true;
}

function telephoneLink(number: string): HTMLAnchorElement {
  const link = document.createElement("a");
  link.className = "tel";
  link.href = `tel:${number.replace(/\s/g, "")}`;
  link.textContent = number;
  return link;
}
