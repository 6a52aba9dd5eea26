import { createContext } from "react";

/** Whether radio buttons start with their first option. Patients answer for themselves: nothing is chosen for them. */
export const PresetChoice = createContext(true);
