import { whileBusy } from "../../../common/actions/whileBusy";
import type { ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { persist } from "../../../common/utils/store/persistent";
import { isLive, openCase } from "../openCase";
import { LiveCallActions } from ".";

/**
 * `clear`: what was written so far doesn't fit the outcome's form. `skipTip`: nothing was written. `redirectOutcome`:
 * it passes the case on to another service.
 */
export type ChosenOutcome = ReportOutcome & { clear?: boolean; skipTip?: boolean; redirectOutcome?: boolean };

type Context = HandlerContext<ChosenOutcome>;

/** What comes of the case. Where that is another service, it is chosen only once its place there is. */
export const outcomeHandlers = {
  async OutcomeValueChanged(context: Context, outcome: ChosenOutcome): Promise<void> {
    const { ReassigningCase, ReassigningOutcome, ReassignmentChanged, ReassignOutcome } = LiveCallActions.Actions;
    const { dispatch, dispatchMe } = context;
    const call = openCase(context);
    if (!call) return;
    if (outcome.id === "reassign") {
      const choose = ReassigningCase({
        call,
        skipTip: outcome.skipTip,
        callback: (choice) => {
          if (!choice) return;
          dispatchMe(outcome);
          dispatch(ReassignmentChanged(choice));
        },
      });
      await dispatch(choose);
    } else if (outcome.redirectOutcome) {
      const choose = ReassigningOutcome({
        call,
        outcome: persist<ReportOutcome>(outcome),
        skipTip: outcome.skipTip,
        callback: (choice) => {
          if (!choice?.departmentId) return keepOutcome(context, outcome);
          dispatchMe(outcome);
          dispatch(ReassignOutcome({ ...choice, isIntermediateCase: true }));
        },
      });
      dispatch(choose);
    } else {
      await keepOutcome(context, outcome);
    }
  },
};

/** The server knows which form the case shows with it. */
async function keepOutcome(context: Context, outcome: ChosenOutcome): Promise<void> {
  const { SaveDraftNow, StartCompleteReport } = LiveCallActions.Actions;
  context.dispatchMe(outcome);
  const call = openCase(context);
  if (!call) return;
  // Opened anew, a live call would be cut.
  const isKept = call.get("type") === "CALL" || isLive(context);
  const reload = () => isKept || context.dispatch(StartCompleteReport({ id: call.get("id") }));
  await whileBusy(context, () => context.dispatch(SaveDraftNow(reload)));
}
