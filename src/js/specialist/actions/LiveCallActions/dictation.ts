import { reportFailure } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import type { HandlerContext } from "../../../common/utils/buildActions";
import { GOOGLE_SPEECH_API_V1_RECOGNIZE_URL } from "../../../common/utils/settings";
import { uploadSpeechRecordingToGoogle } from "../../../platform/speechRecognition";

const NOT_RECOGNISED = "Sorry, we couldn't recognise your speech.";
const FAILED = "Sorry, there was an error processing your speech. Please try again later.";

/** A dictated recording becomes text. */
export const dictationHandlers = {
  /** While the recording is handed over. */
  CompletedSpeechRecording({ dispatch }: HandlerContext): void {
    dispatch(UIActions.Actions.CancellableBusy());
  },

  /** Answers what was said; nothing when it was not understood, or the user would not wait. */
  async UploadSpeechRecording({ dispatch, dispatchMe }: HandlerContext, audio: string): Promise<string> {
    const { CancellableBusy, NotBusy, ShowAlert } = UIActions.Actions;
    const abort = new AbortController();
    dispatchMe();
    dispatch(CancellableBusy(() => abort.abort()));
    try {
      const transcript = await uploadSpeechRecordingToGoogle(GOOGLE_SPEECH_API_V1_RECOGNIZE_URL, audio, abort.signal);
      dispatch(NotBusy());
      if (transcript === undefined) dispatch(ShowAlert(NOT_RECOGNISED));
      return transcript ?? "";
    } catch (error) {
      if (!abort.signal.aborted) {
        reportFailure(error);
        dispatch(ShowAlert(FAILED));
      }
      dispatch(NotBusy());
      return "";
    }
  },
};
