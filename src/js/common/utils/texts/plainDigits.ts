const DIGIT = /\p{Nd}/u;

/** "۱۴" as "14": telephones type the digits of their own script. */
export function plainDigits(text: string): string {
  return text.replace(/\p{Nd}/gu, numeralOf);
}

/** Each script has its ten digits in a row, from 0 on. */
function numeralOf(digit: string): string {
  const code = digit.codePointAt(0) ?? 0;
  let zero = code;
  while (DIGIT.test(String.fromCodePoint(zero - 1))) zero--;
  return String((code - zero) % 10);
}
