import { quietly } from "../../../common/actions/attempt";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import type { CaseListEntry } from "../../../common/records/CaseRecord";
import type { MissingOutcomes } from "../../../common/reducers/messageList";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { fetchMessages } from "./fetchMessages";

const PAGE = 5;

const claimPrompt = placeOnScreen();

/** After sign-in the referrer is asked for the outcomes that finished cases still lack. */
export const missingOutcomeHandlers = {
  /** Takes the page's offset; the prompt shows itself when there is anything to ask. */
  async PromptingForCaseOutcomes(context: HandlerContext<MissingOutcomes>, offset: number | undefined): Promise<void> {
    const isLatest = claimPrompt();
    await quietly(context, async () => {
      const answer = await fetchMessages("missingOutcomes", offset ?? 0, PAGE, { global: false, training: null });
      const cases = answer.cases as CaseListEntry[];
      if (isLatest()) context.dispatchMe({ offset: offset ?? 0, cases, count: answer.count });
    });
  },

  CancelPromptForCaseOutcomes: SimpleAction(),
};
