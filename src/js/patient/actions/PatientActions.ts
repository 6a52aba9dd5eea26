import { attempt, NOT_COMPLETED, quietly, reportFailure } from "../../common/actions/attempt";
import { ifLost, pastFailure } from "../../common/actions/pastFailure";
import { placeOnScreen } from "../../common/actions/placeOnScreen";
import { UIActions } from "../../common/actions/UIActions";
import { whileBusy } from "../../common/actions/whileBusy";
import type { FieldAnswer } from "../../common/records/forms/ReferralForm";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import type { Wait } from "../../common/reducers/waits";
import type { AnswerChange } from "../../common/utils/cases/referralForm";
import { failureOf, http } from "../../common/utils/server/http";
import { mustSucceed, Refusal } from "../../common/utils/server/mustSucceed";
import { path } from "../../common/utils/server/path";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/store/buildActions";
import type { AnswerSet, ChosenFile, PatientPageState, SendingFailure } from "../reducers/PatientState";
import { currentQuestion, type Question } from "../reducers/questions";
import { STEP_DOWNLOAD_REPORT } from "../reducers/steps";
import { forgetAnswers, keepAnswer, noteFiles, withKeptAnswers } from "./keptAnswers";
import { makeThumbnail } from "./makeThumbnail";
import { FormerArrived, type Submission, submit } from "./submit";

type Identity = { dateOfBirth: string };
type Consent = { consented: boolean | null };
type Rating = Identity & { code: string; star: number; comment: string };
type FolderRequest = Identity & { code: string; callback?: () => void };

/** Answers that say nothing about the date of birth: the same request may succeed a moment later. */
const NOT_JUDGED = [408, 409, 429];

function isRefused(error: unknown): boolean {
  const { status } = failureOf(error);
  return error instanceof Refusal || (status >= 400 && status < 500 && !NOT_JUDGED.includes(status));
}

/** This page has no session, and so nothing else that would tell of a refused request. */
const tellAlways = (): string => NOT_COMPLETED;

const claimInteraction = placeOnScreen();

/** Of an answer that refuses the request: the server's own words. */
const wordsOf = (error: unknown): string | undefined =>
  (failureOf(error).answer as { message?: string } | undefined)?.message;

function linkCode({ currentState }: Pick<HandlerContext, "currentState">): string {
  return currentState<PatientPageState>().get("patient").get("interaction")?.get("code") ?? "";
}

const toTop = (): void => window.scrollTo(0, 0);

/** What a patient does on the page that their link opens. */
export const PatientActions = buildActions({
  Busy: SimpleAction<Wait | undefined>(),
  NotBusy: SimpleAction<Wait | undefined>(),

  async FetchInteraction(context: HandlerContext<string>, code: string): Promise<void> {
    const { FetchedInteraction } = PatientActions.Actions;
    context.dispatchMe(code);
    await whileBusy(context, async () => {
      const answer = await http.get<PatientInteraction>(path`/patients/interactions/${code}`).catch(reportFailure);
      await context.dispatch(FetchedInteraction(answer || undefined));
    });
  },

  FetchedInteraction: SimpleAction<PatientInteraction | undefined>(),

  /** The page asks again and again: it neither shows that it is busy nor ends what others are busy with. */
  async FetchInteractionFolder(context: HandlerContext<string>, request: FolderRequest): Promise<void> {
    const { FetchedInteractionFolder } = PatientActions.Actions;
    const { code, dateOfBirth, callback } = request;
    const isCurrent = claimInteraction.join();
    context.dispatchMe(code);
    try {
      const address = path`/patients/interactions/folder/${code}`;
      const answer = mustSucceed(await http.get<PatientInteraction>(address, { dateOfBirth }));
      if (isCurrent()) await context.dispatch(FetchedInteractionFolder(answer));
      callback?.();
    } catch (error) {
      reportFailure(error);
    }
  },

  FetchedInteractionFolder: SimpleAction<PatientInteraction>(),

  /** Whether it is the right date of birth. When the server did not judge it, its reason, if it gives one. */
  async VerifyInteraction(
    context: HandlerContext<Identity>,
    { dateOfBirth }: Identity,
  ): Promise<boolean | string | undefined> {
    const { FailedToVerifyInteraction, VerifiedInteraction } = PatientActions.Actions;
    const address = path`/patients/interactions/${linkCode(context)}`;
    claimInteraction();
    context.dispatchMe({ dateOfBirth });
    return whileBusy(context, async () => {
      try {
        const answer = mustSucceed(await http.post<PatientInteraction>(address, { dateOfBirth }));
        await context.dispatch(VerifiedInteraction(answer));
        return true;
      } catch (error) {
        reportFailure(error);
        // After several wrong ones it says for how long no other is tried.
        if (!isRefused(error)) return failureOf(error).status === 429 ? wordsOf(error) : undefined;
        await context.dispatch(FailedToVerifyInteraction());
        return false;
      }
    });
  },

  VerifiedInteraction({ dispatchMe }: HandlerContext<PatientInteraction>, answer: PatientInteraction): void {
    toTop();
    // They have arrived, even if this page never heard of it.
    if (answer.status === "Completed") forgetAnswers(answer.code ?? "");
    dispatchMe(withKeptAnswers(answer));
  },

  FailedToVerifyInteraction: SimpleAction(),

  async CompleteVideoCall(context: HandlerContext, { dateOfBirth }: Identity): Promise<void> {
    const { VerifyInteraction } = PatientActions.Actions;
    const code = linkCode(context);
    context.dispatchMe();
    const isOver = async (): Promise<boolean> => {
      const link = await http.get<PatientInteraction>(path`/patients/interactions/folder/${code}`, { dateOfBirth });
      return link.status === "Completed" || link.status === "Cancelled";
    };
    const complete = async (): Promise<void> => {
      await pastFailure(() => http.post("/patients/completeVideoCall", { code, dateOfBirth }), ifLost(isOver));
      await context.dispatch(VerifyInteraction({ dateOfBirth }));
    };
    await attempt(context, complete, tellAlways);
  },

  async EvaluateDoctor(context: HandlerContext, { dateOfBirth, code, star, comment }: Rating): Promise<void> {
    const { EvaluatedDoctor } = PatientActions.Actions;
    context.dispatchMe();
    const rate = async (): Promise<void> => {
      const fields = { dateOfBirth, code, star, comment };
      const answer = await http.post<Pick<PatientInteraction, "evaluateStar">>("/patients/evaluateDoctor", fields);
      await context.dispatch(EvaluatedDoctor(mustSucceed(answer)));
    };
    await attempt(context, rate, tellAlways);
  },

  EvaluatedDoctor: SimpleAction<Pick<PatientInteraction, "evaluateStar">>(),

  /** One picture after the other: a phone has no room for many of them unpacked at once. */
  async SelectedImages({ dispatch }: HandlerContext, files: Iterable<File>): Promise<void> {
    const { AddImage } = PatientActions.Actions;
    const chosen = [...files];
    const isPicture = (file: File): boolean => file.type.startsWith("image");
    for (const file of chosen) if (!isPicture(file)) dispatch(AddImage({ file, thumbnail: null }));

    const unreadable: string[] = [];
    for (const file of chosen.filter(isPicture)) {
      const thumbnail = await makeThumbnail(file).catch(reportFailure);
      if (thumbnail) dispatch(AddImage({ file, thumbnail }));
      else unreadable.push(file.name);
    }
    if (unreadable.length > 0) {
      const message = `Not added, because this phone or computer cannot open it: ${unreadable.join(", ")}`;
      await dispatch(UIActions.Actions.ShowAlert(message));
    }
  },

  AddImage(context: HandlerContext<ChosenFile>, chosen: ChosenFile): void {
    noteFiles(linkCode(context), true);
    context.dispatchMe(chosen);
  },

  RemoveImage(context: HandlerContext<number>, index: number): void {
    const { size } = context.currentState<PatientPageState>().get("patient").get("images");
    noteFiles(linkCode(context), size > 1);
    context.dispatchMe(index);
  },

  SetConsented: SimpleAction<Consent>(),

  ChosenImages({ dispatchMe }: HandlerContext<Consent>, consent: Consent): void {
    toTop();
    dispatchMe(consent);
  },

  BackToUpload: SimpleAction(),

  UpdateFieldValue(context: HandlerContext<FieldAnswer>, value: FieldAnswer): void {
    const question = currentQuestion(context.currentState<PatientPageState>().get("patient"));
    if (question) keepAnswer(linkCode(context), { id: question.get("id"), value });
    context.dispatchMe(value);
  },

  /** The same on the older page, which shows all fields at once. */
  UpdateAnswer(context: HandlerContext<AnswerChange>, change: AnswerChange): void {
    const isAboutFurtherFiles = context.currentState<PatientPageState>().get("patient").get("questionnaireIndex") > 0;
    if (!isAboutFurtherFiles) keepAnswer(linkCode(context), change);
    context.dispatchMe(change);
  },

  GotoFormFieldUploadPage: SimpleAction(),
  GotoFormFieldPage: SimpleAction<Question>(),
  ShowPrevFormField: SimpleAction(),

  /** Each question gets an address of its own, so that the phone's Back leads to the one before. */
  ShowNextFormField({ dispatchMe, updateHistory }: HandlerContext): void {
    toTop();
    dispatchMe();
    updateHistory(crypto.randomUUID());
  },

  CompletedQuestionnaire({ dispatchMe }: HandlerContext<{ fields: AnswerSet }>, answers: { fields: AnswerSet }): void {
    toTop();
    dispatchMe(answers);
  },

  EditQuestionnaire: SimpleAction<number>(),

  async UploadImages(
    context: HandlerContext<Pick<Submission, "interaction" | "images" | "progressCallback">>,
    submission: Submission,
  ): Promise<void> {
    const { UploadedImages, UploadImagesError } = PatientActions.Actions;
    const { interaction, images, progressCallback } = submission;
    context.dispatchMe({ interaction, images, progressCallback });
    await whileBusy(context, async () => {
      try {
        await submit(submission);
      } catch (error) {
        reportFailure(error);
        progressCallback(null);
        const isFormerThere = error instanceof FormerArrived;
        toTop();
        await context.dispatch(UploadImagesError({ ...failureOf(error), isFormerThere }));
        return;
      }
      forgetAnswers(linkCode(context));
      await context.dispatch(UploadedImages());
    });
  },

  /**
   * The document itself: its address would stay in the phone's history, with all that it takes to open it. Nothing comes
   * back when the server did not judge the request.
   */
  async FetchReport(context: HandlerContext, { dateOfBirth }: Identity): Promise<Blob | "refused" | undefined> {
    const step = context.currentState<PatientPageState>().get("patient").get("step");
    const name = step === STEP_DOWNLOAD_REPORT ? "downloadReportPdf" : "downloadDoctorReportPdf";
    const fields = { code: linkCode(context), attach: true, dateOfBirth };
    return quietly(context, async () => {
      try {
        const report = await http.get<Blob>(`/consultation/${name}`, fields, { asFile: true });
        // It comes as something to be saved, which a browser would not show.
        return new Blob([report], { type: "application/pdf" });
      } catch (error) {
        if (!isRefused(error)) throw error;
        reportFailure(error);
        return "refused";
      }
    });
  },

  UploadedImages: SimpleAction(),
  UploadImagesError: SimpleAction<SendingFailure>(),
});
