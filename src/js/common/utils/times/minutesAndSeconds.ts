/**
 * Splits a total of seconds for display: 125 gives "02" and "05", 6000 gives "100" and "00".
 */
export type MinutesAndSeconds = { minutes: string; seconds: string };

/** Both with two digits at least. */
export function minutesAndSeconds(total: number): MinutesAndSeconds {
  return { minutes: twoDigits(Math.floor(total / 60)), seconds: twoDigits(total % 60) };
}

const twoDigits = (number: number): string => String(number).padStart(2, "0");
