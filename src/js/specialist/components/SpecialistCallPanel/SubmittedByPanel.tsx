/*
 * Shows who sent the case on the referrer's behalf, or nothing if the case names no assistant.
 */
import type { ReactElement } from "react";
import { DoctorCard } from "../../../common/components/DoctorCard";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { cardPerson } from "./cardPerson";
import type { Referral } from "./referral";

/** Who has sent the case for the referrer. */
export function SubmittedByPanel({ call }: { call: Referral }): ReactElement | null {
  const { doctor, doctorAssistant, ccgName, specialist, patient } = call;
  if (!doctorAssistant) return null;
  // These two are the referrer's and replace the assistant's own, as they come after the spread.
  // Without a referrer they are undefined, not the assistant's.
  const { introduction, location } = doctor ?? {};
  return (
    <CollapsiblePanel header="Case submitted by" collapsible defaultExpanded>
      <DoctorCard
        person={{ ...cardPerson(doctorAssistant), introduction, location, ccgName, role: "secretary" }}
        myLocation={specialist?.location}
        patientLocation={patient?.patientRecord?.location}
        noBorder
      />
    </CollapsiblePanel>
  );
}
