import DOMPurify from "dompurify";
import { isOwnPicture } from "../files/fileAddresses";
import { Markup } from "./markup";

type Allowance = { tags: string; attributes: string; addresses: RegExp };

const RICH_TEXT: Allowance = {
  tags: "a b blockquote br caption code dd div dl dt em h1 h2 h3 h4 h5 h6 hr i img li ol p pre s small span strong sub sup table tbody td tfoot th thead tr u ul",
  attributes: "alt class colspan height href rel rowspan src start style target title width",
  // Web pages, mail and telephone, or a place on this site: no other application is opened.
  addresses: /^(?:(?:https?|mailto|tel):|[^a-z]|[a-z+.-]+(?:[^a-z+.:-]|$))/i,
};

/** What people write about themselves has only the formatting that they are offered. */
export const PROFILE_TEXT: Allowance = {
  tags: "a b br em h1 h2 h3 i li ol p strong u ul",
  attributes: "href rel target",
  addresses: /^(?:https?|mailto):/i,
};

/** Anything else could lay the text over the page. */
const TEXT_STYLES = /^(color|background-color|font-.*|text-align|text-decoration.*)$/;

/** What a link may say of the page that it leads to. */
const RELATIONS = ["nofollow", "noopener", "noreferrer"];

/**
 * Rich text from the server or a person, without anything that could run, send a form or reach beyond its own place.
 * The given class names may stay.
 */
export function cleanHtml(stored: string, classNames: readonly string[] = [], allowed = RICH_TEXT): Markup {
  const text = DOMPurify.sanitize(stored, {
    ALLOWED_TAGS: allowed.tags.split(" "),
    ALLOWED_ATTR: allowed.attributes.split(" "),
    ALLOWED_URI_REGEXP: allowed.addresses,
    // Their values are no addresses.
    ADD_URI_SAFE_ATTR: ["rel", "target"],
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
    // It guards SVG, MathML and raw text, none of which may stay, and drops every cell with a comment and "<5".
    SAFE_FOR_XML: false,
    RETURN_DOM: true,
  });
  if (!text) return Markup.trusted("");
  for (const image of text.querySelectorAll("img")) if (!isOwnPicture(image.src)) image.replaceWith(linkTo(image));
  for (const { style } of text.querySelectorAll<HTMLElement>("[style]")) {
    for (const property of [...style]) if (!TEXT_STYLES.test(property)) style.removeProperty(property);
  }
  for (const link of text.querySelectorAll("a")) cleanOpening(link);
  for (const element of text.querySelectorAll("[class]")) {
    const kept = [...element.classList].filter((name) => classNames.includes(name));
    if (kept.length > 0) element.className = kept.join(" ");
    else element.removeAttribute("class");
  }
  return Markup.trusted(text.innerHTML);
}

/** A link opens in its place or in a new tab, which gets no hold of this one: it could show a false sign-in there. */
function cleanOpening(link: HTMLAnchorElement): void {
  const relations = new Set([...link.relList].filter((relation) => RELATIONS.includes(relation)));
  if (link.target === "_blank") relations.add("noopener");
  else link.removeAttribute("target");
  if (relations.size > 0) link.rel = [...relations].join(" ");
  else link.removeAttribute("rel");
}

/** Fetched with the text, a picture from elsewhere would tell a stranger who reads it, and when. */
function linkTo({ src, alt, parentElement }: HTMLImageElement): Node {
  const name = alt || "Picture";
  if (!src || parentElement?.closest("a")) return document.createTextNode(name);
  const link = document.createElement("a");
  link.href = src;
  link.textContent = name;
  return link;
}
