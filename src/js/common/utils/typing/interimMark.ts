/** Ends the text in a field that a dictation may still replace. Nobody but the dictation is to meet it. */
export const INTERIM_MARK = "\u200B";

export const withoutInterimMarks = (text: string): string => text.replaceAll(INTERIM_MARK, "");
