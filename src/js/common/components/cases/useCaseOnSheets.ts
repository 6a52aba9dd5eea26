import { useEffect } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { formatNHSNumber } from "../../utils/cases/formatNHSNumber";
import { dateOfBirthLabel } from "../../utils/cases/patientDates";

const PROPERTY = "--case-on-sheets";

/** Of all that would be printed, the topmost last. */
let open: { text: string }[] = [];

/**
 * While a case can be printed, the margin of each sheet says whose it is: its text may go on where no name stands.
 * `isPage`: it lies below every dialog, also if that was opened first.
 */
export function useCaseOnSheets(call: CaseRecord | undefined, isPage = false): void {
  const text = call && describe(call);
  useEffect(() => {
    if (!text) return undefined;
    const own = { text };
    open = isPage ? [own, ...open] : [...open, own];
    publish();
    return () => {
      open = open.filter((each) => each !== own);
      publish();
    };
  }, [text, isPage]);
}

function publish(): void {
  const { style } = document.documentElement;
  const topmost = open.at(-1);
  if (topmost) style.setProperty(PROPERTY, `"${CSS.escape(topmost.text)}"`);
  else style.removeProperty(PROPERTY);
}

function describe({ id, patient }: CaseRecord): string {
  const { fullName, dateOfBirth, nhsNumber } = patient?.patientRecord ?? patient ?? {};
  const born = dateOfBirth && `Born ${dateOfBirthLabel(dateOfBirth)}`;
  const number = patient?.type === "Verified" && nhsNumber && `NHS ${formatNHSNumber(nhsNumber)}`;
  return [fullName, born, number, `Case ${id}`].filter(Boolean).join(" · ");
}
