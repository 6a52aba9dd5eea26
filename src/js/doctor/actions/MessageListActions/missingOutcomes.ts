import { loader } from "../../../common/actions/loader";
import { behind } from "../../../common/actions/whileBusy";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { MissingOutcomes } from "../../../common/reducers/messageList";
import { pauseInWriting } from "../../../common/utils/session/lastPress";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { DoctorState } from "../../store";
import { fetchMessages } from "./fetchMessages";

const PAGE = 5;

const loadCases = loader("missingOutcomes");

/** After sign-in the referrer is asked for the outcomes that finished cases still lack. */
export const missingOutcomeHandlers = {
  /** Takes the page's offset; the prompt shows itself when there is anything to ask. */
  async PromptingForCaseOutcomes(context: HandlerContext<MissingOutcomes>, offset: number | undefined): Promise<void> {
    const prompt = () => context.currentState<DoctorState>().get("messageList").get("missingOutcomesPrompt");
    const isRefresh = prompt().get("show");
    await loadCases(
      behind(context),
      { offset: offset ?? 0, max: PAGE },
      {
        async request(page) {
          const fetch = () =>
            fetchMessages("missingOutcomes", page.offset, page.max, { global: false, training: null });
          let answer = await fetch();
          // Meanwhile reports may have been read, and replies sent.
          while (!isRefresh && (await pauseInWriting())) answer = await fetch();
          return answer;
        },
        show({ cases = [], count = prompt().get("count") ?? 0 }, page) {
          // It was closed meanwhile.
          if (isRefresh && !prompt().get("show")) return;
          context.dispatchMe({ offset: page.offset, cases: cases as CaseListEntry[], count });
        },
      },
    );
  },

  CancelPromptForCaseOutcomes: SimpleAction(),
};
