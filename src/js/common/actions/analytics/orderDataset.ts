import type { HandlerContext } from "../../utils/buildActions";
import { http } from "../../utils/http";
import { Refusal } from "../../utils/mustSucceed";
import { attempt, reasonOf } from "../attempt";
import { choiceOf, type FigureSource } from "./figures";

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
    async () => {
      const answer = await http.post<{ success?: boolean; message?: string }>(`${own}/casesReport`, order);
      if (!answer.success) throw new Refusal(answer);
      return answer;
    },
    reasonOf,
  );
  if (!answer) return;
  const { message } = await import("../../toasts");
  message.success("The report is being generated. You will be notified by e-mail when it's ready for download.");
}
