/** For a field of one line: the browser would take them away, and make one of two words or figures. */
export const withoutLineBreaks = (text: string): string => text.replace(/(\S)\s*[\r\n]\s*(?=\S)/g, "$1 ");
