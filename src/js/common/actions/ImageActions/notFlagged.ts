/** One file or several: the mark could not be set. */
export const NOT_FLAGGED = "There was an error when flag the file as sensitive. Please try again later.";
