/** What a referrer dials for a booked call. */
export const DIAL_IN_NUMBER: string = import.meta.env.VITE_DIAL_IN_NUMBER ?? "020 7946 0180";
