/*
 * Shows a letter or text message while it is written, checked and sent. A plain copy of the opened
 * letter starts the draft; from then on the draft holds what the user changes, and the recipient
 * panel and the preview both work on it. Download hands the draft over at once, whereas Send waits
 * for dictation to end and for the user's confirmation before it dispatches. The buttons that lead
 * out share one closing function, which is told about unsent text.
 */
import { Alert, Button } from "antd";
import { type ReactElement, useRef, useState } from "react";
import { confirmed } from "../../../actions/confirmed";
import { UserActions } from "../../../actions/UserActions";
import type { Letter as LetterRecord } from "../../../actions/UserActions/letters";
import { finishDictation } from "../../../actions/UserActions/writeTranscript";
import type { PdsPatient } from "../../../records/patients/PdsPatient";
import type { Id } from "../../../records/people/UserRecord";
import type { UserState } from "../../../reducers/user";
import type { Letterhead } from "../../../utils/cases/letterhead";
import { withoutRestrictedAddress } from "../../../utils/cases/shownAddress";
import { useStepBack } from "../../../utils/pages/useStepBack";
import { useIdentityKey } from "../../../utils/screen/useIdentityKey";
import { useIsShown } from "../../../utils/screen/useIsShown";
import type { Dispatch } from "../../../utils/store/buildActions";
import { type Persistent, plain } from "../../../utils/store/persistent";
import { useUnsavedWork } from "../../../utils/typing/useUnsavedWork";
import { CustomTooltip } from "../../controls/CustomTooltip";
import { MaterialIcon } from "../../controls/MaterialIcon";
import { MaximisedModal } from "../../dialogs/MaximisedModal";
import { EditableBody, Letter, LetterContainer } from "../Letter";
import { PatientBanner } from "../PatientBanner";
import { PatientInSight } from "../PatientBanner/PatientInSight";
import { PatientInfoHeader } from "../PatientInfoHeader";
import { bodyOf, copiesPatient, invalidForDownload, invalidInput } from "./letterDraft";
import { RecipientPanel } from "./RecipientPanel";
import classes from "./SendLetter.module.css";
import { sendQuestion } from "./sendQuestion";
import { useLetterDraft } from "./useLetterDraft";

type SendLetterModalProps = {
  letter: NonNullable<UserState["letter"]>;
  sender: Letterhead;
  /** The call that goes on meanwhile, on the page that the letter covers. */
  liveCall?: Id;
  onHide: () => void;
  dispatch: Dispatch;
};

/** Where a clinician writes a letter or a text message about a patient and sends it. */
export function SendLetterModal(props: SendLetterModalProps): ReactElement {
  // Nothing that was written about one patient stays when the next one's letter opens.
  return <Composer key={useIdentityKey(props.letter)} {...props} />;
}

function Composer({ letter: opened, sender, liveCall, onHide, dispatch }: SendLetterModalProps): ReactElement {
  // The restricted address has to go before the draft is started, because startDraft copies the
  // patient's address into the recipient. The initialiser runs once, so the letter stays the same
  // object for as long as this component lives.
  const [letter] = useState(() => withoutRestricted(plain<LetterRecord>(opened)));
  // The call that was already going on when the letter was opened. The notice in the footer
  // appears only for another one: opened during call 7, it stays away while liveCall is 7 and
  // shows up when that becomes 9.
  const [knownCall] = useState(liveCall);
  const controls = useLetterDraft(letter, dispatch);
  const { draft, change } = controls;
  const isShown = useIsShown();
  const isSms = letter.correspondenceType === "SMS";
  // Runs ahead of the state: send still sees the draft of the render in which it was clicked,
  // without any text that arrives while it waits. Text has to be changed through changeText, or
  // this would keep an older version.
  const latestText = useRef(draft.text);
  function changeText(text: string): void {
    latestText.current = text;
    change({ text });
  }
  // Compared with the text the letter was opened with, so taking one's additions out again counts
  // as nothing written, and so does a change of the recipients alone.
  const isWritten = draft.text !== letter.text;
  const close = useUnsavedWork(
    onHide,
    isWritten && {
      name: `letter ${letter.patient.id}`,
      loss: `Your ${isSms ? "text message" : "letter"} has not been sent.`,
    },
  );
  // Whoever has written something is asked before the page below is left.
  useStepBack(onHide, !isWritten);

  async function send(): Promise<void> {
    // Either wait may outlast this screen, so isShown is asked after both of them. If
    // finishDictation answers false, no question appears and nothing is sent.
    if (!(await finishDictation(dispatch, () => true)) || !isShown()) return;
    const written = { ...draft, text: latestText.current };
    // Question and body come from the same written draft, and the body is built before the
    // question is put, so what goes out is what was confirmed, even if the draft changes
    // meanwhile.
    const body = bodyOf(written, letter);
    const isMeant = await confirmed({ dispatch }, { message: sendQuestion(letter, written, sender) });
    if (isMeant && isShown()) dispatch(UserActions.Actions.SendLetter(body));
  }
  // Neither waits nor asks. The recipients in the body may be empty here, since
  // invalidForDownload, which enables the button, disregards them.
  function download(): void {
    dispatch(UserActions.Actions.DownloadLetter(bodyOf(draft, letter)));
  }

  return (
    <MaximisedModal
      show
      onHide={close}
      onlyByButton
      title={`Create and send ${isSms ? "a text message" : "a letter"} regarding this patient:`}
      footer={
        <>
          {liveCall !== undefined && liveCall !== knownCall && (
            <Alert
              type="info"
              showIcon
              className={classes.liveCall}
              title="A live call has started. It is on the page behind this one."
              action={<Button onClick={close}>Go to the call</Button>}
            />
          )}
          <Button danger icon={<i className="fa fa-chevron-left" aria-hidden="true" />} onClick={close}>
            Back
          </Button>
          {!isSms && (
            <CustomTooltip title="Download the letter as a PDF document">
              <Button
                icon={<i className="fa fa-download" aria-hidden="true" />}
                disabled={invalidForDownload(draft) !== undefined}
                onClick={download}
              >
                Download
              </Button>
            </CustomTooltip>
          )}
          <CustomTooltip title="Send the message to the selected recipient(s)">
            <Button
              type="primary"
              icon={<MaterialIcon name="send" />}
              disabled={invalidInput(draft) !== undefined}
              onClick={send}
            >
              Send
            </Button>
          </CustomTooltip>
        </>
      }
    >
      <div className={classes.composer}>
        <PatientInSight {...letter.patient} type={letter.patient.patient.type} />
        <PatientInfoHeader>
          <PatientBanner patient={opened.get("patient") as Persistent<PdsPatient>} dispatch={dispatch} />
        </PatientInfoHeader>
        <RecipientPanel type={letter.correspondenceType} controls={controls} dispatch={dispatch} />
        {isSms ? (
          <LetterContainer className={classes.textMessage}>
            <EditableBody
              aria-label="Text message"
              placeholder="Type text message here..."
              text={draft.text}
              onChange={changeText}
            />
          </LetterContainer>
        ) : (
          <Letter
            sender={sender}
            recipient={draft.recipient}
            patient={letter.patient}
            text={draft.text}
            ccPatient={copiesPatient(draft)}
            ccGP={draft.ccGP}
            ccGPName={draft.ccGPName}
            onChange={changeText}
          />
        )}
      </div>
    </MaximisedModal>
  );
}

/** Nor where the practice is, which lies near by. */
function withoutRestricted(letter: LetterRecord): LetterRecord {
  const patient = withoutRestrictedAddress(letter.patient);
  // The same object back is taken to mean that nothing was withheld, and then the practice may
  // stay as well.
  if (patient === letter.patient) return letter;
  // Without this code findRegisteredPractice in the draft hook returns before it searches, so
  // neither the addressee nor the copy to the GP is filled in with that practice.
  return { ...letter, patient: { ...patient, registeredPracticeOdsCode: undefined } };
}
