/** With one decimal where there is one: "2.5", "3". */
export const secondsToMinutes = (seconds: number): string => String(Math.round(seconds / 6) / 10);
