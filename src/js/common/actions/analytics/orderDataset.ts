import { http } from "../../utils/server/http";
import { mustBeConfirmed } from "../../utils/server/mustSucceed";
import type { HandlerContext } from "../../utils/store/buildActions";
import { attempt, reasonOf } from "../attempt";
import { choiceOf, type FigureSource } from "./figures";
import { tellOrdered } from "./tellOrdered";

/** All cases of the table, in a file that comes by e-mail. `options`: what the file holds beside them. */
export async function orderDataset(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  source: FigureSource,
  options: Record<string, boolean>,
): Promise<void> {
  const choice = choiceOf(source, context);
  if (!choice) return;
  const { own, days, filter, ids } = choice;
  const order = { ...filter, ...days, ...options, [source.idsField]: ids.join(",") };
  const answer = await attempt(
    context,
    async () => mustBeConfirmed(await http.post(`${own}/casesReport`, order)),
    reasonOf,
  );
  if (answer) await tellOrdered();
}
