/*
 * Changes what people may do in a practice and which reminders they get. Most single rights come
 * from one factory, giving, while UpdateUserPermissions saves a whole set in a fixed order, one
 * request after another. Both ways to take the administrator's level pass agreesToChange first, so
 * that nobody drops their own by accident. Reminders are read afresh before they are sent, since
 * both go out in one request and a colleague may have changed the other.
 */
import { attempt } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { refreshOwn, rightsAt } from "../../../common/actions/people/rights";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { mustSucceed } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import type { DeferredAction, HandlerContext } from "../../../common/utils/store/buildActions";
import { isSame } from "../../../common/utils/store/withEdits";
import { addressIn, type InPractice } from "../../utils/managedPractice";
import { change, obstacleIn } from "../change";
import { linkDoctor, type PracticeDoctor, unlinkDoctor } from "../doctorLink";
import { latestPeople } from "../latestPeople";
import { latestReminders, type Reminders, remindersOf } from "../latestReminders";
import { PracticeActions } from ".";

const giving = rightsAt({
  addressOf: addressIn,
  // Looked up at the call and not while this module loads, when giving already runs and
  // PracticeActions may not be ready.
  fetch: (): DeferredAction<unknown> => PracticeActions.Actions.FetchPractice(),
  latestPeople,
  failure: obstacleIn,
});
const giveAdminRights = giving("admin", "access", "isManager");

type AdminRights = InPractice & { id: Id; access: boolean };

/** What is left out stays as it is. */
type Permissions = InPractice & {
  id: Id;
  /** The three levels: administrator, secretary and clinician. */
  access?: boolean;
  manageDraftCases?: boolean;
  linkDoctor?: boolean;
  /** For a clinician. */
  canCreateCase?: boolean;
  /** These two are changed together. */
  newUserAddedReminder?: boolean;
  userLockedAddedReminder?: boolean;
};

/** What the practice's people may do there, and what they hear of. */
export const rightHandlers = {
  async UpdatePracticeUserAdminRights(context: HandlerContext<AdminRights>, given: AdminRights): Promise<boolean> {
    // The question comes first: after a no the result is false, and nothing has been dispatched or
    // sent.
    return (await agreesToChange(context, given)) && giveAdminRights(context, given);
  },
  UpdatePracticeUserManageDraftCasesRights: giving("manageDraftCases", "manageDraftCases", "canManageDraftCases"),
  UpdatePracticeUserCanCreateDoctorCase: giving("createDoctorCase", "createDoctorCase", "canCreateDoctorCase"),
  async UpdatePracticeUserReminder(
    context: HandlerContext<InPractice & { id: Id } & Reminders>,
    given: InPractice & { id: Id } & Reminders,
  ): Promise<boolean> {
    const address = addressIn(given);
    // Reading the latest reminders is part of what change runs, so a failure there is handled like
    // one in saving.
    const save = async (): Promise<unknown> => {
      const reminders = await latestReminders(context, given, given);
      // Used when the answer to the request is lost: the person is read back, and the change
      // counts as saved if both reminders equal those that were sent.
      const isSaved = async (): Promise<boolean> => {
        const person = (await latestPeople(address)).find(({ id }) => id === given.id);
        return isSame(remindersOf(person), remindersOf(reminders));
      };
      const send = () => http.post<unknown>(address + path`/users/${given.id}/reminder`, reminders);
      return pastFailure(send, ifLost(isSaved));
    };
    context.dispatchMe(given);
    return change(context, save, undefined, obstacleIn);
  },
  UpdatePracticeUserReportingRights: giving("reporting", "reporting", "canReport"),
  UpdatePracticeUserConfigureReferralForms: giving(
    "configureReferralForms",
    "canConfigureReferralForms",
    "canConfigureReferralForms",
  ),
  UpdatePracticeUserManageHistoricalCasesRights: giving(
    "manageHistoricalCases",
    "manageHistoricalCases",
    "canManageHistoricalCases",
  ),

  /** Takes the clinician's level. */
  async UnlinkDoctorFromPractice(context: HandlerContext<PracticeDoctor>, doctor: PracticeDoctor): Promise<boolean> {
    context.dispatchMe(doctor);
    return change(context, () => unlinkDoctor(doctor));
  },

  /** Tells whether all of it was changed. What the server has accepted before a failure stays as it is. */
  async UpdateUserPermissions(context: HandlerContext<Permissions>, permissions: Permissions): Promise<boolean> {
    const { id, practiceId, access, manageDraftCases, linkDoctor: isDoctor, canCreateCase, ...chosen } = permissions;
    // Replaced by the latest reminders before the steps run. The reminder step reads this variable
    // only when it saves, so it sends the replaced values and not these.
    let reminders: Partial<Reminders> = chosen;
    const doctor = { practiceId, doctorId: id };
    const post = (right: string, fields: Record<string, boolean | undefined>) =>
      http.post(addressIn({ practiceId }) + path`/users/${id}/${right}`, fields);
    const levels = [
      { isGiven: isDoctor, save: () => (isDoctor ? linkDoctor(doctor) : unlinkDoctor(doctor)) },
      { isGiven: manageDraftCases, save: () => post("manageDraftCases", { manageDraftCases }) },
      // Without this one managers may change nothing more, themselves included: it is the last to go.
      { isGiven: access, save: () => post("admin", { access }) },
    ];
    // For options false is a choice too, so only undefined leaves one out. The reminders come as a
    // pair, and the first stands for both in deciding whether they are sent.
    const options = [
      { isGiven: canCreateCase, save: () => post("createDoctorCase", { createDoctorCase: canCreateCase }) },
      { isGiven: chosen.newUserAddedReminder, save: () => post("reminder", reminders) },
    ];
    // With manageDraftCases true, linkDoctor false and access left out, this gives the secretary's
    // level first and takes the clinician's last. The level without a value appears in neither
    // filter.
    const steps = [
      // Without any level for a moment, and a failure then, nobody would find the person again.
      ...levels.filter(({ isGiven }) => isGiven),
      ...options.filter(({ isGiven }) => isGiven !== undefined),
      ...levels.filter(({ isGiven }) => isGiven === false),
    ];

    if (!(await agreesToChange(context, permissions))) return false;
    context.dispatchMe(permissions);
    const isSaved = await attempt(
      context,
      async () => {
        // As they were before the levels change, which may bring some along.
        if (chosen.newUserAddedReminder !== undefined) reminders = await latestReminders(context, permissions, chosen);
        // One at a time, because the order matters. An answer that reports no success throws here,
        // so the steps after it are never sent and no level is taken once giving one has failed.
        for (const { save } of steps) mustSucceed(await save());
        return true;
      },
      obstacleIn,
    );
    // Also done after a failure, as some of the steps may have been accepted and the page has to
    // show what holds now.
    await context.dispatch(PracticeActions.Actions.FetchPractice());
    await context.dispatch(refreshOwn(context, id));
    return isSaved ?? false;
  },
};

/** Administrators who give up their own level can't take it back. */
async function agreesToChange(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  { id, access }: Pick<Permissions, "id" | "access">,
): Promise<boolean> {
  // Only an explicit false for one's own id needs the question; an access left out, or somebody
  // else's, passes at once.
  if (access !== false || id !== context.currentState().get("user").get("id")) return true;
  const answer = await confirmed(context, {
    title: "Give up your own access?",
    message:
      "You will no longer be an administrator of this practice. Only another administrator can make you one again.",
    okLabel: "Give up access",
    okStyle: "danger",
    cancelLabel: "Cancel",
  });
  // Anything but a clear yes counts as a no.
  return answer === true;
}
