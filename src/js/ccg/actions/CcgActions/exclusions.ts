/*
 * Reads and saves the exclusions of the managed group. Both handlers send their request through
 * attempt and take undefined as the sign that it failed. Opening tells the store nothing until the
 * data is there, whereas saving announces the exclusions before it sends them.
 */
import { attempt } from "../../../common/actions/attempt";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { ownCcgAddress } from "../../utils/managedCcg";
import { tellSaved } from "./tellSaved";

type Exclusions = { exclusions: unknown; serviceIds: Id[]; callback?: () => void };

/** Which practices are offered which of the group's services. */
export const exclusionHandlers = {
  async StartConfiguringExclusions(context: HandlerContext<unknown>): Promise<void> {
    const address = `${ownCcgAddress(context)}/ccgPracticeExclusionData`;
    const data = await attempt(context, () => http.get(address));
    // An empty or null answer is still passed on; after a failure the action does not reach the
    // store.
    if (data !== undefined) await context.dispatchMe(data);
  },

  CancelConfiguringExclusions: SimpleAction(),

  async SaveExclusions(
    context: HandlerContext<unknown>,
    { exclusions, serviceIds, callback }: Exclusions,
  ): Promise<void> {
    context.dispatchMe(exclusions);
    const address = `${ownCcgAddress(context)}/updateServiceExclusions`;
    const answer = await attempt(context, () => http.postJson(address, { exclusions, serviceIds }));
    // After a failure neither the message nor the callback follows, so the caller can rely on the
    // callback meaning that the save succeeded.
    if (answer === undefined) return;
    await tellSaved();
    callback?.();
  },
};
