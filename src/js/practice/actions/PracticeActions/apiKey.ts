/*
 * Reads the key with which other systems refer, and replaces it. Both handlers announce themselves
 * with dispatchMe before they ask the server, and what FetchApiKey learns reaches the state
 * through FetchedApiKey.
 */
import { changesTo } from "../../../common/actions/changesTo";
import { loader } from "../../../common/actions/loader";
import type { ApiKey } from "../../../common/records/practices/ApiKey";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { PracticeActions } from ".";

const loadKey = loader("apiKey");
/**
 * Given as a function, so that FetchApiKey is looked up when it is needed and not while this
 * module loads.
 */
const { change } = changesTo((): DeferredAction<unknown> => PracticeActions.Actions.FetchApiKey());

/** With which other systems refer in the practice's name. */
export const apiKeyHandlers = {
  async FetchApiKey(context: HandlerContext): Promise<void> {
    context.dispatchMe();
    await loadKey(
      context,
      {},
      {
        request: () => http.get<ApiKey>("/referral/apiKey"),
        // An answer without an id means that there is no key and becomes null. An id without a key
        // is kept, as { id, apiKey: null }.
        show: ({ id, apiKey = null }) =>
          context.dispatch(PracticeActions.Actions.FetchedApiKey(id === undefined ? null : { id, apiKey })),
      },
    );
  },

  FetchedApiKey: SimpleAction<ApiKey | null>(),

  /** From then on the former key opens nothing. */
  async UpdateApiKey(context: HandlerContext, { id, apiKey }: { id: ApiKey["id"]; apiKey: string }): Promise<void> {
    context.dispatchMe();
    await change(context, () => http.get(path`/referral/${id}/updateApiKey/${apiKey}`));
  },
};
