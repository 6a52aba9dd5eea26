/*
 * Sends a case's message at once or through the queue, or shows it beforehand. The caller owns the
 * case ID and type, so they outlast the dialog. None of the three actions calls onClose, so the
 * same case can be shown first and then sent; Cancel and dismissal do close it.
 */
import { Button, Radio } from "antd";
import type { ReactElement } from "react";
import { TiEIntegrationActions } from "../../../common/actions/TiEIntegrationActions";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import type { TieMessageType } from "../../../common/records/administration/HospitalTieMessageConfig";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { SettingText } from "../SettingText";
import { showMessage } from "./showMessage";
import classes from "./TiEIntegrationComponent.module.css";

type CaseToSend = { caseId: string; msgType: TieMessageType };

/**
 * Without a case ID the dialog starts with its three actions disabled and T02 chosen.
 */
export const NO_CASE: CaseToSend = { caseId: "", msgType: "T02" };

/**
 * Plain strings serve as both label and value of the radios, which appear in this order.
 */
const TYPES: TieMessageType[] = ["T02", "T06"];

type SendCaseDialogProps = {
  hospitalId: Id;
  hospital: string;
  message: CaseToSend;
  /**
   * Gets the whole message each time, so a new case ID keeps the chosen type and a new type keeps
   * the ID.
   */
  onChange: (message: CaseToSend) => void;
  onClose: () => void;
  dispatch: Dispatch;
};

/** Sends the hospital the message about one of its cases, again or for the first time. */
export function SendCaseDialog(props: SendCaseDialogProps): ReactElement {
  const { hospitalId, hospital, message, onChange, onClose, dispatch } = props;
  const { caseId, msgType } = message;
  // Takes the flag and returns the click handler, so that send(true) in the footer does not send
  // while rendering. Case 77 with T06 for hospital 4 and the flag false is requested as
  // 77/T06/4/false.
  const send = (immediately: boolean) => () =>
    dispatch(TiEIntegrationActions.Actions.SendMessage({ caseId, msgType, hospitalId, immediately }));
  // Shared by the actions that need a case ID. Cancel is built apart from it, because it has to
  // work with an empty field too.
  const button = (label: string, onClick: () => void): ReactElement => (
    <Button disabled={!caseId} onClick={onClick}>
      {label}
    </Button>
  );
  return (
    <Dialog
      title={`Send Case (${hospital})`}
      onDismiss={onClose}
      onlyByKey
      className={classes.dialog}
      footer={
        <>
          <Button danger onClick={onClose}>
            Cancel
          </Button>
          {button("Show message", () => showMessage(dispatch, caseId, msgType))}
          {button("Send immediately", send(true))}
          {button("Save to send queue", send(false))}
        </>
      }
    >
      <div className={classes.form}>
        <SettingText
          label="Case ID"
          required
          value={caseId}
          onChange={(typed) => onChange({ ...message, caseId: typed })}
        />
        <FieldGroup label="Message type">
          <Radio.Group
            vertical
            options={TYPES}
            value={msgType}
            onChange={({ target }) => onChange({ ...message, msgType: target.value })}
          />
        </FieldGroup>
      </div>
    </Dialog>
  );
}
