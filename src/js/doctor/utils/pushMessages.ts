/*
 * Gives the referrer application's handlers for pushed messages, keyed by message type. Most of
 * them turn a message straight into an action. Dictation takes two messages: a transcript notes
 * which fields took the words, and a later recording uses that note to decide whether it belongs
 * to the case. News of a questionnaire refreshes the live call and also shows a notice with one
 * button.
 */
import { StatsActions } from "../../common/actions/StatsActions";
import { UserActions } from "../../common/actions/UserActions";
import type { Transcript } from "../../common/actions/UserActions/dictation";
import { showActionNotice } from "../../common/components/dialogs/showActionNotice";
import type { Id } from "../../common/records/people/UserRecord";
import { followLink } from "../../common/utils/pages/history";
import { path } from "../../common/utils/server/path";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { Fields } from "../../common/utils/store/persistent";
import { MessageListActions } from "../actions/MessageListActions";
import { isOfBuiltCase, noteDictation } from "./dictatedCase";

/** News of the questionnaire that a patient was sent. */
type QuestionnaireNews = { caseId: Id; patientName: string; nhsNumber: string };

/** What the referrer application does with each type of message that the server pushes to the user. */
export function pushMessages({ dispatch }: Pick<HandlerContext, "dispatch">) {
  const { EnableBookingInform, FetchStats } = StatsActions.Actions;
  const { NewFileNotification, RefetchPatientVideoCall, ResendPatientToAnswerQuestion, TranscribedSpeech } =
    UserActions.Actions;

  // The live call actions are loaded when a message first needs them; later calls get the same
  // module.
  const liveCallActions = async () => (await import("../actions/LiveCallActions")).LiveCallActions.Actions;
  const refreshLiveCall = async (news: Fields): Promise<void> => {
    const { RefreshLiveCall } = await liveCallActions();
    await dispatch(RefreshLiveCall(news));
  };

  return {
    call: refreshLiveCall,
    video: () => refreshLiveCall({ videocall: true }),
    // Both are dispatched at once, and the promise fails if either of them does.
    stats: () => Promise.all([dispatch(FetchStats()), dispatch(MessageListActions.Actions.LookForNewReport())]),
    bookingInform: () => dispatch(EnableBookingInform()),
    // The dispatch resolves to the fields that took the words, and these must be noted before the
    // recording's message is handled.
    transcribe: async (transcript: Transcript) => noteDictation(await dispatch(TranscribedSpeech(transcript))),
    /** Every page of the speaker hears of it. */
    recording: async (recording: { uuid: string }) => {
      // Asking also clears the note, so this may happen only once for each recording. It comes
      // before the import is awaited, so that a dictation arriving meanwhile is not counted with
      // this one.
      if (!isOfBuiltCase()) return;
      const { TranscribedRecording } = await liveCallActions();
      await dispatch(TranscribedRecording(recording));
    },
    newfile: () => dispatch(NewFileNotification()),
    virtualconsultation: () => dispatch(RefetchPatientVideoCall()),

    expired: (news: QuestionnaireNews & { id: Id }) => {
      // This is not awaited, so the notice appears without waiting for the refresh.
      refreshLiveCall(news);
      const { id, caseId, patientName, nhsNumber } = news;
      // The key is made from the case alone, so news of expiry and of completion share it: case 31
      // gives "questionnaire 31" for both.
      showActionNotice({
        key: `questionnaire ${caseId}`,
        text: `Link has timed out on the patient questionnaire (Case ID:${caseId}) for ${patientName} (${nhsNumber})`,
        icon: "fa-refresh",
        label: "Resend questionnaire link",
        onClick: () => dispatch(ResendPatientToAnswerQuestion({ id })),
      });
    },

    questionnaireCompleted: (news: QuestionnaireNews & { patientId: Id }) => {
      refreshLiveCall(news);
      const { patientId, caseId, patientName, nhsNumber } = news;
      showActionNotice({
        key: `questionnaire ${caseId}`,
        text: `Patient questionnaire (Case ID: ${caseId}) completed by ${patientName} (${nhsNumber})`,
        icon: "fa-file-text-o",
        label: "Go to questionnaire",
        // For patient "12/3" and case 31 this leads to "/patientsReport/12%2F3/31", where the
        // routes fetch the patient and open the report.
        onClick: () => followLink(path`/patientsReport/${patientId}/${caseId}`),
      });
    },
  };
}
