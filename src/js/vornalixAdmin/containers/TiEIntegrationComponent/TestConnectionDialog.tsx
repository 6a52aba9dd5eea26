/*
 * Tries the address in the settings form with a message about the chosen subject. The caller holds
 * the test with the values of all three tabs, so neither a change of tab nor closing loses them;
 * only the leave to send an addendum is local. The shown tab decides what goes into the message
 * and which action shows it. Sending enables the addendum, and turning to another tab disables it
 * again.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { TiEIntegrationActions } from "../../../common/actions/TiEIntegrationActions";
import { UIActions } from "../../../common/actions/UIActions";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import type { TieMessageType, TieSettings } from "../../../common/records/administration/HospitalTieMessageConfig";
import { formatNHSNumber } from "../../../common/utils/cases/formatNHSNumber";
import { TEST_PATIENTS } from "../../../common/utils/server/settings";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { DEFAULT_CASE, type TestSubject, TestSubjectTabs } from "../TestSubjectTabs";
import { NewPatientFields, NO_PATIENT, patientFields, type TestPatient } from "./NewPatientFields";
import { showMessage } from "./showMessage";
import classes from "./TiEIntegrationComponent.module.css";

const { SendTestMessage, ShowMessageByParams } = TiEIntegrationActions.Actions;

type ConnectionTest = {
  type: TestSubject;
  /** The chosen test patient's number. */
  listed: string;
  typed: TestPatient;
  caseId: string;
};

/**
 * The bare number is the value that is sent; the formatted one is only for reading.
 */
const LISTED = TEST_PATIENTS.map(({ name, nhsNumber }) => ({
  value: nhsNumber,
  label: `${name} (${formatNHSNumber(nhsNumber)})`,
}));

/**
 * The first test patient is chosen at the start, and the fallback covers an empty list.
 */
export const NEW_TEST: ConnectionTest = {
  type: "SelectPatient",
  listed: TEST_PATIENTS[0]?.nhsNumber ?? "",
  typed: NO_PATIENT,
  caseId: DEFAULT_CASE,
};

type TestConnectionDialogProps = {
  hospital: string;
  odsCode: string;
  /** As it stands in the settings, saved or not. */
  address: Pick<TieSettings, "ip" | "port">;
  test: ConnectionTest;
  onChange: (test: ConnectionTest) => void;
  onClose: () => void;
  dispatch: Dispatch;
};

/** Sends a message about a test patient, or about a case, to find out whether it arrives. */
export function TestConnectionDialog(props: TestConnectionDialogProps): ReactElement {
  const { hospital, odsCode, address, test, onChange, onClose, dispatch } = props;
  const { type, listed, typed } = test;
  // The default replaces an empty ID for sending and showing only. The field itself gets
  // test.caseId, so it can be cleared without 162314 jumping back in.
  const caseId = test.caseId || DEFAULT_CASE;
  // Starts anew at each opening, although the test itself is remembered by the caller.
  const [canAddAddendum, setCanAddAddendum] = useState(false);
  // Each call starts from the test of the current render, so fields that change together belong in
  // one call.
  const change = (fields: Partial<ConnectionTest>): void => onChange({ ...test, ...fields });
  // Built whichever tab is shown, because send and show both draw on it.
  const patient = patientFields(typed, odsCode);

  function send(msgType: TieMessageType): void {
    setCanAddAddendum(true);
    // Sets aside the two fields that may be empty or are not typed here. Everything left must be
    // filled in: with only the gender still "", the alert appears and no message is sent.
    const { nhsNumber, odsCode: _, ...required } = patient;
    // The empty params stand for a listed patient or a case; a new patient's fields replace them.
    const message = { ...address, msgType, params: {} };
    // A case is named by its ID and a listed patient by number. A new patient may have no number,
    // so the typed fields go along as params.
    if (type === "SelectCase") dispatch(SendTestMessage({ ...message, caseId }));
    else if (type === "SelectPatient") dispatch(SendTestMessage({ ...message, nhsNumber: listed }));
    else if (Object.values(required).every(Boolean)) {
      dispatch(SendTestMessage({ ...message, nhsNumber, params: patient }));
    } else dispatch(UIActions.Actions.ShowAlert("Please ensure all input fields are completed."));
  }
  function show(): void {
    // A case can be looked up by its ID, while a new patient has to be described by its fields.
    // The button is not rendered for listed patients, so the other branch serves new ones.
    if (type === "SelectCase") showMessage(dispatch, caseId);
    else dispatch(ShowMessageByParams({ ...patient, messageType: type }));
  }

  function turnTo(next: TestSubject): void {
    // An addendum follows a message about the same subject, so the new tab has to send its own
    // message first.
    setCanAddAddendum(false);
    change({ type: next });
  }
  return (
    <Dialog
      title={`Test connection (${hospital})`}
      onDismiss={onClose}
      onlyByKey
      className={classes.dialog}
      top
      footer={
        <>
          <Button danger onClick={onClose}>
            Cancel
          </Button>
          {type !== "SelectPatient" && <Button onClick={show}>Show message</Button>}
          <Button type="primary" onClick={() => send("T02")}>
            Send message
          </Button>
          <Button disabled={!canAddAddendum} onClick={() => send("T06")}>
            Addendum message
          </Button>
        </>
      }
    >
      <TestSubjectTabs
        shown={type}
        onChange={turnTo}
        testPatients={LISTED}
        listed={listed}
        onList={(nhsNumber) => change({ listed: nhsNumber })}
        newPatient={<NewPatientFields odsCode={odsCode} patient={typed} onChange={(next) => change({ typed: next })} />}
        caseId={test.caseId}
        onCaseId={(id) => change({ caseId: id })}
      />
    </Dialog>
  );
}
