/*
 * Adds people to a practice, as clinicians, secretaries or admins, whether they have an account or
 * need one. CreateGPUser takes its data from the form in the store; when the address is taken, it
 * offers the search dialog instead, which InitSearchForDoctors fills. AssociateDoctorWithPractice
 * then links whoever was chosen, and also serves to give a new level to somebody who works here
 * already. Both read the server's answer through outcomeOf, which tells an invited person with an
 * unfinished account from a real refusal. At the end the dialog is closed and the practice is
 * fetched again.
 */
import type { Dayjs } from "dayjs";
import { attempt, isToldByThePage } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { pastFailure } from "../../../common/actions/pastFailure";
import { type FoundPeople, searching } from "../../../common/actions/people/search";
import { UIActions } from "../../../common/actions/UIActions";
import type { UserEntry } from "../../../common/records/people/UserEntry";
import type { Id } from "../../../common/records/people/UserRecord";
import type { PracticeUserEntry } from "../../../common/records/practices/PracticeRecord";
import { failureOf, http } from "../../../common/utils/server/http";
import { mustSucceed, Refusal } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { html } from "../../../common/utils/texts/markup";
import { searchText } from "../../../common/utils/texts/searchText";
import { ISO_DATE } from "../../../common/utils/times/dates";
import type { PracticePageState } from "../../store";
import { addressIn, type InPractice, selectedPractice } from "../../utils/managedPractice";
import { peopleOf } from "../../utils/peopleOf";
import { levelFields, type PermissionLevel } from "../../utils/permissionLevels";
import { attemptChange, change } from "../change";
import { type Association, linkDoctor, type PracticeDoctor } from "../doctorLink";
import { findCreated } from "../findCreated";
import { PracticeActions } from ".";

/** An account that is about to be created. */
export type NewPracticeUser = InPractice &
  ChosenLevels & {
    firstName: string;
    surname: string;
    email: string;
    /** The job title. */
    introduction: string;
    professionalIdType: string;
    professionalId: string;
    /** When the invitation goes out; none for at once. */
    invitationDate: Dayjs | null;
  };

/** What somebody who is added will be; `canCreateCase`: for a clinician. */
export type ChosenLevels = { levels: PermissionLevel[]; canCreateCase: boolean };

/**
 * With doctor it is about a newcomer, who is shown afterwards. Without, only the level changes and
 * no person is selected.
 */
type NewAssociation = PracticeDoctor & Association & { doctor?: UserEntry };
/**
 * errors can come with an answer that is refused, and outcomeOf looks for "unFinished" in it.
 * inviteLater says that the invitation is still to go out.
 */
type CreationAnswer = PracticeUserEntry & { inviteLater?: boolean; errors?: string };

/** Both ways to add people to the practice: those who have an account, and those who get one. */
export const newcomerHandlers = {
  InvitingDoctor: SimpleAction(),
  CancelInvitingDoctor: SimpleAction(),
  SelectDoctorToInvite: SimpleAction<UserEntry | null>(),
  SelectDoctorRole: SimpleAction<ChosenLevels>(),

  SearchForDoctors: searching(
    "/api/admin/doctors/public",
    (found): DeferredAction<unknown> => PracticeActions.Actions.SearchedDoctors(found),
  ),
  SearchedDoctors: SimpleAction<FoundPeople>(),

  /** Opens the dialog with whom it finds, and chooses the owner of the address. Tells whether it has. */
  async InitSearchForDoctors(context: HandlerContext<string>, { keyword }: { keyword: string }): Promise<boolean> {
    context.dispatchMe(keyword);
    const found = await attempt(context, () => http.get<FoundPeople>("/api/admin/doctors/public", { keyword }));
    // The dialog stays closed, and inviteInstead keeps its form because of this false.
    if (!found) return false;
    await context.dispatch(PracticeActions.Actions.InitSearchedDoctors(found));
    // "joann@" is found for "ann@", too.
    const owner = found.items.find(({ email }) => searchText(email) === searchText(keyword));
    // Without an exact match the dialog opens with nobody chosen, and the result is still true.
    if (owner) await context.dispatch(PracticeActions.Actions.SelectDoctorToInvite(owner));
    return true;
  },
  InitSearchedDoctors: SimpleAction<FoundPeople>(),

  /** Also gives a level to somebody who works for the practice. Tells whether they have it. */
  async AssociateDoctorWithPractice(
    context: HandlerContext<PracticeDoctor & { doctor?: UserEntry }>,
    { practiceId, doctorId, doctor, ...association }: NewAssociation,
  ): Promise<boolean> {
    const { CancelInvitingDoctor, FetchPractice } = PracticeActions.Actions;
    context.dispatchMe({ practiceId, doctorId, doctor });
    // outcomeOf runs inside the attempt, so a refusal that it throws is handled like a failed
    // request and leaves no answer.
    const answer = await attemptChange(context, async () =>
      outcomeOf(await linkDoctor({ practiceId, doctorId }, association)),
    );
    if (!answer) return false;
    // Comes after the new link, so a failed link never costs somebody the level they had. It also
    // has to come before FetchPractice, because it looks up the level in the practice as it was.
    // With an unfinished account nobody was added, and there is nothing to end.
    if (!answer.isUnfinished) await endFormerLevel(context, { practiceId, doctorId }, association);
    if (doctor) await showNewcomer(context, answer, doctor);
    await context.dispatch(CancelInvitingDoctor());
    await context.dispatch(FetchPractice());
    // False for an unfinished account too, although the dialog has been closed by then.
    return !answer.isUnfinished;
  },

  /** Somebody was invited before, and has not finished the account since. */
  async ShowUserExistModal({ dispatch }: HandlerContext, email: string): Promise<void> {
    const message = html`<p class="text-center">${email} has been invited to Vornalix before, and has not completed the registration yet. They can be added to the practice once they have.</p>`;
    await dispatch(UIActions.Actions.ShowAlert({ title: "User already invited", message, numberMingling: false }));
  },

  CreatingGPUser: SimpleAction<Partial<NewPracticeUser>>(),
  UpdateCreatingDoctorFields: SimpleAction<Partial<NewPracticeUser>>(),
  CancelCreatingGPUser: SimpleAction(),

  async CreateGPUser(context: HandlerContext): Promise<void> {
    const { CancelCreatingGPUser, FetchPractice } = PracticeActions.Actions;
    const user = context.currentState<PracticePageState>().get("practice").get("newDoctor");
    if (!user) return;
    // Levels and date are taken out because the server gets them in another form; the other fields
    // are sent as they were entered.
    const { practiceId, levels, invitationDate, ...fields } = user.toJSON();
    let isTaken = false;
    // Does two things: it picks the message, and it notes in isTaken that the address is in use. A
    // 409 gets no text from here, as inviteInstead asks its own question about it.
    const refusal = (error: unknown): string | undefined => {
      isTaken = failureOf(error).status === 409;
      if (isTaken || isToldByThePage(error)) return undefined;
      return "There was an error creating a new account. Please try again later.";
    };
    const address = addressIn({ practiceId });
    // Without a date the field is left out altogether, and the invitation goes out at once.
    const create = () =>
      http.post<CreationAnswer>(`${address}/users`, {
        ...fields,
        ...levelFields(levels),
        ...(invitationDate && { invitationDate: invitationDate.format(ISO_DATE) }),
      });
    // Looks for the account after a failed creation, since the request may have worked although
    // its answer was lost. inviteLater is then worked out here: true if a date was chosen and no
    // invitation has gone out yet, false without a date.
    const find = async (): Promise<CreationAnswer | undefined> => {
      const found = await findCreated(address, { ...fields, levels });
      return found && { ...found, inviteLater: invitationDate !== null && !found.lastInvitationDate };
    };
    context.dispatchMe();
    const answer = await attempt(
      context,
      async () => {
        // A refusal is turned back into its answer, so that outcomeOf can accept "unFinished". For
        // other refusals outcomeOf throws again, and attempt deals with them.
        const created = await pastFailure(create, find).catch(answerIn);
        return { ...outcomeOf(created), created };
      },
      refusal,
    );
    // Has to come before the check for an answer: a taken address leaves none, and the function
    // would end without the offer to invite.
    if (isTaken) return inviteInstead(context, fields.email);
    if (!answer) return;

    // Not awaited: the form closes and the practice is fetched while this notice is still open.
    // Nobody is selected in this case.
    if (answer.created.inviteLater) void confirmed(context, INVITATION_SCHEDULED);
    else await showNewcomer(context, answer, { ...answer.created, email: fields.email });
    await context.dispatch(CancelCreatingGPUser());
    await context.dispatch(FetchPractice());
  },

  InvitingAdmin: SimpleAction(),
  CancelInvitingAdmin: SimpleAction(),
  SelectUserToInviteAsAdmin: SimpleAction<UserEntry | null>(),
  SearchForUsers: searching(
    "/api/admin/personnel/public",
    (found): DeferredAction<unknown> => PracticeActions.Actions.SearchedUsers(found),
  ),
  SearchedUsers: SimpleAction<FoundPeople>(),

  async AssociateAdminWithPractice(
    context: HandlerContext<InPractice & { userId: Id }>,
    admin: InPractice & { userId: Id },
  ): Promise<void> {
    const { CancelInvitingAdmin, FetchPractice } = PracticeActions.Actions;
    const address = addressIn(admin) + path`/admins/${admin.userId}`;
    context.dispatchMe(admin);
    // Closing the dialog and fetching the practice are handed over along with the request, so
    // change has charge of all three.
    await change(context, () => http.post(address), [CancelInvitingAdmin(), FetchPractice()]);
  },
};

/** Also the search for new people finds those who work here: of clinician and secretary they are not both. */
async function endFormerLevel(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  { practiceId, doctorId }: PracticeDoctor,
  { doctorRole, manageDraftCases }: Association,
): Promise<void> {
  const { UnlinkDoctorFromPractice, UpdatePracticeUserManageDraftCasesRights } = PracticeActions.Actions;
  // Relies on the practice in the store still showing the level from before the link.
  const practice = selectedPractice(context);
  const known = practice && peopleOf(practice).find((person) => person.get("id") === doctorId);
  // Somebody new to the practice isn't found, and somebody removed has no level left to end.
  if (!known || known.get("removed")) return;
  // A doctor who becomes a secretary is unlinked as a doctor; a secretary who becomes a clinician
  // loses the right to manage drafts. If the new level is the one they had, neither branch
  // applies.
  if (manageDraftCases && known.get("isDoctor")) {
    await context.dispatch(UnlinkDoctorFromPractice({ practiceId, doctorId }));
  } else if (doctorRole && known.get("canManageDraftCases")) {
    await context.dispatch(
      UpdatePracticeUserManageDraftCasesRights({ id: doctorId, practiceId, manageDraftCases: false }),
    );
  }
}

function answerIn(error: unknown): CreationAnswer {
  // Only a Refusal carries an answer from the server. Whatever else went wrong, such as a lost
  // connection, is thrown on.
  if (error instanceof Refusal) return error.answer as CreationAnswer;
  throw error;
}

/** An account that is not finished yet is no failure, though nobody was added. */
function outcomeOf(answer: { success?: boolean; errors?: string }): { isUnfinished: boolean } {
  // Both parts are needed: success false with "unFinished" gives isUnfinished true, while success
  // false with any other text goes on to mustSucceed, which throws.
  const isUnfinished = answer.success === false && answer.errors === "unFinished";
  if (!isUnfinished) mustSucceed(answer);
  return { isUnfinished };
}

async function showNewcomer(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  { isUnfinished }: { isUnfinished: boolean },
  user: UserEntry | PracticeUserEntry,
): Promise<void> {
  const { SelectUser, ShowUserExistModal } = PracticeActions.Actions;
  // An unfinished account can't be selected as a member of the practice yet, so a message explains
  // that instead.
  if (isUnfinished) await dispatch(ShowUserExistModal(user.email ?? ""));
  else await dispatch(SelectUser(user));
}

/**
 * There is nothing to decide, hence no cancel button; CreateGPUser doesn't use the result either.
 */
const INVITATION_SCHEDULED = {
  title: "Invitation Scheduled",
  message:
    "The invitation has been scheduled successfully. The user will receive an email with a link to complete their registration on the date you have selected.",
  okLabel: "Okay",
  okStyle: "danger",
  hideCancel: true,
} as const;

/** The form stays until whoever has the address is found. */
async function inviteInstead(context: Pick<HandlerContext, "dispatch">, email: string): Promise<void> {
  const { CancelCreatingGPUser, InitSearchForDoctors } = PracticeActions.Actions;
  const isWanted = await confirmed(context, {
    title: "User already exists",
    message: "There is already a user registered with the given e-mail address.",
    okLabel: "Invite this user",
    cancelLabel: "Go back",
  });
  // The form closes only after the user has agreed and the search has been answered. After "Go
  // back" or a failed search, what was entered is still there.
  if (isWanted && (await context.dispatch(InitSearchForDoctors({ keyword: email })))) {
    await context.dispatch(CancelCreatingGPUser());
  }
}
