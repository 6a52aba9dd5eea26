import type { ReactElement } from "react";

/** The list of scheduled reports, with its filters. */
export function ReportsPanel(): ReactElement | null {
  return null;
}
