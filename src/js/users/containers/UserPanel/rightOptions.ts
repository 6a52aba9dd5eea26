import type { Right } from "../../utils/permissions";

/** For a select, in the order of the labels or that of the rights. */
export function rightOptions(labels: Partial<Record<Right, string>>, rights = Object.keys(labels) as readonly Right[]) {
  return rights.map((right) => ({ value: right, label: labels[right] ?? right }));
}
