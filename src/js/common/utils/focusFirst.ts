/** Marks the control, or what holds it, that has the focus when its dialog opens: `<Button {...FOCUS_FIRST}>`. */
export const FOCUS_FIRST = { "data-focus-first": "" };
