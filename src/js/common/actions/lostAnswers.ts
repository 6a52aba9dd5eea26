import { formEncode } from "../utils/server/formEncode";
import { isLost } from "../utils/server/http";
import type { HandlerContext } from "../utils/store/buildActions";
import type { WorkName } from "../utils/typing/unsavedWork";
import { faultOf, notCompleted, reportFailure } from "./attempt";
import { Finding } from "./Finding";
import { textNamed } from "./TextState";
import { refuseText, type WrittenText } from "./unsavedTexts";

/** Nobody can say how it has ended. */
export class UnclearEnd extends Finding {}

/**
 * What is sent and gets no answer may have arrived all the same, and would be refused a second time. Found there, it
 * counts as sent, unless its text was changed since: then it stays, for its writer to copy, and nothing comes back.
 * `find` gives what stands for the answer, or nothing while the server has only the draft.
 */
export async function pastLostAnswer<Answer>(
  context: Pick<HandlerContext, "dispatch">,
  { name, fields }: WrittenText,
  send: () => Promise<Answer>,
  find: () => Promise<Answer | undefined>,
): Promise<Answer | undefined> {
  const { unanswered } = textNamed(name);
  const text = formEncode(fields);
  try {
    const answer = await send();
    unanswered.clear();
    return answer;
  } catch (error) {
    if (isLost(error)) unanswered.add(text);
    if (unanswered.size === 0) throw error;
    reportFailure(error);
    const found = await find().catch((reason: unknown) => {
      reportFailure(reason);
      throw new UnclearEnd(unknown(name));
    });
    if (!found) throw error;
    const isUnchanged = [...unanswered].every((sent) => sent === text);
    unanswered.clear();
    if (isUnchanged) return found;
    refuseText(context, name);
    return undefined;
  }
}

/** For words that only the server's own answer can make true. */
export const ifRefused =
  (text: string) =>
  (error: unknown): string | undefined =>
    isLost(error) ? notCompleted(error) : text;

/** For what the server sends as often as it is told to. `look`: what its sender can do to find out. */
export const perhapsSent = (look = "make sure that it has not arrived"): string =>
  `No answer came: it may have been sent, or not. Please ${look} before you send it again.`;

/** Of an invitation, or a request, which may have arrived all the same. */
export const notSent = (error: unknown): string | undefined => (isLost(error) ? perhapsSent() : faultOf(error));

const unknown = (name: WorkName): string =>
  `The connection was lost while ${name} was being sent: it may have arrived, or not. Please send it again once you are connected. It will not arrive twice.`;
