import { attempt, reportFailure } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { uploadRefused } from "../../../common/actions/folderRequests";
import { isStoredAs } from "../../../common/actions/onceInFolder";
import { pastFailure } from "../../../common/actions/pastFailure";
import { dropCopies, reviewMissing, sendEach } from "../../../common/actions/sendEach";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { CaseListEntry, CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { UploadFileEntry } from "../../../common/records/files/ImageEditing";
import type { PatientFileRecord } from "../../../common/records/files/PatientFolderRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { fetchedAhead } from "../../../common/utils/pages/later";
import { http, isLost } from "../../../common/utils/server/http";
import { mustSucceed } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { mapOf, type Persistent, persist, plain } from "../../../common/utils/store/persistent";
import type { CommentedCase } from "../../reducers/livecall/LiveCallState";
import type { DoctorState } from "../../store";
import { caseInHand, isInHand } from "../caseInHand";
import { MessageListActions } from "../MessageListActions";
import { LiveCallActions } from ".";

/** `cancel`: the case is left afterwards. */
type ChosenOutcome = { id: Id; outcomeId: Id; cancel?: boolean };

type OutcomeFile = { id: Id; fileId: Id };

/** `stored`: what was typed over, if that is known. At another computer more may have been added since. */
type TypedComment = { id: Id; comment: string; stored?: string };

type Transport = { nhsNumber?: string; transportOptionId: Id; caseId?: Id };

type CaseAnswer = { call: CaseRecord };

type ListedCase = Persistent<CaseListEntry>;

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const fetchComparison = fetchedAhead(() => import("../../../common/actions/overLatest"));

/** As the dialog calls it, and the question about two of them. */
const COMMENT = "Clinical Information";
const named = (comment = "") => mapOf({ [COMMENT]: comment });

/** What the referrer makes of the specialist's answer. */
export const outcomeHandlers = {
  /** Without a callback the list on the screen is brought up to date. */
  async UpdateOutcome(
    context: HandlerContext<ChosenOutcome>,
    { callback, ...outcome }: ChosenOutcome & { callback?: () => void },
  ): Promise<void> {
    const work = caseInHand(context);
    context.dispatchMe(outcome);
    const answer = await attempt(context, () => http.post("/consultation/updateOutcome", outcome));
    if (answer === undefined) return;
    const isSameCase = isInHand(context, work);
    if (outcome.cancel && isSameCase) await context.dispatch(LiveCallActions.Actions.Cancel());
    if (callback) callback();
    else if (isSameCase) await context.dispatch(MessageListActions.Actions.RefreshMessages());
  },

  async ApproveEmisReport(context: HandlerContext<{ call: ListedCase }>, call: ListedCase): Promise<void> {
    context.dispatchMe({ call });
    await approve(context, path`/consultation/approveEmisReport/${call.get("id")}`);
  },

  async ApproveSystemOneReport(context: HandlerContext<{ call: ListedCase }>, call: ListedCase): Promise<void> {
    context.dispatchMe({ call });
    await approve(context, path`/consultation/approveSystemReport/${call.get("id")}`);
  },

  /** Opens the dialog for a comment and files, or shows there what has become of the case. */
  CommentOutcome: SimpleAction<Persistent<CommentedCase>>(),

  async CancelCommentOutcome(context: HandlerContext): Promise<void> {
    context.currentState<DoctorState>().getIn(["livecall", "commentCall"])?.get("postUpdateCallback")?.();
    context.dispatchMe();
    await refreshList(context);
  },

  async UpdateOutcomeComment(context: HandlerContext<{ comment: string }>, typed: TypedComment): Promise<void> {
    const { CancelCommentOutcome } = LiveCallActions.Actions;
    const { id } = typed;
    context.dispatchMe({ comment: typed.comment });
    const comment = await overOthers(context, typed);
    if (comment === undefined) return;
    const isSaved = await changeComment(context, id, () =>
      http.post(path`/consultation/attachCommentToCase/${id}`, { comment }),
    );
    if (!isSaved) return;
    if (isCommented(context, id)) await context.dispatch(CancelCommentOutcome());
    else await refreshList(context);
  },

  /** A file of the device, or one that is stored already. */
  async AttachOutcomeFile(
    context: HandlerContext,
    { id, ...given }: { id: Id; file: UploadFileEntry } | OutcomeFile,
  ): Promise<void> {
    context.dispatchMe();
    if ("file" in given) {
      await attachNew(context, id, given.file);
      return;
    }
    const attach = (): Promise<CaseAnswer> => http.upload(path`/consultation/attachFileToCase/${id}`, given);
    await changeComment(context, id, attach, uploadRefused);
  },

  async RemoveOutcomeFile(context: HandlerContext, { id, fileId }: OutcomeFile): Promise<void> {
    context.dispatchMe();
    await changeComment(context, id, () => http.post(path`/consultation/removeOutcomeFile/${id}`, { fileId }));
  },

  /** Goes on behind the screen, also when it fails: no message is to cover the number that has to be dialled. */
  async ArrangeTransport(
    context: HandlerContext<Transport & { practiceId?: Id | null }>,
    chosen: Transport,
  ): Promise<void> {
    const { currentState, dispatchMe } = context;
    const transport = { ...chosen, practiceId: currentState().getIn(["user", "currentPracticeId"]) };
    dispatchMe(transport);
    try {
      mustSucceed(await http.post("/consultation/arrangeTransport", transport));
      dispatchMe(transport);
    } catch (error) {
      reportFailure(error);
    }
  },
};

/** Nothing when its writer would rather go back to the comment. */
async function overOthers(context: Context, { id, comment, stored }: TypedComment): Promise<string | undefined> {
  if (stored === undefined) return comment;
  const comparison = await attempt(context, fetchComparison);
  const latest = await comparison?.overLatest(context, {
    fetch: async () => named((await http.get<CaseAnswer>(path`/consultation/case/${id}`)).call.requesterComment),
    stored: named(stored),
    edited: named(comment),
  });
  return latest?.get(COMMENT);
}

/** Lets a report into the GP system that its case was started from. */
async function approve(context: Context, address: string): Promise<void> {
  const answer = await attempt(context, () => http.post(address));
  if (answer !== undefined) await context.dispatch(MessageListActions.Actions.RefreshMessages());
}

/** A comment takes nobody out of a new case or a call, which lie over the list. */
async function refreshList({ currentState, dispatch }: Context): Promise<void> {
  const isCovered = currentState<DoctorState>().getIn(["livecall", "livecall"]);
  if (!isCovered) await dispatch(MessageListActions.Actions.RefreshMessages());
}

function isCommented({ currentState }: Pick<HandlerContext, "currentState">, id: Id): boolean {
  const open = currentState<DoctorState>().getIn(["livecall", "commentCall"]);
  return Boolean(open) && isSameId(open?.get("id"), id);
}

/** The dialog shows what the server made of the case, unless it was closed or opened for another one meanwhile. */
async function changeComment(
  context: Context,
  id: Id,
  send: () => Promise<CaseAnswer>,
  text?: typeof uploadRefused,
): Promise<boolean> {
  const answer = await attempt(context, send, text);
  if (answer) showComment(context, id, answer);
  return Boolean(answer);
}

function showComment(context: Context, id: Id, { call }: CaseAnswer): void {
  if (isCommented(context, id)) context.dispatch(LiveCallActions.Actions.CommentOutcome(persist<CommentedCase>(call)));
}

/** A photo from the phone's camera may be the only one: it is kept until it is stored or given up. */
async function attachNew(context: Context, id: Id, file: UploadFileEntry): Promise<void> {
  const commented = plain<CommentedCase>(context.currentState<DoctorState>().getIn(["livecall", "commentCall"]));
  const patient = commented?.patient?.patientRecord ?? commented?.patient;
  const held = new Set(commented?.requesterFiles?.map((one) => String(one.id)));

  /** Without an answer the file may be there all the same. */
  async function find(): Promise<CaseAnswer | undefined> {
    const answer = await http.get<CaseAnswer>(path`/consultation/case/${id}`);
    const isNew = (one: PatientFileRecord) => !held.has(String(one.id)) && isStoredAs(one, file.blob);
    return answer.call.requesterFiles?.some(isNew) ? answer : undefined;
  }
  async function attach(isRepeated = false): Promise<void> {
    const address = path`/consultation/attachFileToCase/${id}`;
    const send = async (): Promise<CaseAnswer> =>
      (isRepeated && (await find())) || http.upload(address, { file: file.blob }, { tellsFileType: true });
    const look = async (error: unknown) => (isLost(error) ? find() : undefined);
    const store = async () => showComment(context, id, await pastFailure(send, look));
    const sent = await whileBusy(context, () => sendEach([file], store));
    if (sent.missing.length === 0) {
      await reviewMissing(context, sent, { patient, sendAgain: () => attach(true) });
      return;
    }
    const question = { title: "File not added", message: uploadRefused(sent.failure), patient };
    if (await confirmed(context, { ...question, okLabel: "Try again", cancelLabel: "Cancel" })) await attach(true);
    else dropCopies([file]);
  }
  await attach();
}
