import { Button } from "antd";
import type { ReactElement } from "react";
import { path } from "../../common/utils/path";
import { SERVER_ADDRESS } from "../../common/utils/settings";
import { STEP_DOWNLOAD_REPORT } from "../reducers/steps";
import { Page } from "./Page";
import type { ScreenProps } from "./ScreenProps";

/** For the patient, or for a clinician who has no account. */
export function Report({ store }: ScreenProps): ReactElement {
  const patient = store.get("patient");
  const code = patient.get("interaction")?.get("code") ?? "";
  const address = path`/patients/interactions/${code}/report?dateOfBirth=${patient.get("dateOfBirth") ?? ""}`;
  const actions = (
    <Button type="primary" size="large" block href={SERVER_ADDRESS + address} target="_blank" rel="noreferrer">
      Open the report
    </Button>
  );
  const isPatients = patient.get("step") === STEP_DOWNLOAD_REPORT;
  return (
    <Page title={isPatients ? "Your report is ready" : "The report is ready"} actions={actions}>
      <p>It opens as a PDF document, which you can save or print.</p>
      <p>It holds medical information: please keep it where only the right people can see it.</p>
    </Page>
  );
}
