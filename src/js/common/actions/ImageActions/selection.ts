/*
 * Acts on several files at once: downloads, uploads to a connection, deletes, flags or e-mails
 * them. Each handler takes the files it is given, or else the selection in the store, and settles
 * on them before it waits for anything. Deleting, flagging and e-mailing go through `attempt`,
 * which gives undefined after a failure; deleting and flagging then skip the refresh of the
 * library. Download and upload are not waited for and catch their own failures. Uploads share one
 * notice on the screen, which they claim through claimUploadNotice.
 */
import type { List } from "immutable";
import type { DoctorState } from "../../../doctor/store";
import type { PatientFileRecord } from "../../records/files/PatientFolderRecord";
import type { Id } from "../../records/people/UserRecord";
import { offerDownload } from "../../utils/files/offerDownload";
import type { DownloadLink } from "../../utils/server/awaitToken";
import { formEncode } from "../../utils/server/formEncode";
import { failureOf, http } from "../../utils/server/http";
import { Refusal } from "../../utils/server/mustSucceed";
import type { HandlerContext } from "../../utils/store/buildActions";
import type { Persistent } from "../../utils/store/persistent";
import { centred } from "../../utils/texts/markup";
import { attempt, isToldByThePage, reportFailure } from "../attempt";
import { confirmed } from "../confirmed";
import { perhapsSent } from "../lostAnswers";
import { closeNotice, notify } from "../notify";
import { placeOnScreen } from "../placeOnScreen";
import { switchTo } from "../switchTo";
import { UIActions } from "../UIActions";
import { ImageActions } from ".";
import { filesIn } from "./filesIn";
import { NOT_FLAGGED } from "./notFlagged";

/** What the server itself can't do, it says by other numbers. */
const UNANSWERED = [0, 502, 504];

type ChosenFiles = List<Persistent<PatientFileRecord>>;
/**
 * Without `images` the selection in the store is meant. An empty list is not replaced by it.
 */
type Files = { images?: ChosenFiles };

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** The patient's number is the GP system's own. */
type ToConnection = Files & { overwrite: boolean; connection: string; emisPatientNumber?: string | null };

/**
 * Put together once, when the upload is asked for. The repeats after a virus check or after the
 * question about overwriting send these same files, even if the selection has changed since.
 */
type Upload = { ids: Id[]; connection: string; emisPatientNumber: string | null };

const INFECTED = "One of the selected files contains a computer virus. It has already been quarantined.";

const NOTICE = "connectionUpload";
/**
 * In milliseconds, between two questions whether the virus check is done.
 */
const CHECK_DELAY = 3000;
const NOTICE_SECONDS = 6;

/**
 * Shared by all uploads of this module, so that an earlier one can find out that a later one has
 * taken the notice over.
 */
const claimUploadNotice = placeOnScreen();

/**
 * What can be done with the selected files, or with those that are named: whoever has asked the user about them names
 * them, as the GP system may have opened another patient's by the answer.
 */
export const selectionHandlers = {
  async DownloadSelectedImages(context: HandlerContext, { images }: Files = {}): Promise<void> {
    const ids = idList(context, { images });
    context.dispatchMe();
    // Not awaited: the handler ends while the files are still being prepared, so failures have to
    // be caught on the promise itself.
    const download = offerDownload({
      texts: {
        preparing: "Preparing files...",
        checking: "Checking files for virus...",
        infected: INFECTED,
        ready: "to download the zip archive.",
      },
      request: () => http.get<DownloadLink>(`/api/images/zipLink?${ids}`),
      addressOf: (token) => `/api/images/zipDownload?${formEncode({ p: token })}`,
    });
    download.catch((error: unknown) => {
      reportFailure(error);
      if (isToldByThePage(error)) return;
      context.dispatch(UIActions.Actions.ShowAlert("There was an error preparing the files. Please try again later."));
    });
  },

  /** To the GP system from which the library was opened. It goes on in the background. */
  async UploadSelectedImagesToConnection(
    context: HandlerContext,
    { overwrite, connection, ...chosen }: ToConnection,
  ): Promise<void> {
    const library = context.currentState<DoctorState>().get("images");
    // The defaults replace only undefined. An emisPatientNumber of null stays null and is not
    // filled in from the library.
    const { images = library.get("selected"), emisPatientNumber = library.get("emisPatientNumber") } = chosen;
    const upload = { ids: images.map((file) => file.get("id")).toArray(), connection, emisPatientNumber };
    context.dispatchMe();
    // Without this catch a failed upload would be an unhandled rejection, since nobody waits for
    // the promise.
    uploadToConnection(context, upload, overwrite).catch((error: unknown) => {
      console.error("unable to upload file: ", failureOf(error).status);
      const message = `There was an error uploading the selected files: ${failureOf(error).status}`;
      context.dispatch(UIActions.Actions.ShowAlert(message));
    });
  },

  /**
   * Or undeletes them, if the first is deleted: the one request does either, by how each file is by then. Tells whether
   * that is done.
   */
  async DeleteSelectedImages(context: HandlerContext, { images }: Files = {}): Promise<boolean> {
    const files = images ?? context.currentState<DoctorState>().get("images").get("selected");
    // The first file decides for all of them: if it is shown as present, the whole selection is to
    // be deleted. With no files this is true, and isOn then finds nothing left to turn.
    const isWanted = !files.first()?.get("hidden");
    context.dispatchMe();
    // Shared by the two functions below: isOn narrows it to the files that still need turning, and
    // `turn` sends just those.
    let left = files;
    const turning = {
      async isOn() {
        // With files 1 and 2 chosen for deletion and 2 already hidden, `left` becomes [1] and the
        // answer is false, so the request names 1 alone. Naming 2 as well would bring it back.
        left = await filesToTurn(files, isWanted);
        return left.isEmpty() ? isWanted : !isWanted;
      },
      turn: () => http.post(`/api/images/delete?${idList(context, { images: left })}`),
    };
    const isDone = await attempt(context, () => switchTo(isWanted, turning), notDeleted);
    // Without an offset, so the user stays on the page that is shown.
    if (isDone !== undefined) await context.dispatch(ImageActions.Actions.FetchImages());
    return isDone === true;
  },

  async FlagSelectedImagesAsSensitive(context: HandlerContext, { images }: Files = {}): Promise<void> {
    const ids = idList(context, { images });
    context.dispatchMe();
    const flag = () => http.post(`/api/images/makeImagesSensitive?${ids}`, {}, { unread: true });
    const answer = await attempt(context, flag, NOT_FLAGGED);
    if (answer !== undefined) await context.dispatch(ImageActions.Actions.FetchImages());
  },

  async EmailSelectedImages(
    context: HandlerContext,
    { emailAddress, images }: Files & { emailAddress: string },
  ): Promise<void> {
    const ids = idList(context, { images });
    context.dispatchMe();
    const answer = await attempt(
      context,
      () => http.post(`/api/images/email?${ids}`, { emailAddress }),
      (error) => {
        if (isToldByThePage(error)) return undefined;
        const { status } = failureOf(error);
        // With these numbers nobody knows whether the mail went out, so the text must not say that
        // it failed. Of the rest, 400 means a virus, and another status such as 413 or 500 is told
        // as too large.
        if (UNANSWERED.includes(status)) return centred(perhapsSent());
        return status === 400
          ? centred(
              "One of the files contains a computer virus. The file has been quarantined and the e-mail has not been sent.",
            )
          : centred("The files are too large to be sent by e-mail.");
      },
    );
    // The failure has been dealt with in `attempt`; going on would tell the user that the files
    // were sent.
    if (answer === undefined) return;
    const message = centred("The selected images have been sent to the mailbox.");
    await context.dispatch(UIActions.Actions.ShowAlert(message));
  },
};

/** Those that are not yet deleted, or undeleted, as it is wanted. A folder may leave out what is deleted. */
async function filesToTurn(files: ChosenFiles, isWanted: boolean): Promise<ChosenFiles> {
  // A set, so that a folder with several of the chosen files is fetched once.
  const folderIds = files.map((file) => file.get("folderId") ?? "").toSet();
  const latest = (await Promise.all(folderIds.map(filesIn))).flat();
  // A file that its folder no longer lists counts as deleted, just like one that is listed as
  // hidden.
  const isThere = (id: Id): boolean => latest.some((file) => file.id === id && !file.hidden);
  // For a deletion those that are there remain, for an undeletion those that are not. If 1 is
  // there and 2 is hidden, deleting gives [1] and undeleting gives [2].
  return files.filter((file) => isThere(file.get("id")) === isWanted);
}

/**
 * A refusal is told in the words of the server's answer. Undefined leaves a failure to the page,
 * which tells it already.
 */
function notDeleted(error: unknown): string | undefined {
  if (error instanceof Refusal) return String((error.answer as { errors?: string }).errors ?? "");
  return isToldByThePage(error) ? undefined : "There was an error deleting the selected files. Please try again later.";
}

/**
 * Files 4 and 7 give "ids=4&ids=7", the repeated form in which the requests here name their files.
 */
function idList({ currentState }: Pick<HandlerContext, "currentState">, { images }: Files = {}): string {
  const files = images ?? currentState<DoctorState>().getIn(["images", "selected"]);
  return files.map((file) => formEncode({ ids: file.get("id") })).join("&");
}

/**
 * Sends the same request again until the virus check has a result. A failure other than 409 is
 * thrown on to the caller, which shows the alert.
 */
async function uploadToConnection(context: Context, upload: Upload, overwrite: boolean): Promise<void> {
  const isLatest = claimUploadNotice();
  const say = (kind: "loading" | "error" | "info", text: string, seconds?: number): void => {
    // An upload that has lost its place keeps running but says nothing, so it can't write over the
    // notice of the later one.
    if (isLatest()) notify(kind, text, { key: NOTICE, seconds });
  };
  say("loading", "Preparing files...");
  try {
    while (true) {
      const { virusCheckStatus } = await http.post<DownloadLink>("/api/images/uploadToConnection", {
        ...upload,
        overwrite,
      });
      if (virusCheckStatus === "Checking") {
        say("loading", "Checking files for virus...");
        await new Promise((resolve) => setTimeout(resolve, CHECK_DELAY));
        continue;
      }
      closeNotice(NOTICE);
      if (virusCheckStatus === "VirusFound") say("error", INFECTED);
      // VirusFound ends here too, after its notice. The library is fetched again only after
      // VirusFree.
      if (virusCheckStatus !== "VirusFree") return;
      say("info", `The selected file(s) will be uploaded to ${upload.connection} shortly.`, NOTICE_SECONDS);
      await context.dispatch(ImageActions.Actions.FetchImages());
      return;
    }
  } catch (error) {
    closeNotice(NOTICE);
    // 409 is the answer when some of the files were uploaded before, which is a question for the
    // user and not an error.
    if (failureOf(error).status !== 409) throw error;
    const question = `Some of the selected files have previously been uploaded to ${upload.connection} already. Would you like to overwrite them?`;
    const isWanted = await confirmed(context, { message: question, okLabel: "Yes", cancelLabel: "No" });
    // Starts over with `overwrite` set and claims the notice anew, as the user may have taken long
    // to answer.
    if (isWanted) await uploadToConnection(context, upload, true);
  }
}
