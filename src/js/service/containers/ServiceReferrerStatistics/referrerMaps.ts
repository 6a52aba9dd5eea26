/** Where a service's cases come from, seen in two ways. */
export const REFERRER_MAPS = [
  ["practice", "GP Practices"],
  ["patient", "Patients"],
] as const;

export type ReferrerMapType = (typeof REFERRER_MAPS)[number][0];
