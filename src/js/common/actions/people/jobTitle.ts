import type { AlertOptions, PromptOptions } from "../../records/dialogs";
import type { DeferredAction, HandlerContext } from "../../utils/store/buildActions";
import { notCompleted } from "../attempt";
import { prompted } from "../prompted";

/** `onRefused`: once the user has read that it was not saved. */
export type NewTitle = { introduction: string; onRefused?: () => void };

const QUESTION = { message: "Please enter the user's new job title" };

/** Asks for somebody's new title. After a refusal it stands there as it was typed. */
export async function changeJobTitle(
  context: Pick<HandlerContext, "dispatch">,
  title: string,
  save: (change: NewTitle) => DeferredAction<unknown>,
  question: Pick<PromptOptions, "title" | "message"> = QUESTION,
  typed = title,
): Promise<void> {
  const introduction = await prompted(context, { ...question, text: true, input: typed });
  if (typeof introduction !== "string" || !introduction.trim() || introduction === title) return;
  const onRefused = (): unknown => changeJobTitle(context, title, save, question, introduction);
  await context.dispatch(save({ introduction, onRefused }));
}

export function notCompletedThen(callback?: () => void) {
  return (error: unknown): AlertOptions | undefined => {
    const message = notCompleted(error);
    return message ? { message, callback } : undefined;
  };
}
