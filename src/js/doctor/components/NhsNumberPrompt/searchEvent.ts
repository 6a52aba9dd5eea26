/** What analytics calls a search that the prompt has sent, by whichever way. */
export const SEARCH_EVENT = "Search Patient by patient details";
