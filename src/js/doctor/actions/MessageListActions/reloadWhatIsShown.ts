import type { CommonState } from "../../../common/reducers/CommonState";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { MessageListActions } from ".";
import type { CaseListsState } from "./lists";

/** The case may have been listed in one of several places; nobody waits for the list. */
export async function reloadWhatIsShown({ currentState, dispatch }: HandlerContext): Promise<void> {
  const { RefreshMessages } = MessageListActions.Actions;
  const lists = currentState<CommonState & Partial<CaseListsState>>().get("messageList");
  // The practice's page has others, and reloads them itself.
  if (!lists) return;
  // A case list that is opened from the sidebar leaves the former address as it was.
  const isListShown = lists.get("period") !== null;
  if (window.location.hash.includes("patients") && !isListShown) {
    const { PatientListActions } = await import("../PatientListActions");
    await dispatch(PatientListActions.Actions.RefetchPatientConsultations());
  } else {
    await dispatch(RefreshMessages());
  }
}
