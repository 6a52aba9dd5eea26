import { attempt } from "../../common/actions/attempt";
import type { ConsultationOption } from "../../common/records/cases/ConsultationOption";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { claimWizard } from "./caseInWizard";
import { LiveCallActions } from "./LiveCallActions";
import { builtCase } from "./LiveCallActions/builtCase";
import { ifNoLongerOffered, NoLongerOffered, refusalText, whileOffered } from "./whileOffered";

let isCreating = (): boolean => false;

/**
 * Creates the case that is being built. If its service no longer takes this way of contact, its referrer is led back
 * to the others; null needs no asking. Another click must not create it twice, however long the first one takes.
 * Meanwhile another case may follow.
 */
export async function createOnce<Created>(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  option: ConsultationOption | null,
  request: (isSameCase: () => boolean) => Promise<Created>,
  wordsOn: (error: unknown) => string,
): Promise<Created | undefined> {
  if (isCreating()) return undefined;
  const isSameCase = claimWizard.join();
  isCreating = isSameCase;
  const built = builtCase(context);
  const create = () => request(isSameCase);
  const answer = await attempt(
    context,
    () => (option ? whileOffered([option], built, create).catch(ifNoLongerOffered) : create()),
    (error) => (isSameCase() ? refusalText(error, wordsOn(error)) : undefined),
  ).finally(() => {
    if (isCreating === isSameCase) isCreating = () => false;
  });
  if (!isSameCase()) return undefined;
  if (!(answer instanceof NoLongerOffered)) return answer;
  await context.dispatch(LiveCallActions.Actions.OfferAgain(answer.offer));
  return undefined;
}
