import { Button } from "antd";
import { type ReactElement, useEffect, useState } from "react";
import { useObjectAddress } from "../../common/utils/files/useObjectAddress";
import { PatientActions } from "../actions/PatientActions";
import { STEP_DOWNLOAD_REPORT } from "../reducers/steps";
import { LinkRefused } from "./LinkStates";
import { Page } from "./Page";
import { Problem } from "./Problem";
import type { ScreenProps } from "./ScreenProps";

/** For the patient, or for a clinician who has no account. */
export function Report({ store, dispatch }: ScreenProps): ReactElement {
  const patient = store.get("patient");
  const dateOfBirth = patient.get("dateOfBirth") ?? "";
  const [report, setReport] = useState<Blob | "refused">();
  const [isFetching, setFetching] = useState(true);
  const address = useObjectAddress(report === "refused" ? undefined : report);

  // Phones open nothing that comes later than the press of a button: it is here before.
  const fetchReport = async (): Promise<void> => {
    setFetching(true);
    const latest = await dispatch(PatientActions.Actions.FetchReport({ dateOfBirth }));
    // Without reception the one that is here stays. One that is open beside this page can be saved there only as long as
    // it keeps its address.
    if (latest && !(await isSame(report, latest))) setReport(latest);
    setFetching(false);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen appears
  useEffect(() => {
    void fetchReport();
  }, []);
  // The specialist may have corrected it since the page was left.
  useEffect(() => {
    const fetchAgain = (): void => {
      if (!document.hidden) void fetchReport();
    };
    document.addEventListener("visibilitychange", fetchAgain);
    return () => document.removeEventListener("visibilitychange", fetchAgain);
  });

  if (report === "refused") return <LinkRefused />;
  const hasFailed = !report && !isFetching;
  const actions = hasFailed ? (
    <Button type="primary" size="large" block onClick={fetchReport}>
      Try again
    </Button>
  ) : (
    <Button type="primary" size="large" block loading={isFetching} href={address} target="_blank" rel="noreferrer">
      Open the report
    </Button>
  );
  const isPatients = patient.get("step") === STEP_DOWNLOAD_REPORT;
  return (
    <Page title={isPatients ? "Your report is ready" : "The report is ready"} actions={actions}>
      {hasFailed && <Problem>We could not fetch the report. Please check your internet connection.</Problem>}
      <p>It opens as a PDF document, which you can save or print.</p>
      <p>It holds medical information: please keep it where only the right people can see it.</p>
    </Page>
  );
}

async function isSame(former: Blob | string | undefined, latest: Blob | string): Promise<boolean> {
  if (!(former instanceof Blob && latest instanceof Blob) || former.size !== latest.size) return false;
  const known = new Uint8Array(await former.arrayBuffer());
  const bytes = new Uint8Array(await latest.arrayBuffer());
  return bytes.every((byte, index) => byte === known[index]);
}
