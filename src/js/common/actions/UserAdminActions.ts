/*
 * Reads and saves the profiles of other people, each under an address built from the person's id.
 * Opening, saving and cancelling in the editor share claimEditor, so an answer that arrives after
 * the editor has moved on does not fill it. SaveDoctorProfile stays outside that: it uploads the
 * fields it was given and then has the whole practice read again.
 */
import type { Id, User } from "../records/people/UserRecord";
import type { RequestFields } from "../utils/server/formEncode";
import { failureOf, http } from "../utils/server/http";
import { path } from "../utils/server/path";
import { buildActions, type HandlerContext, SimpleAction } from "../utils/store/buildActions";
import type { Holding } from "../utils/store/holding";
import { attempt, notCompleted } from "./attempt";
import { changesTo } from "./changesTo";
import { placeOnScreen } from "./placeOnScreen";

type ProfileChange = { id: Id; changeSet: RequestFields };
type ProfileSave = ProfileChange & {
  /** Also called when the editor has been closed meanwhile. */
  callback?: (context: HandlerContext<ProfileChange>, profile: User) => void;
};

/** What a practice's manager changes of its people; the rest stays as it is. */
type DoctorProfile = { id: Id; callback?: () => void } & Partial<
  Record<"firstName" | "surname" | "email" | "introduction" | "professionalId" | "professionalIdType", string>
>;

const claimEditor = placeOnScreen();

const addressOf = (id: Id): string => path`/api/admin/personnel/${id}/profile`;

/** What an administrator does with other people's profiles. */
export const UserAdminActions = buildActions({
  async EditUserProfile(context: HandlerContext<Holding<{ id: Id }>>, user: Holding<{ id: Id }>): Promise<void> {
    // Claimed before the request goes out. If person 7 is opened and then person 8, a late answer
    // for 7 finds isLatest() false and is dropped.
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
    // Joins the editor's present place instead of claiming a new one, and does so before the
    // upload, so that closing or reopening the editor meanwhile makes isOpen() false.
    const isOpen = claimEditor.join();
    context.dispatchMe({ id, changeSet });
    const profile = await attempt(context, () => http.upload<User>(addressOf(id), changeSet));
    if (!profile) return;
    // The editor is filled first and the callback runs after that; the callback does not depend on
    // isOpen(), but a failed save reaches neither.
    if (isOpen()) await context.dispatch(UserAdminActions.Actions.FetchedUserProfile(profile));
    callback?.(context, profile);
  },

  /** For the practice's manager, whose page shows its people with the practice. */
  async SaveDoctorProfile(
    context: HandlerContext<{ id: Id; params: DoctorProfile }>,
    params: DoctorProfile,
  ): Promise<void> {
    // The rest keeps the id, so it travels both in the address and among the uploaded fields.
    const { callback, ...fields } = params;
    context.dispatchMe({ id: fields.id, params });
    const { PracticeActions } = await import("../../practice/actions/PracticeActions");
    const { FetchPractice } = PracticeActions.Actions;
    const { attemptChange } = changesTo(() => FetchPractice());
    // Any given e-mail counts, even an empty or unchanged one; only leaving it out makes this
    // false.
    const hasNewAddress = fields.email !== undefined;
    const save = () => http.upload(addressOf(fields.id), fields, { tellsRefusal: hasNewAddress });
    const answer = await attemptChange(context, save, hasNewAddress ? addressRefusedOr : undefined);
    // Here the callback goes along with the read, so it is passed on only after a save that
    // brought an answer.
    if (answer !== undefined) await context.dispatch(FetchPractice(callback));
  },

  CancelEditUserProfile({ dispatchMe }: HandlerContext): void {
    // The claim is made for its effect alone: a profile still on its way no longer finds its
    // editor.
    claimEditor();
    dispatchMe();
  },
});

function addressRefusedOr(error: unknown): string | undefined {
  // The answer's text is looked at before the status, so a 400 with "email is not unique" gets its
  // own message, a 403 the one about other workplaces, and a 500 the general one.
  const { status, answer } = failureOf(error);
  if (answer === "email is not unique") return "The e-mail address has already been used by another user";
  return status === 403 ? ADDRESS_OF_OTHERS : notCompleted(error);
}

const ADDRESS_OF_OTHERS = [
  "Nothing has been saved. Only Vornalix support can change the e-mail address of somebody who also works elsewhere.",
  "All other details can be saved without it.",
].join(" ");
