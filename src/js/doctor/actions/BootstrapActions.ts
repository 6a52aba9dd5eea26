import { reportFailure } from "../../common/actions/attempt";
import { bootstrapActions } from "../../common/actions/bootstrapActions";
import { StatsActions } from "../../common/actions/StatsActions";
import type { DoctorState } from "../store";
import { pushMessages } from "../utils/pushMessages";
import { LiveCallActions } from "./LiveCallActions";
import { MessageListActions } from "./MessageListActions";
import { PatientListActions } from "./PatientListActions";
import { rereadDraft } from "./rereadDraft";
import { showSidebar } from "./showSidebar";

const { CurrentBooking, FetchStats } = StatsActions.Actions;

/** What the referrer application needs once it knows who is signed in. */
export const BootstrapActions = bootstrapActions({
  reread(context) {
    const { EditDraftConsultation } = LiveCallActions.Actions;
    return rereadDraft(context, (id) => context.dispatch(EditDraftConsultation(id)));
  },

  begin: showSidebar,

  messages: pushMessages,

  /** The live case, which may take the screen; then the counters, which a case list on the screen brings along. */
  async catchUp({ currentState, dispatch }, isStart) {
    const { LookForNewReport, RefreshMessages } = MessageListActions.Actions;
    const { RefreshLiveCall } = LiveCallActions.Actions;
    const showsCase = (): boolean => currentState<DoctorState>().getIn(["livecall", "livecall"]);
    if (!isStart || showsCase()) await dispatch(RefreshLiveCall({ skipRefreshStats: true }));

    const isListShown = !showsCase() && currentState<DoctorState>().get("messageList").get("period");
    if (isListShown) await dispatch(RefreshMessages({ noBusy: true }));
    else await dispatch(FetchStats()).catch(reportFailure);
    if (!isStart) {
      dispatch(LookForNewReport());
      await dispatch(PatientListActions.Actions.RefetchPatientConsultations());
    }
    // The live channel brings the answer, and hears its topics only a moment after it has opened.
    await dispatch(CurrentBooking()).catch(reportFailure);
  },
});
