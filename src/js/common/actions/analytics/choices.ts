import type { AnalyticsState, ReportingPeriod } from "../../reducers/analytics";
import type { DeferredAction, HandlerContext } from "../../utils/store/buildActions";
import type { Holding } from "../../utils/store/holding";
import { isWhole } from "../../utils/times/reportingPeriod";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;
type Choose<Choice> = (context: HandlerContext<Choice>, choice: Choice) => Promise<void>;

/** What a manager chooses to look at, with the open tab's figures following at once. */
export function choicesOf(
  fetch: () => DeferredAction<unknown>,
  lookOf: (context: Context) => Holding<Pick<AnalyticsState<unknown, unknown>, "period">>,
) {
  function choosing<Choice>(): Choose<Choice> {
    return async (context, choice) => {
      context.dispatchMe(choice);
      await context.dispatch(fetch());
    };
  }
  return {
    choosing,

    /** Hears of every keystroke: one that changes no day, or leaves one half typed, asks for nothing. */
    async choosePeriod(
      context: HandlerContext<Partial<ReportingPeriod>>,
      change: Partial<ReportingPeriod>,
    ): Promise<void> {
      if (Object.keys(change).length === 0) return;
      context.dispatchMe(change);
      if (isWhole(lookOf(context).get("period"))) await context.dispatch(fetch());
    },
  };
}
