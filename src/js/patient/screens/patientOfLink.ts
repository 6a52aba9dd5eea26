import { createContext } from "react";

/** Whose link it is, for those who have several. Nothing until the date of birth has been confirmed. */
export const PatientOfLink = createContext("");
