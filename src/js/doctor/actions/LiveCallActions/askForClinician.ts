import { isAssistantDoctor } from "../../../common/utils/session/assistants";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import type { DoctorState } from "../../store";
import { LiveCallActions } from ".";

/** Who comes from the GP system has named none yet. Tells whether they are asked now: they make their choice again then. */
export function askForClinician(context: Pick<HandlerContext, "currentState" | "dispatch">): boolean {
  const state = context.currentState<DoctorState>();
  const clinicianId = state.getIn(["livecall", "assistantSearching", "selected"])?.get("id");
  // What a patient has answered stays with whoever asked.
  const isFromQuestion = state.getIn(["livecall", "newCall", "fromQuestion"]);
  if (!isAssistantDoctor(state.get("user")) || clinicianId || isFromQuestion) return false;
  context.dispatch(LiveCallActions.Actions.ToggleRecheckAssistantModal(true));
  return true;
}
