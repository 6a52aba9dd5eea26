/*
 * Shows the steps for dictating from a phone into another device and, while recording, a prompt
 * that changes from one phrase to the next.
 */
import { type ReactElement, useEffect, useState } from "react";
import { LISTENING_PROMPT_PHRASE, SPEECH_PROMPT_PHRASE } from "../../../actions/UserActions/writeTranscript";
import classes from "./DictaphoneModal.module.css";

/**
 * Milliseconds for which the first phrase stands.
 */
const TIME_TO_BEGIN = 1500;

/** How the phone becomes the dictaphone of another device. */
export function DeviceGuide({ recording }: { recording: boolean }): ReactElement {
  return (
    <div className={classes.guide}>
      <ol>
        <li>Sign in to Vornalix on another device.</li>
        <li>Place your cursor into any text input box.</li>
        <li>Press record button below and start dictation.</li>
        <li>Transcript will automatically appear in the selected input box.</li>
      </ol>
      {recording && <SpeechPrompt />}
    </div>
  );
}

/**
 * Mounted only while recording, so each new recording begins with the first phrase again.
 */
function SpeechPrompt(): ReactElement {
  const [phrase, setPhrase] = useState(SPEECH_PROMPT_PHRASE);
  useEffect(() => {
    const timer = setTimeout(() => setPhrase(LISTENING_PROMPT_PHRASE), TIME_TO_BEGIN);
    // A recording that ends before the phrase has changed takes its timer with it.
    return () => clearTimeout(timer);
  }, []);
  return (
    <p role="status" className={classes.prompt}>
      {phrase}
    </p>
  );
}
