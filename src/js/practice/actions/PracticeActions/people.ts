import { notSent } from "../../../common/actions/lostAnswers";
import { notify } from "../../../common/actions/notify";
import { pastFailure } from "../../../common/actions/pastFailure";
import { accountsAt } from "../../../common/actions/people/accounts";
import { type NewTitle, notCompletedThen } from "../../../common/actions/people/jobTitle";
import type { UserEntry } from "../../../common/records/people/UserEntry";
import type { Id } from "../../../common/records/people/UserRecord";
import type { PracticeUserEntry } from "../../../common/records/practices/PracticeRecord";
import { openPage } from "../../../common/utils/pages/openPage";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { PracticePageState } from "../../store";
import { addressIn, type InPractice, ownPracticeAddress } from "../../utils/managedPractice";
import { change, obstacleIn } from "../change";
import { latestPeople } from "../latestPeople";
import { PracticeActions } from ".";

type Colleague = InPractice & { id: Id };

/** Whoever was found by a search is known by little more than the name, until the practice is read again. */
type SelectedUser = PracticeUserEntry | UserEntry | Persistent<PracticeUserEntry> | "deleted";

const fetchPractice = (): DeferredAction<unknown> => PracticeActions.Actions.FetchPractice();

/** Those who work for the practice. */
export const peopleHandlers = {
  ...accountsAt(addressIn, fetchPractice, (context) => latestPeople(ownPracticeAddress(context))),

  /** The list is read from its other end. */
  ToggleSort: SimpleAction<{ key: "users" }>(),
  /** Whose profile is open; "deleted" once that person has been removed. */
  SelectUser: SimpleAction<SelectedUser>(),

  /** The title that a clinician has in this practice. */
  async UpdateDoctorJobTitle(
    context: HandlerContext<{ doctorId: Id; introduction: string }>,
    { doctorId, introduction, onRefused }: { doctorId: Id } & NewTitle,
  ): Promise<boolean> {
    const address = ownPracticeAddress(context) + path`/doctors/${doctorId}/title`;
    context.dispatchMe({ doctorId, introduction });
    return change(context, () => http.post(address, { introduction }), [fetchPractice()], notCompletedThen(onRefused));
  },

  async ResendUserInvitation(context: HandlerContext<Colleague>, colleague: Colleague): Promise<void> {
    const address = addressIn(colleague) + path`/users/${colleague.id}/invitation`;
    context.dispatchMe(colleague);
    const isSent = await change(context, () => http.post(address), undefined, notSent);
    if (isSent) await notify("success", "Onboarding reminder sent");
  },

  async RemoveUserFromPractice(context: HandlerContext<Colleague>, colleague: Colleague): Promise<void> {
    const { id } = colleague;
    const practice = addressIn(colleague);
    const isOwn = id === context.currentState().get("user").get("id");
    const send = () => http.post<unknown>(practice + path`/users/${id}/removeFromPractice`);
    const isGone = async () => (await latestPeople(practice)).every((one) => one.id !== id || one.removed) || undefined;
    // Whoever has removed themselves can't look.
    const remove = () => (isOwn ? send() : pastFailure(send, isGone));
    context.dispatchMe(colleague);
    if (!(await change(context, remove, isOwn ? [] : [fetchPractice()], obstacleIn))) return;
    // The practice tells them nothing any more; somewhere else they may still have work.
    if (isOwn) return openPage("/");
    const open = context.currentState<PracticePageState>().get("practice").get("selectedUser");
    if (open !== "deleted" && open?.get("id") === id) {
      await context.dispatch(PracticeActions.Actions.SelectUser("deleted"));
    }
    await notify("success", "User removed from practice.");
  },
};
