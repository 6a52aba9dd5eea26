/*
 * Lets a service show specialists of another service in its own roster, and drop them again. Both
 * requests go through `change`, which is handed the actions that belong to the request: fetching
 * the roster anew and, after following, closing the choice of specialists. The three plain actions
 * carry no request of their own.
 */
import type { UserEntry } from "../../../common/records/people/UserEntry";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { type Department, departmentAddress, ownServiceAddress } from "../../utils/managedService";
import { change } from "../change";
import { ServiceActions } from ".";

type Following = Department & { specialistIds: Id[] };

/** Specialists of other services whose rosters are shown with the service's own. */
export const followedRosterHandlers = {
  FollowingSpecialistRoster: SimpleAction(),
  CancelFollowingSpecialistRoster: SimpleAction(),
  SelectUserToFollowRoster: SimpleAction<UserEntry | null | undefined>(),

  async FollowSpecialistRoster(context: HandlerContext<Following>, following: Following): Promise<void> {
    const { CancelFollowingSpecialistRoster, FetchRoster } = ServiceActions.Actions;
    const { specialistIds } = following;
    context.dispatchMe(following);
    // The follow is posted to the department that the specialists belong to, whereas
    // `UnfollowSpecialistRoster` deletes under the address of the service that is managed.
    await change(context, () => http.post(`${departmentAddress(following)}/rosters/follows`, { specialistIds }), [
      CancelFollowingSpecialistRoster(),
      FetchRoster(),
    ]);
  },

  async UnfollowSpecialistRoster(context: HandlerContext<{ id: Id }>, { id }: { id: Id }): Promise<void> {
    context.dispatchMe({ id });
    await change(context, () => http.delete(`${ownServiceAddress(context)}/rosters/follows`, { id }), [
      ServiceActions.Actions.FetchRoster(),
    ]);
  },
};
