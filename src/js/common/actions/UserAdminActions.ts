import type { Id, User } from "../records/UserRecord";
import { buildActions, type HandlerContext, SimpleAction } from "../utils/buildActions";
import type { RequestFields } from "../utils/formEncode";
import type { Holding } from "../utils/holding";
import { http } from "../utils/http";
import { path } from "../utils/path";
import { attempt } from "./attempt";
import { placeOnScreen } from "./placeOnScreen";

type ProfileChange = { id: Id; changeSet: RequestFields };
type ProfileSave = ProfileChange & { callback?: (context: HandlerContext<ProfileChange>, profile: User) => void };

const claimEditor = placeOnScreen();

const addressOf = (id: Id): string => path`/api/admin/personnel/${id}/profile`;

/** What an administrator does with other people's profiles. */
export const UserAdminActions = buildActions({
  async EditUserProfile(context: HandlerContext<Holding<{ id: Id }>>, user: Holding<{ id: Id }>): Promise<void> {
    const isLatest = claimEditor();
    context.dispatchMe(user);
    const profile = await attempt(context, () => http.get<User>(addressOf(user.get("id"))));
    if (profile && isLatest()) await context.dispatch(UserAdminActions.Actions.FetchedUserProfile(profile));
  },

  FetchedUserProfile: SimpleAction<User>(),
  UpdateUserProfileFields: SimpleAction<Record<string, unknown>>(),

  async SaveUserProfile(
    context: HandlerContext<ProfileChange>,
    { id, changeSet, callback }: ProfileSave,
  ): Promise<void> {
    const isOpen = claimEditor.join();
    context.dispatchMe({ id, changeSet });
    const profile = await attempt(context, () => http.upload<User>(addressOf(id), changeSet));
    if (!profile) return;
    if (isOpen()) await context.dispatch(UserAdminActions.Actions.FetchedUserProfile(profile));
    callback?.(context, profile);
  },

  CancelEditUserProfile({ dispatchMe }: HandlerContext): void {
    claimEditor();
    dispatchMe();
  },
});
