/*
 * Turns recorded audio into text through Google's speech service and keeps the page busy from the
 * end of the recording until the answer. Two waits follow each other: the first is on a promise
 * that only holds the busy state, the second on the request itself. `endHandOver`, shared by both
 * handlers, links them: the upload resolves what the completed recording left pending.
 */
import { reportFailure } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import { whileCancellable } from "../../../common/actions/whileBusy";
import { GOOGLE_SPEECH_API_V1_RECOGNIZE_URL } from "../../../common/utils/server/settings";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { uploadSpeechRecordingToGoogle } from "../../../platform/speechRecognition";

const NOT_RECOGNISED = "Sorry, we couldn't recognise your speech.";
const FAILED = "Sorry, there was an error processing your speech. Please try again later.";

/**
 * Does nothing until a recording has been completed; calling it again on a promise already
 * resolved has no effect.
 */
let endHandOver = (): void => {};

/** A dictated recording becomes text. */
export const dictationHandlers = {
  /** While the recording is handed over. */
  CompletedSpeechRecording(context: HandlerContext): void {
    // A hand-over that no upload followed would otherwise stay pending for good, as its resolver
    // is overwritten below.
    endHandOver();
    const handOver = new Promise<void>((resolve) => {
      endHandOver = resolve;
    });
    void whileCancellable(context, () => handOver);
  },

  /** Answers what was said; nothing when it was not understood, or the user would not wait. */
  async UploadSpeechRecording(context: HandlerContext, audio: string): Promise<string> {
    const { ShowAlert } = UIActions.Actions;
    context.dispatchMe();
    endHandOver();
    return whileCancellable(context, async (signal) => {
      try {
        const transcript = await uploadSpeechRecordingToGoogle(GOOGLE_SPEECH_API_V1_RECOGNIZE_URL, audio, signal);
        if (transcript === undefined) context.dispatch(ShowAlert(NOT_RECOGNISED));
        return transcript ?? "";
      } catch (error) {
        // A rejection after the user has cancelled is neither reported nor alerted, and just
        // yields the empty text.
        if (!signal.aborted) {
          reportFailure(error);
          context.dispatch(ShowAlert(FAILED));
        }
        return "";
      }
    });
  },
};
