/** A text of which only the lengths of its words can be read. */
export const starred = (text: string): string => text.replace(/\S/g, "*");
