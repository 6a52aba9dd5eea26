/** A share on a scale from 0 to 100; a small one is never shown as none. */
export function percentageLabel(percentage: number): string {
  if (percentage <= 0) return "0%";
  return percentage < 1 ? "<1%" : `${Math.round(percentage)}%`;
}
