import type { Id } from "../../records/people/UserRecord";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import type { DeferredAction, HandlerContext } from "../../utils/store/buildActions";
import { changesTo } from "../changesTo";
import { type NewTitle, notCompletedThen } from "./jobTitle";

type Colleague<Place> = Place & { userId: Id };

/** What those who look after an organisation's people do about their accounts. */
export function accountsAt<Place extends object>(
  addressOf: (place: Place) => string,
  fetch: () => DeferredAction<unknown>,
) {
  const { change } = changesTo(fetch);
  return {
    async UnlockUserAccount(context: HandlerContext<Colleague<Place>>, colleague: Colleague<Place>): Promise<void> {
      context.dispatchMe(colleague);
      await change(context, () => http.delete(addressOf(colleague) + path`/users/${colleague.userId}/lock`));
    },

    /** Turns the reminder on when it is off, and off when it is on. */
    async SetSendOnBoardingReminder(context: HandlerContext, { id }: { id: Id }): Promise<void> {
      await change(context, () => http.get(path`/user/${id}/updateSendOnBoardingReminder`));
    },

    /** The title in the person's own profile. */
    async UpdateAdminJobTitle(
      context: HandlerContext<{ userId: Id; introduction: string }>,
      { userId, introduction, onRefused }: { userId: Id } & NewTitle,
    ): Promise<void> {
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
