import type { Outcome } from "./useOutcomeChange";

/** The server gives an outcome its id with the first save. */
export const isUnsaved = (outcome: Outcome): boolean => String(outcome.get("id")).includes("newOutcome");
