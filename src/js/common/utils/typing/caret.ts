type TextField = HTMLInputElement | HTMLTextAreaElement;

// Fields for numbers and e-mail addresses have no selection: it reads as null and cannot be set.

/** Replaces the selection, or inserts at the caret, and leaves the caret after the text. */
export function insertAtCaret(field: TextField, text: string): void {
  const { selectionStart: start, selectionEnd: end, scrollTop } = field;
  if (start === null || end === null) field.value += text;
  else field.setRangeText(text, start, end, "end");
  field.focus();
  field.scrollTop = scrollTop;
}

export function getCursorPosition(field: TextField): number {
  return field.selectionStart ?? 0;
}

/** A negative position counts back from the end. */
export function setCursorPosition(field: TextField, position: number): void {
  if (field.selectionStart === null) return;
  const caret = position < 0 ? Math.max(0, field.value.length + position) : position;
  field.setSelectionRange(caret, caret);
}
