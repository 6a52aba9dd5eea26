/** Why there is no record to be seen, by the answer's code; of any other reason the user hears nothing. */
export const refusalTexts: ReadonlyMap<string, string> = new Map([
  ["gpc-unavailable", "Patient's record is unavailable because this patient or practice has opted out of GP Connect."],
  [
    "service-unauthorised",
    "Patient's record is unavailable because the hospital has not been set up to see GP Connect in Vornalix yet.",
  ],
]);
