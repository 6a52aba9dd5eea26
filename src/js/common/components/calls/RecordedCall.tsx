/*
 * Shows a case's recording in a modal, under a title made of the case's id and the patient's name.
 */
import { type ReactElement, useMemo } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { type Persistent, plain } from "../../utils/store/persistent";
import { Recording } from "../ConversationList/Recording";
import { PlainModal } from "../PlainModal";

type RecordedCallProps = { opened: Persistent<CaseRecord>; onHide: () => void };

/** What was said or seen, over a manager's page. */
export function RecordedCall({ opened, onHide }: RecordedCallProps): ReactElement {
  // Kept between renders, so that the recording gets the same object as long as `opened` is the
  // same.
  const call = useMemo(() => plain<CaseRecord>(opened), [opened]);
  const title = `Case ${call.id} - ${call.patient?.patientRecord?.fullName ?? ""}`;
  return (
    <PlainModal title={title} onHide={onHide}>
      <h2>{title}</h2>
      <Recording call={call} />
    </PlainModal>
  );
}
