import type { ReactElement } from "react";

/** Who reads what a patient sends. */
export function KeptInRecord(): ReactElement {
  return <p>What you send is kept in the medical record and shared with those who help with the care.</p>;
}
