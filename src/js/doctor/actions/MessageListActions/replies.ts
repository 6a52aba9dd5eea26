import { attempt, isToldByThePage, notCompleted, objectionOf, reportFailure } from "../../../common/actions/attempt";
import { Finding } from "../../../common/actions/Finding";
import { attachFile, type StoredFile, uploadFile, uploadRefused } from "../../../common/actions/folderRequests";
import { holdFiles } from "../../../common/actions/holdFiles";
import { pastLostAnswer } from "../../../common/actions/lostAnswers";
import { UIActions } from "../../../common/actions/UIActions";
import type { WrittenText } from "../../../common/actions/unsavedTexts";
import { fetchCase } from "../../../common/actions/whereabouts";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { PatientFileRecord } from "../../../common/records/files/PatientFolderRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { hasNewReport, isSameId } from "../../../common/reducers/caseRows";
import type { RepliedCase } from "../../../common/reducers/messageList";
import { SOUND_SENT } from "../../../common/utils/screen/sounds";
import { http } from "../../../common/utils/server/http";
import { mustSucceed } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import { holdWork, type UnsavedWork } from "../../../common/utils/typing/unsavedWork";
import { unsentReply } from "../../../common/utils/typing/useUnsentReply";
import type { DoctorState } from "../../store";
import { REPLY_FAILED } from "../../utils/replyFailed";
import { typedReplies } from "../../utils/typedReplies";
import { MessageListActions } from ".";
import type { CaseListsState } from "./lists";
import { sendMark, shownOf, tellNewReport } from "./newReports";

/** `questions` is the JSON of a list of texts. Files are stored as soon as they are attached, and go by their ids. */
export type CaseReply = { id: Id; questions: string; fileIds?: Id[] };

type Added = { success: boolean };

/** In place of an answer: the case has got a report that whoever replies has not seen. */
type Unseen = { unseen: CaseRecord };

/** The referrer's reply to a specialist's report, and the files that go with it. */
export const replyHandlers = {
  ShowFurtherQuestionModal: SimpleAction<Persistent<CaseRecord>>(),
  HideFurtherQuestionModal: SimpleAction(),

  /** A call that has come must not open hidden under a report. Who reads that again finds the reply as it was. */
  SetReportAside(context: HandlerContext<Record<string, string>>): void {
    context.dispatchMe(typedReplies());
    page = context;
    holdWork(repliesAside);
  },

  /** Until the server has it, the reply stays as it was written. */
  async AddFurtherQuestion(context: HandlerContext, reply: CaseReply): Promise<void> {
    const { AddedFurtherQuestion, FetchMessages, HideFurtherQuestionModal, HideReport, PromptingForCaseOutcomes } =
      MessageListActions.Actions;
    context.dispatchMe();
    const address = "/consultation/addAdditionalQuestions";
    const text: WrittenText = { name: `the reply to case ${reply.id}`, address, fields: reply };
    const send = async () => mustSucceed(await http.upload<Added>(address, reply));
    const shown = shownOf(context, reply.id).find(Boolean);
    const answer = await attempt<Added | Unseen | undefined>(
      context,
      async () =>
        (await findUnseen(shown)) ??
        pastLostAnswer(context, text, send, () => findReply(reply)).catch((error) => explain(reply.id, error, shown)),
      REPLY_FAILED,
    );
    if (!answer) return;
    if ("unseen" in answer) {
      await tellNewReport(context, answer.unseen);
      return;
    }
    context.dispatch(AddedFurtherQuestion(reply.id));
    SOUND_SENT.play();
    const state = context.currentState<DoctorState>();
    const [isReplying, isReading] = shownOf(context, reply.id);
    if (isReplying) context.dispatch(HideFurtherQuestionModal());
    if (isReading) context.dispatch(HideReport());
    // Its rating is due after the next answer.
    const greeting = state.get("messageList").get("missingOutcomesPrompt");
    if (greeting.get("show")) context.dispatch(PromptingForCaseOutcomes(greeting.get("offset")));
    // Meanwhile a new case or a call may lie over the list.
    const isCovered = state.getIn(["livecall", "livecall"]);
    if (!isCovered) await context.dispatch(FetchMessages({ period: "outstanding", offset: 0 }));
  },

  AddedFurtherQuestion: SimpleAction<Id>(),

  /** Tells whether the file, one of the patient's or one from the device, is attached now. */
  async AttachFileToConsultationReply(
    context: HandlerContext<PatientFileRecord>,
    chosen: PatientFileRecord | Blob,
  ): Promise<boolean> {
    const { ShowAlert } = UIActions.Actions;
    const replied = repliedCase(context);
    if (!replied) return false;
    const isFromDevice = chosen instanceof Blob;
    if (!isFromDevice && replied.get("attachFiles")?.some((file) => isSameId(file.get("id"), chosen.id))) {
      await context.dispatch(ShowAlert(`File already selected: ID ${chosen.id}`));
      return false;
    }

    const work = {
      caseId: replied.get("id"),
      folderId: replied.getIn(["folder", "id"]),
      nhsNumber: replied.getIn(["patient", "nhsNumber"]),
    };
    const store = (): Promise<StoredFile> =>
      isFromDevice
        ? uploadFile(work, { file: chosen, consultationId: work.caseId, consented: false, hidden: true })
        : attachFile(context, work, { fileId: chosen.id, hidden: true });
    const stored = await attempt(context, store, isFromDevice ? uploadRefused : notCompleted).finally(holdFiles());
    // By now the reply may be one to another case, about another patient.
    if (!stored || !isSameId(repliedCase(context)?.get("id"), work.caseId)) return false;
    context.dispatchMe(stored.file);
    return true;
  },

  RemoveAttachedFileFromConsultationReply: SimpleAction<number>(),

  async RemoveLastQuestion(context: HandlerContext, question: { id: Id; [field: string]: unknown }): Promise<void> {
    const { RefreshMessages } = MessageListActions.Actions;
    context.dispatchMe();
    await attempt(context, async () => {
      mustSucceed(await http.post("/consultation/retractLastQuestion", question));
      await context.dispatch(RefreshMessages());
    });
  },
};

let page: Pick<HandlerContext, "currentState"> | undefined;

/** Between views nobody is asked: they are there again with their reports. Only the page takes them along. */
function repliesAside(): UnsavedWork[] {
  const aside = page?.currentState<CaseListsState>().get("messageList").get("setAside");
  const written = aside?.filter((one) => one.get("typedReply")?.trim() || one.get("attachFiles")?.size);
  return (written?.toArray() ?? []).map((one) => ({ ...unsentReply(one.get("id")), outlivesView: true }));
}

/** What waits for the specialist's answer may be a colleague's question. */
async function findReply({ id, questions }: CaseReply): Promise<Added | undefined> {
  const { call } = await http.get<{ call: CaseRecord }>(path`/consultation/case/${id}`);
  const asked = call.request?.question?.at(-1)?.question ?? "";
  const texts: string[] = JSON.parse(questions);
  return call.clarified && texts.every((text) => asked.includes(text.trim())) ? { success: true } : undefined;
}

async function findUnseen(shown: Persistent<CaseRecord> | undefined): Promise<Unseen | undefined> {
  const latest = shown && (await fetchCase(shown.get("id")));
  if (!latest) return undefined;
  if (hasNewReport(persist(latest), shown)) return { unseen: latest };
  // Nobody may reply to an unread report, and the mark of this one may have failed.
  if (latest.summary?.readByRequester === false) await sendMark(shown);
  return undefined;
}

/** A reply that can't be taken now would be refused again. */
async function explain(id: Id, error: unknown, shown?: Persistent<CaseRecord>): Promise<Unseen> {
  if (error instanceof Finding || isToldByThePage(error)) throw error;
  const call = await fetchCase(id).catch(reportFailure);
  if (call && shown && hasNewReport(persist(call), shown)) return { unseen: call };
  const reason = (call && whyNotReplyable(call)) || objectionOf(error);
  throw reason ? new Finding(`${reason} What you have written stays here, to be copied or sent later.`) : error;
}

function whyNotReplyable({ id, clarified, isAddendum, replyable, request }: CaseRecord): string | undefined {
  if (replyable) return undefined;
  if (isAddendum) return `The specialist is adding to the report on case ${id}. You can reply once that has arrived.`;
  if (!clarified) return `The latest report on case ${id} takes no replies.`;
  return request?.question?.at(-1)?.user?.isDoctor
    ? `A reply to case ${id} was sent already, and waits for its answer.`
    : `Case ${id} was passed on, and waits for its answer.`;
}

/** The one whose reply is open, also over another case's report. */
function repliedCase({ currentState }: Pick<HandlerContext, "currentState">): Persistent<RepliedCase> | undefined {
  const list = currentState<CaseListsState>().get("messageList");
  return list.get("consultationOfFurtherQuestion") ?? list.get("openedReport") ?? undefined;
}
