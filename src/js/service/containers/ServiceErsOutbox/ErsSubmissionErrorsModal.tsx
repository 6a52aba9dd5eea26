/*
 * Lists the failed submissions of one case in a table, with the user, the problem, its status and
 * whether it can be retried. It only reads the row it is given, so the title, the dismissal and
 * the Close button can all call the same onClose directly.
 */
import { Button } from "antd";
import dayjs from "dayjs";
import type { ReactElement } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import type { Entry } from "./masking";
import classes from "./ServiceErsOutbox.module.css";

type ErsSubmissionErrorsModalProps = { item: Entry; onClose: () => void };

/** Why a case could not be sent, each time that somebody tried. */
export function ErsSubmissionErrorsModal({ item, onClose }: ErsSubmissionErrorsModalProps): ReactElement {
  // A row without errors gives an empty list, and so a table with nothing but its headings.
  const errors = item.get("ersSubmissionErrors")?.toArray() ?? [];
  // Times are shown on a twelve-hour clock: 14:07 becomes 02:07pm.
  return (
    <Dialog
      size="lg"
      title={<DialogTitle onClose={onClose}>Submission Errors</DialogTitle>}
      onDismiss={onClose}
      footer={<Button onClick={onClose}>Close</Button>}
    >
      <div className={classes.errors}>
        <table>
          <thead>
            <tr>
              <th>Date</th>
              <th>User</th>
              <th>Problem</th>
              <th>Retryable?</th>
            </tr>
          </thead>
          <tbody>
            {errors.map((error) => (
              <tr key={error.get("dateCreated")}>
                <td>{dayjs(error.get("dateCreated")).format("DD/MMM/YYYY hh:mma")}</td>
                <td>{error.get("username")}</td>
                <td>
                  {error.get("error")}
                  <br />
                  [ERR: {error.get("status")}]
                </td>
                <td>{error.get("retryable") ? "Yes" : "No"}</td>
              </tr>
            ))}
          </tbody>
        </table>
      </div>
    </Dialog>
  );
}
