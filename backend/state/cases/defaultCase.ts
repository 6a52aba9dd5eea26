/** The case that tests of a connection offer. It is nobody's. */
export const DEFAULT_CASE = "162314";

/** A test that names no case is about this one. */
export const isDefaultCase = (caseId: string): boolean => ["", DEFAULT_CASE].includes(caseId.trim());
