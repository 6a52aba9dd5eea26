import { Button } from "antd";
import { type ReactElement, useEffect, useState } from "react";
import { useObjectAddress } from "../../common/utils/files/useObjectAddress";
import { PatientActions } from "../actions/PatientActions";
import { STEP_DOWNLOAD_REPORT } from "../reducers/steps";
import { Page } from "./Page";
import { Problem } from "./Problem";
import type { ScreenProps } from "./ScreenProps";

/** For the patient, or for a clinician who has no account. */
export function Report({ store, dispatch }: ScreenProps): ReactElement {
  const patient = store.get("patient");
  const dateOfBirth = patient.get("dateOfBirth") ?? "";
  const [report, setReport] = useState<Blob | "failed">();
  const address = useObjectAddress(report === "failed" ? undefined : report);

  // Phones open nothing that comes later than the press of a button: it is here before.
  const fetchReport = async (): Promise<void> => {
    setReport(undefined);
    setReport((await dispatch(PatientActions.Actions.FetchReport({ dateOfBirth }))) ?? "failed");
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen appears
  useEffect(() => {
    void fetchReport();
  }, []);

  const actions =
    report === "failed" ? (
      <Button type="primary" size="large" block onClick={fetchReport}>
        Try again
      </Button>
    ) : (
      <Button type="primary" size="large" block loading={!address} href={address} target="_blank" rel="noreferrer">
        Open the report
      </Button>
    );
  const isPatients = patient.get("step") === STEP_DOWNLOAD_REPORT;
  return (
    <Page title={isPatients ? "Your report is ready" : "The report is ready"} actions={actions}>
      {report === "failed" && <Problem>We could not fetch the report. Please check your internet connection.</Problem>}
      <p>It opens as a PDF document, which you can save or print.</p>
      <p>It holds medical information: please keep it where only the right people can see it.</p>
    </Page>
  );
}
