/**
 * Judges a password rule by rule; the texts and the results share their keys, so a new rule needs
 * both.
 */
export type PasswordChecks = { length: boolean; letters: boolean; digit: boolean };

export const PASSWORD_RULES: Record<keyof PasswordChecks, string> = {
  length: "At least 10 characters",
  letters: "Small and capital letters",
  digit: "A digit",
};

export function checkPassword(password: string): PasswordChecks {
  // "Abcdefghi1" has exactly ten characters and passes all three; "abcdefghi1" fails `letters`
  // alone.
  return {
    length: password.length >= 10,
    letters: /\p{Ll}/u.test(password) && /\p{Lu}/u.test(password),
    digit: /\d/.test(password),
  };
}
