import { placeOnScreen } from "../../common/actions/placeOnScreen";

/**
 * The wizard holds one case at a time. Whatever begins another, or turns to another patient, claims it; what was begun
 * for the former case (a look-up, a repetition, a question) has joined it, and ends without effect.
 */
export const claimWizard = placeOnScreen();

/** The service, pathway and triage hub: of several that were asked about the last one counts. */
export const claimChoice = placeOnScreen();

/** Of several look-ups of a patient the last one ends the search that the page shows. */
export const claimSearch = placeOnScreen();
