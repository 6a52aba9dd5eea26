/*
 * Offers a button whose panel lists the consultations that can still be reopened. The list is a
 * component that lives only inside the panel: mounting it sends the request, and unmounting it
 * aborts the request. Following a link calls the panel's close function, so the list does not stay
 * open over the consultation.
 */
import { Empty, Spin } from "antd";
import { type ReactElement, useEffect, useState } from "react";
import type { LiveVirtualConsultation } from "../../../records/patients/PatientInteraction";
import { useMediaQuery } from "../../../utils/screen/useMediaQuery";
import { http } from "../../../utils/server/http";
import { PopoverButton } from "../../controls/PopoverButton";
import classes from "./VirtualConsultationHistory.module.css";

/** The style sheet changes the layout at the same width. */
const NARROW = "(max-width: 600px)";

/** The way back into the consultations that still run. */
export function VirtualConsultationHistory(): ReactElement {
  // On a narrow screen the panel opens below the button, as there is little room to the left of
  // it.
  const isNarrow = useMediaQuery(NARROW);
  return (
    <div className={classes.bar}>
      <PopoverButton
        placement={isNarrow ? "bottom" : "leftTop"}
        panel={(close) => (
          <div className={classes.live}>
            <h2>Active Consultations</h2>
            <LiveConsultations onFollow={close} />
          </div>
        )}
      >
        Active Consultations
      </PopoverButton>
    </div>
  );
}

/** Asks anew each time it is opened. */
function LiveConsultations({ onFollow }: { onFollow: () => void }): ReactElement {
  // Null means that no answer has come yet; an empty array is an answer too, and leads to the "No
  // records" row.
  const [records, setRecords] = useState<LiveVirtualConsultation[] | null>(null);
  useEffect(() => {
    // Ends a request that is still under way when the panel closes, so that no late answer is set
    // on a list that is gone.
    const request = new AbortController();
    http
      .postJson<{ items: LiveVirtualConsultation[] }>("/patients/liveVirtualConsultations/", undefined, request)
      .then(({ items }) => setRecords(items))
      // Without an answer the wait goes on until the list is opened again.
      .catch(() => {});
    return () => request.abort();
  }, []);

  if (!records) {
    return (
      <div className={classes.waiting} role="status" aria-label="Loading">
        <Spin size="large" />
      </div>
    );
  }
  // A row is keyed by its link or, without one, by NHS number and invitation date; such a row
  // shows an empty last cell. The click handler does not prevent the default, so the browser
  // follows the link while the panel closes.
  return (
    <table>
      <thead>
        <tr>
          <th>Patient</th>
          <th>NHS#</th>
          <th>Invited Date</th>
          <th>Link</th>
        </tr>
      </thead>
      <tbody>
        {records.map(({ patient, inviteDate, reOpenLink }) => (
          <tr key={reOpenLink ?? `${patient.nhsNumber} ${inviteDate}`}>
            <th scope="row">{patient.fullName}</th>
            <td>{patient.nhsNumber}</td>
            <td>{inviteDate}</td>
            <td>
              {reOpenLink && (
                <a href={reOpenLink} onClick={onFollow}>
                  Reopen
                </a>
              )}
            </td>
          </tr>
        ))}
        {records.length === 0 && (
          <tr>
            <td colSpan={4}>
              <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} description="No records" />
            </td>
          </tr>
        )}
      </tbody>
    </table>
  );
}
