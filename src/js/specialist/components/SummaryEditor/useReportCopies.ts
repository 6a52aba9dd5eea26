import { useState } from "react";

/** Addresses, and whether they get a copy of the report that is being written. */
export type ReportCopies = Record<string, boolean>;

/** The specialist's own list, kept from case to case. The own address is always in it. */
export function useReportCopies(
  username: string,
  ownAddress: string,
): [copies: ReportCopies, change: (copies: ReportCopies) => void] {
  const key = `${username}.frequentlyUsedEmails`;
  const [copies, setCopies] = useState<ReportCopies>(() => {
    const stored = read(key);
    return ownAddress in stored ? stored : { ...stored, [ownAddress]: false };
  });
  function change(changed: ReportCopies): void {
    setCopies(changed);
    localStorage.setItem(key, JSON.stringify(changed));
  }
  return [copies, change];
}

function read(key: string): ReportCopies {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(key) ?? "{}");
    const entries = Object.entries(stored ?? {}).filter(([, isChosen]) => typeof isChosen === "boolean");
    return Object.fromEntries(entries);
  } catch {
    return {};
  }
}
