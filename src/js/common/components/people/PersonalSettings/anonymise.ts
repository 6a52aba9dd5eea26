/** Enough of a phone number to know it by; the middle is not for whoever looks over the shoulder. */
export function anonymise(number: string | null | undefined): string {
  if (!number) return "";
  const start = Math.round(number.length / 5);
  const end = Math.round((number.length * 4) / 5);
  return number.slice(0, start) + "*".repeat(end - start) + number.slice(end);
}
