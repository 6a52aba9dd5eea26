const NOON = 12;

/** Beside a day: 7 AM, 12 PM; midnight is 0 AM. */
export function axisHour(hour: number): string {
  return `${hour === NOON ? NOON : hour % NOON} ${hour < NOON ? "AM" : "PM"}`;
}

/** Above a week: 7am, 12pm; midnight is 0am at both ends of the day. */
export function legendHour(hour: number): string {
  if (hour === 24) return "0am";
  return hour < NOON ? `${hour}am` : `${hour === NOON ? NOON : hour - NOON}pm`;
}
