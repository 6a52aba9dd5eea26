import { createContext, useContext } from "react";

/** Whether the fields carry the class names of the NHS.UK design system, whose sheet the page brings. */
export const NhsLook = createContext(false);

export function useNhsClasses(): (names: string) => string | undefined {
  const worn = useContext(NhsLook);
  return (names) => (worn ? names : undefined);
}
