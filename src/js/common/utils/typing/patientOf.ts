/** Whom a text is about: the patient who is named above it, as far as its screen names one. */
export function patientOf(text: Element): string | undefined {
  const screen = text.closest("[role=dialog]") ?? document.body;
  const named = [...screen.querySelectorAll<HTMLElement>("[data-patient]")];
  const isAbove = (name: Element): boolean =>
    Boolean(name.compareDocumentPosition(text) & Node.DOCUMENT_POSITION_FOLLOWING);
  return named.findLast(isAbove)?.dataset.patient;
}
