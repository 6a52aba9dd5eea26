export const cleanPhoneNumber = (text: string): string => text.replace(/[\s-]/g, "");

/** 07700-900-123, however it was typed. */
export function formatPhoneNumber(text: string): string {
  const number = cleanPhoneNumber(text);
  return `${number.slice(0, 5)}-${number.slice(5, 8)}-${number.slice(8, 18)}`;
}

export const validatePhoneNumber = (text: string): boolean => /^\d{11,12}$/.test(cleanPhoneNumber(text));

/** The country's code is no part of what is dialled within it. */
export const reformatPhoneNumber = (text?: string | null): string =>
  text ? text.replace(/^(?:\+|00)?44\s*(?:\(0\)\s*)?/, "0") : "07";
