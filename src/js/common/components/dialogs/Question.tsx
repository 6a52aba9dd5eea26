/*
 * Draws one question from its options and reports the answer by dispatching HideConfirmation. With
 * a statement to tick, the answer is the state of the box; without one it is plain yes or no. The
 * cancel button and dismissing the dialog take the same path, so both give the same answer. Parts
 * whose option is missing are left out.
 */
import { Button } from "antd";
import { isValidElement, type ReactElement, useState } from "react";
import { UIActions } from "../../actions/UIActions";
import type { ConfirmationOptions } from "../../records/dialogs";
import type { Dispatch } from "../../utils/store/buildActions";
import type { Message } from "../../utils/texts/markup";
import classes from "../Confirmation.module.css";
import { Checkbox } from "../controls/Checkbox";
import { SupportTip } from "../controls/SupportTip";
import { TextLink } from "../controls/TextLink";
import { Thumbnails } from "../files/Thumbnails";
import { PatientContactInfo } from "../patients/PatientContactInfo";
import { PatientInfo } from "../patients/PatientInfo";
import { PatientInfoHeader } from "../patients/PatientInfoHeader";
import { PatientStrip } from "../patients/PatientStrip";
import { Dialog, FOCUS_FIRST } from "./Dialog";
import { MessageParagraph } from "./MessageParagraph";

const { HideConfirmation } = UIActions.Actions;

type QuestionProps = { options: ConfirmationOptions; dispatch: Dispatch };

export function Question({ options, dispatch }: QuestionProps): ReactElement {
  const { boolean: statement, defaultChecked = false, patientTopInfo: topPatient } = options;
  // Read at mounting only: later changes of the option don't move the tick. A missing default
  // counts as false and leaves the box empty.
  const [checked, setChecked] = useState(defaultChecked !== false);

  const accept = (): void => {
    // With a statement, accepting sends true or false for the box, so false here still means that
    // the question was accepted.
    dispatch(HideConfirmation(statement ? checked : true));
  };
  const cancel = (): void => {
    // Null keeps a cancelled statement apart from one accepted with an empty box. A plain question
    // has no such clash, and false is its no.
    dispatch(HideConfirmation(statement ? null : false));
  };

  // Title and labels fall back on empty strings too, not only on missing ones: an okLabel of ""
  // shows "Yes".
  return (
    <Dialog
      title={
        <>
          {options.title || "Vornalix"}
          {options.showTip && <SupportTip />}
        </>
      }
      size={options.modalBsSize}
      onDismiss={cancel}
      footer={
        <>
          {!options.hideCancel && (
            <Button danger onClick={cancel}>
              {options.cancelLabel || "No"}
            </Button>
          )}
          <Button
            type={options.okStyle === "default" ? "default" : "primary"}
            danger={options.okStyle === "danger"}
            {...FOCUS_FIRST}
            onClick={accept}
          >
            {options.okLabel || "Yes"}
          </Button>
        </>
      }
    >
      {topPatient && (
        <PatientInfoHeader>
          <PatientStrip {...topPatient} />
        </PatientInfoHeader>
      )}
      <div className={classes.body}>
        {options.patient && <PatientInfo {...options.patient} />}
        {topPatient?.practice && <PatientContactInfo practice={topPatient.practice} dispatch={dispatch} />}
        {options.linkMessage && <LinkMessage {...options.linkMessage} />}
        {options.displayComponent}
        <QuestionText message={options.message} centred={!statement} />
        {statement && (
          <Checkbox
            className={classes.statement}
            checked={checked}
            onChange={(event) => setChecked(event.target.checked)}
          >
            {statement}
          </Checkbox>
        )}
        {options.note && <p>{options.note}</p>}
        {options.files && <Thumbnails files={options.files} />}
      </div>
    </Dialog>
  );
}

/**
 * A ready element is shown as it is; anything else goes through MessageParagraph as markup, which
 * also handles its links.
 */
function QuestionText({
  message,
  centred,
}: {
  message?: Message | ReactElement;
  centred: boolean;
}): ReactElement | null {
  if (!message) return null;
  if (isValidElement(message)) return <div className={centred ? "text-center" : "text-left"}>{message}</div>;
  return (
    <div className={classes.message}>
      <MessageParagraph message={message as Message} centred={centred} />
    </div>
  );
}

function LinkMessage({ msg, linkMsg, onBtnClick }: NonNullable<ConfirmationOptions["linkMessage"]>): ReactElement {
  // "Call us now" with the link "us" gives "Call " and " now" around the link. Only the first two
  // pieces are drawn, so linkMsg should occur in msg exactly once.
  const [before, after] = msg.split(linkMsg);
  return (
    <p className={classes.linkMessage}>
      {before}
      <TextLink onClick={onBtnClick}>{linkMsg}</TextLink>
      {after}
    </p>
  );
}
