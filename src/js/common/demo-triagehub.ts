/** Triage hubs that take written requests only, for demonstrations. */
export const DEMO_TRIAGEHUB = ["Nurse Led Leg Ulcer Clinic Referral", "One Stop Veins Clinic Referral"];

export const IS_THIS_TRIAGEHUB_DEMO = (name: string | null | undefined): boolean =>
  name !== null && name !== undefined && DEMO_TRIAGEHUB.includes(name);
