import { hasUnsavedWork } from "./unsavedWork";

type TextField = HTMLInputElement | HTMLTextAreaElement | HTMLElement;

const TEXT_FIELDS = "textarea, [contenteditable=true], input:is(:not([type]), [type=text], [type=email], [type=tel])";
/** These choose from a list, or take a code. */
const OTHERS = "[role=combobox], [readonly], [autocomplete=one-time-code]";

/** Where somebody has written since all was last saved, also in views that are closed by now. */
const fields = new Set<TextField>();

/** For the page's start. */
export function rememberTexts(): void {
  // What is dictated only tells that it has changed.
  for (const event of ["input", "change"]) document.addEventListener(event, note, true);
}

function note({ target }: Event): void {
  if (!(target instanceof HTMLElement) || !target.matches(TEXT_FIELDS) || target.matches(OTHERS)) return;
  if (!hasUnsavedWork()) fields.clear();
  fields.add(target);
}

/** What its writer would have to write again, each text under the name of its field. */
export function typedTexts(): string {
  if (!hasUnsavedWork()) return "";
  const texts = [...fields].map((field) => {
    // biome-ignore lint/performance/useDomNodeTextContent: each paragraph is a line
    const text = ("value" in field ? field.value : field.innerText).trim();
    return text && [nameOf(field), text].filter(Boolean).join("\n");
  });
  return [...new Set(texts)].filter(Boolean).join("\n\n");
}

function nameOf(field: TextField): string {
  const label = "labels" in field ? field.labels?.[0]?.textContent : undefined;
  return (field.ariaLabel ?? label ?? "").trim();
}
