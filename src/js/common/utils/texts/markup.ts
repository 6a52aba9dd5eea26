/**
 * A piece of HTML that is safe to show. There are two ways to make one: `html` for our own mark-up with
 * values in it, `cleanHtml` for rich text that somebody stored. A plain string is never mark-up: it is shown
 * as the text it is.
 */
export class Markup {
  private constructor(readonly html: string) {}

  /** For `html`, `cleanHtml` and `linkTelephoneNumbers` alone. */
  static trusted(html: string): Markup {
    return new Markup(html);
  }

  toString(): string {
    return this.html;
  }
}

export type Message = string | Markup;

type Insertable = Markup | string | number | null | undefined | readonly Insertable[];

const ENTITIES: Record<string, string> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;", "'": "&#39;" };

function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (character) => ENTITIES[character] ?? character);
}

function insert(value: Insertable): string {
  if (value instanceof Markup) return value.html;
  if (Array.isArray(value)) return value.map(insert).join("");
  return value === null || value === undefined ? "" : escapeHtml(String(value));
}

/** html`<b>${name}</b>`: inserted values are escaped; pieces made here or by `cleanHtml` go in as they are. */
export function html(literals: TemplateStringsArray, ...values: Insertable[]): Markup {
  return Markup.trusted(literals.reduce((text, literal, index) => text + insert(values[index - 1]) + literal));
}

/** A short text for an alert. */
export const centred = (text: string): Markup => html`<div class="text-center">${text}</div>`;

export function toMarkup(message: Message): Markup {
  return typeof message === "string" ? html`${message}` : message;
}
