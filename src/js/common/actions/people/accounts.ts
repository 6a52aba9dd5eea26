/*
 * Builds the account actions for one kind of organisation, which supplies its address, its refetch
 * and a way to read its current people. Each handler wraps its request in a function and hands it
 * to the shared `change`, along with what is to follow or how a failure is worded. Unlocking goes
 * to the organisation's own address, the other two to addresses that need only the user's id.
 */
import type { Id } from "../../records/people/UserRecord";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import type { DeferredAction, HandlerContext } from "../../utils/store/buildActions";
import { faultOf } from "../attempt";
import { changesTo } from "../changesTo";
import { switchTo } from "../switchTo";
import { type NewTitle, notCompletedThen } from "./jobTitle";

type Colleague<Place> = Place & { userId: Id };
type Account = { id: Id; sendOnBoardingReminder?: boolean };

/** What those who look after an organisation's people do about their accounts. */
export function accountsAt<Place extends object>(
  addressOf: (place: Place) => string,
  fetch: () => DeferredAction<unknown>,
  /** The organisation's people as they are by now. */
  latestPeople: (context: Pick<HandlerContext, "currentState">) => Promise<Account[]>,
) {
  const { change } = changesTo(fetch);
  return {
    async UnlockUserAccount(context: HandlerContext<Colleague<Place>>, colleague: Colleague<Place>): Promise<void> {
      context.dispatchMe(colleague);
      // With user 7, `/users/7/lock` is appended to whatever `addressOf` gives for the place.
      const unlock = () => http.delete(addressOf(colleague) + path`/users/${colleague.userId}/lock`);
      await change(context, unlock, [fetch()], faultOf);
    },

    async SetSendOnBoardingReminder(
      context: HandlerContext,
      { id, sendOnBoardingReminder }: Required<Account>,
    ): Promise<void> {
      const turning = {
        // Asks for the people afresh instead of reading the store. Somebody who is no longer among
        // them counts as switched off.
        isOn: async () => Boolean((await latestPeople(context)).find((one) => one.id === id)?.sendOnBoardingReminder),
        // Though a GET, this changes the account, hence `repeatable: false`. Its address names the
        // person but not the wanted setting, so `isOn` has to tell how things stand.
        turn: () => http.get(path`/user/${id}/updateSendOnBoardingReminder`, undefined, { repeatable: false }),
      };
      await change(context, () => switchTo(sendOnBoardingReminder, turning));
    },

    /** The title in the person's own profile. */
    async UpdateAdminJobTitle(
      context: HandlerContext<{ userId: Id; introduction: string }>,
      { userId, introduction, onRefused }: { userId: Id } & NewTitle,
    ): Promise<void> {
      // `onRefused` is left out of what is dispatched: it is a matter for the failure handling
      // below only.
      context.dispatchMe({ userId, introduction });
      await change(
        context,
        () => http.post(path`/api/admin/personnel/${userId}/profile`, { introduction }),
        [fetch()],
        notCompletedThen(onRefused),
      );
    },
  };
}
