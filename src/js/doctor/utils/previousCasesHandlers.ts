import type { Dispatch } from "../../common/utils/store/buildActions";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";
import type { PreviousCasesHandlers } from "../components/cases/PreviousCases";

/** What the list of earlier cases reports, as the actions that send them along or open them. */
export function previousCasesHandlers(dispatch: Dispatch): PreviousCasesHandlers {
  const { SharePreviousConsultation, UnsharePreviousConsultation } = LiveCallActions.Actions;
  return {
    onSelectPreviousConsultation(id, shared, path) {
      dispatch(shared ? SharePreviousConsultation({ id, path }) : UnsharePreviousConsultation({ id, path }));
    },
    onReadReport(call) {
      dispatch(MessageListActions.Actions.ReadReport(call));
    },
  };
}
