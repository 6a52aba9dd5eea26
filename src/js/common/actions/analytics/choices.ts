import type { AnalyticsState, ReportingPeriod } from "../../reducers/analytics";
import type { DeferredAction, HandlerContext } from "../../utils/buildActions";
import type { Holding } from "../../utils/holding";
import { isWhole } from "../../utils/reportingPeriod";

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

    async choosePeriod(
      context: HandlerContext<Partial<ReportingPeriod>>,
      change: Partial<ReportingPeriod>,
    ): Promise<void> {
      context.dispatchMe(change);
      if (isWhole(lookOf(context).get("period"))) await context.dispatch(fetch());
    },
  };
}
