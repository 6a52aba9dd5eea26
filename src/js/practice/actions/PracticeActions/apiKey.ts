import { attempt } from "../../../common/actions/attempt";
import { loader } from "../../../common/actions/loader";
import type { ApiKey } from "../../../common/records/practices/ApiKey";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { PracticeActions } from ".";

const loadKey = loader("apiKey");

/** With which other systems refer in the practice's name. */
export const apiKeyHandlers = {
  async FetchApiKey(context: HandlerContext): Promise<void> {
    context.dispatchMe();
    await loadKey(
      context,
      {},
      {
        request: () => http.get<ApiKey>("/referral/apiKey"),
        show: ({ id, apiKey = null }) =>
          context.dispatch(PracticeActions.Actions.FetchedApiKey(id === undefined ? null : { id, apiKey })),
      },
    );
  },

  FetchedApiKey: SimpleAction<ApiKey | null>(),

  /** From then on the former key opens nothing. */
  async UpdateApiKey(context: HandlerContext, { id, apiKey }: { id: ApiKey["id"]; apiKey: string }): Promise<void> {
    context.dispatchMe();
    const answer = await attempt(context, () => http.get(path`/referral/${id}/updateApiKey/${apiKey}`));
    if (answer !== undefined) await context.dispatch(PracticeActions.Actions.FetchApiKey());
  },
};
