/*
 * Shows the window in which speech is recorded, either into a text area or for another device. The
 * recording itself belongs to useDictaphone; this component turns its state into the look of the
 * buttons, and presses and taps into start and stop. An error replaces the content and disables
 * dictating, while a notice stands above content that remains usable. The dictated text lives in
 * the text area alone and is read from there when it is copied or made into a letter.
 */
import { Alert } from "antd";
import { type ReactElement, useRef, useState } from "react";
import { notify } from "../../../actions/notify";
import { UserActions } from "../../../actions/UserActions";
import type { CommonState } from "../../../reducers/CommonState";
import { classNames } from "../../../utils/screen/styled";
import type { Dispatch } from "../../../utils/store/buildActions";
import { copyWithNotice } from "../../../utils/texts/copyWithNotice";
import { withoutInterimMarks } from "../../../utils/typing/interimMark";
import { RoundButton } from "../../DrawerButton/RoundButton";
import { MaximisedModal } from "../../dialogs/MaximisedModal";
import { useDictaphone } from "../Dictaphone/useDictaphone";
import { MaterialIcon } from "../MaterialIcon";
import { DeviceGuide } from "./DeviceGuide";
import classes from "./DictaphoneModal.module.css";

/** The text gathers in the window, or goes to the page that the person has open on another device. */
export type DictaphoneMode = "note" | "device";

type DictaphoneModalProps = {
  dispatch: Dispatch;
  user: CommonState["user"];
  mode: DictaphoneMode;
  nhsNumber?: string;
  onHide: () => void;
};

/** Records when asked to, for as long as it is open. */
export function DictaphoneModal({ dispatch, user, mode, nhsNumber, onHide }: DictaphoneModalProps): ReactElement {
  /** Why the last recording has ended, when nobody ended it. */
  const [notice, setNotice] = useState<string>();
  // An error means that dictation can't be used; a break-off arrives as a notice, after which one
  // can start again.
  const { error, recording, start, stop } = useDictaphone({ dispatch, onBreakOff: setNotice });
  /** The text was tapped once: many do it without wanting an end. */
  const [stopping, setStopping] = useState(false);
  // The text area is uncontrolled: React has no copy of the text, so this element is the one place
  // to read it from.
  const text = useRef<HTMLTextAreaElement>(null);
  const isNote = mode === "note";
  const canSendLetters = Boolean(user.get("canUseExperimentalFeatures"));
  // Read at the moment of a click, without the marks of words still being recognised. It is empty
  // when no text area is shown, as in device mode or after an error.
  const written = (): string => withoutInterimMarks(text.current?.value ?? "");

  // Both flags are cleared before the switch, whichever way it goes. A new recording so begins
  // without the old notice, and needs two taps again to be ended from the text.
  function toggleRecording(): void {
    setStopping(false);
    setNotice(undefined);
    if (recording) stop();
    else start();
  }
  // While recording, the first tap sets stopping and shows the hint; the second finds it set and
  // ends the recording through toggleRecording. When nothing is recorded a tap does nothing here,
  // so that it can place the caret for typing.
  async function tapText(): Promise<void> {
    if (!recording) return;
    if (stopping) {
      toggleRecording();
      return;
    }
    setStopping(true);
    await notify("info", "Tap again to stop dictation.");
  }
  // The letter is addressed by nhsNumber where the button was given one; otherwise the number goes
  // along as undefined.
  function createLetter(): void {
    dispatch(UserActions.Actions.ComposeLetter({ text: written(), correspondenceType: "EMAIL", nhsNumber }));
  }

  return (
    <MaximisedModal
      show
      dispatch={dispatch}
      onHide={onHide}
      title={isNote ? "Dictate a note" : "Use your phone as a dictaphone while using Vornalix on another device."}
      footer={
        <>
          <Action
            label="Copy text"
            icon="file_copy"
            hidden={!isNote}
            onClick={() => copyWithNotice(written(), "Text copied to clipboard")}
          />
          <Action
            label="Dictate"
            icon={recording ? "mic" : "mic_none"}
            className={classNames(classes.dictate, recording && classes.recording)}
            isPressed={recording}
            disabled={Boolean(error)}
            onClick={toggleRecording}
          />
          {canSendLetters ? (
            <Action
              label="Create letter"
              icon="mail_outline"
              hidden={!isNote}
              disabled={Boolean(error)}
              onClick={createLetter}
            />
          ) : (
            <Action label="Close" icon="close" onClick={onHide} />
          )}
        </>
      }
    >
      {error && <Alert type="error" className={classes.error} title={error} />}
      {!error && notice && <Alert type="warning" className={classes.error} title={notice} />}
      {!error && !isNote && <DeviceGuide recording={recording} />}
      {!error && isNote && (
        <div className={classes.note}>
          {canSendLetters && <p>to create and send a letter.</p>}
          <textarea
            ref={text}
            aria-label="Dictate a note"
            className={classNames("transcription-preview", classes.text)}
            readOnly={recording}
            onClick={tapText}
          />
        </div>
      )}
    </MaximisedModal>
  );
}

type ActionProps = {
  label: string;
  icon: string;
  className?: string;
  /** It keeps its place. */
  hidden?: boolean;
  /**
   * Given by "Dictate" alone, as the other actions have no state to switch between.
   */
  isPressed?: boolean;
  disabled?: boolean;
  onClick: () => void;
};

/**
 * The button is named by aria-label, so the visible caption is hidden from screen readers, which
 * would otherwise read it twice. What is not picked out here, such as disabled and onClick, goes
 * to the button unchanged.
 */
function Action({ label, icon, hidden = false, isPressed, ...button }: ActionProps): ReactElement {
  return (
    <div className={classNames(classes.action, hidden && classes.hidden)}>
      <RoundButton {...button} aria-label={label} aria-pressed={isPressed}>
        <MaterialIcon name={icon} />
      </RoundButton>
      <span aria-hidden="true">{label}</span>
    </div>
  );
}
