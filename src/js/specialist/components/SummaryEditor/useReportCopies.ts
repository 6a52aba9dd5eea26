import { useMemo, useState } from "react";
import type { Id } from "../../../common/records/people/UserRecord";
import { validEmail } from "../../../common/utils/validate";

/** Addresses, and whether they get a copy of the report that is being written. */
export type ReportCopies = Record<string, boolean>;

type CopyList = {
  copies: ReportCopies;
  change: (copies: ReportCopies) => void;
  /** An address that is not on the list yet. */
  typed: string;
  type: (text: string) => void;
  /** Puts it on the list, if it is one. Gives back who gets a copy then. */
  takeTyped: () => string[];
};

/** Of so many other cases it is known who gets a copy. */
const REMEMBERED = 100;

/**
 * The list is the specialist's own, kept from case to case. Its ticks belong to one case: another patient's report must
 * not go to the same people. Only the own address, which is always in it, begins a case as it was left in the last one.
 */
export function useReportCopies(username: string, ownAddress: string, caseId: Id): CopyList {
  const listKey = `${username}.frequentlyUsedEmails`;
  const chosenKey = `${username}.reportCopies`;
  const [typed, type] = useState("");
  // A case may be on the screen before the page knows whose it is.
  const stored = useMemo<ReportCopies>(() => {
    const list = read(listKey);
    const former = read(chosenKey)[caseId];
    const chosen: string[] = Array.isArray(former) ? former : [ownAddress].filter((own) => list[own] === true);
    const addresses = [...Object.keys(list), ownAddress, ...chosen];
    return Object.fromEntries(addresses.map((address) => [address, chosen.includes(address)]));
  }, [listKey, chosenKey, ownAddress, caseId]);
  const [latest, setLatest] = useState<{ username: string; copies: ReportCopies }>();
  const copies = latest?.username === username ? latest.copies : stored;

  function change(changed: ReportCopies): void {
    setLatest({ username, copies: changed });
    // Another tab may have added to it.
    const list = Object.entries({ ...read(listKey), ...changed });
    const kept = list.filter(([address]) => address in changed || !(address in copies));
    localStorage.setItem(listKey, JSON.stringify(Object.fromEntries(kept)));
    const { [caseId]: _, ...others } = read(chosenKey);
    const remembered = Object.fromEntries(Object.entries(others).slice(-REMEMBERED));
    localStorage.setItem(chosenKey, JSON.stringify({ ...remembered, [caseId]: chosenOf(changed) }));
  }
  function takeTyped(): string[] {
    const address = typed.trim();
    if (!validEmail(address)) return chosenOf(copies);
    const changed = { ...copies, [address]: true };
    type("");
    change(changed);
    return chosenOf(changed);
  }
  return { copies, change, typed, type, takeTyped };
}

const chosenOf = (copies: ReportCopies): string[] => Object.keys(copies).filter((address) => copies[address]);

function read(key: string): Record<string, unknown> {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(key) ?? "{}");
    return Object.fromEntries(Object.entries(stored ?? {}));
  } catch {
    return {};
  }
}
