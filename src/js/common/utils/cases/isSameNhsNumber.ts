type NhsNumber = string | null | undefined;

const digitsOf = (nhsNumber: NhsNumber): string => (nhsNumber ?? "").replace(/\D/g, "");

/** The same number, with hyphens or blanks in it or without. */
export const isSameNhsNumber = (one: NhsNumber, other: NhsNumber): boolean => digitsOf(one) === digitsOf(other);
