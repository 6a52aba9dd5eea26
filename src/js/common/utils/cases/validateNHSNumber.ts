const WEIGHTS = [10, 9, 8, 7, 6, 5, 4, 3, 2];

/** Ten digits without hyphens, the last of which checks the others. */
export function validateNHSNumber(text: string | null | undefined): boolean {
  if (!text || !/^\d{10}$/.test(text)) return false;
  const sum = WEIGHTS.reduce((total, weight, index) => total + weight * Number(text[index]), 0);
  // A check value of 10 has no digit, so it equals none.
  return (11 - (sum % 11)) % 11 === Number(text[9]);
}
