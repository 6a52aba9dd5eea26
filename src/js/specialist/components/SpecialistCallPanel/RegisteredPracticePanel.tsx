/*
 * Frames the card of the patient's registered practice in a panel that starts open and can be
 * folded; the card gets the whole case.
 */
import type { ReactElement } from "react";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { PatientRegisteredPracticeCard } from "../../../common/components/PatientRegisterdPracticeCard";
import type { Referral } from "./referral";

export function RegisteredPracticePanel({ call }: { call: Referral }): ReactElement {
  return (
    <CollapsiblePanel header="Patient's registered GP practice" collapsible defaultExpanded>
      <PatientRegisteredPracticeCard call={call} />
    </CollapsiblePanel>
  );
}
