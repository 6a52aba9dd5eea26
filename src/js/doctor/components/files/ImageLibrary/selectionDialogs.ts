/*
 * Asks the user before selected files are downloaded, uploaded, e-mailed, flagged or deleted, and
 * dispatches the matching image action after a yes. The files come in as an argument and the same
 * immutable list goes on to the action, so a selection that changes while a dialog is open doesn't
 * change what is acted on. Input that can't be accepted ends in an alert before the question is
 * put. Most of these promises settle with the answer, not with the request; only the deletion
 * passes on the result of its action.
 */
import { List } from "immutable";
import { confirmed } from "../../../../common/actions/confirmed";
import { ImageActions } from "../../../../common/actions/ImageActions";
import { prompted } from "../../../../common/actions/prompted";
import { UIActions } from "../../../../common/actions/UIActions";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { centred, html, type Markup } from "../../../../common/utils/texts/markup";
import { validEmail } from "../../../../common/utils/validate";
import { groupFiles, type LibraryFile } from "./groupFiles";

const { ShowAlert } = UIActions.Actions;
const {
  DeleteSelectedImages,
  DownloadSelectedImages,
  EmailSelectedImages,
  FlagSelectedImagesAsSensitive,
  UploadSelectedImagesToConnection,
} = ImageActions.Actions;

/** The largest file, in bytes, that a GP system takes as an attachment. */
export const CONNECTION_SIZE_LIMITS: Record<string, number> = { EMIS: 5_000_000, SystmOne: 2_000_000 };

const YES_OR_NO = { okLabel: "Yes", cancelLabel: "No" };

const IDENTIFIABLE = html`<b>This document contains patient identifiable data.</b><br/><br/>Select yes to confirm you will handle the document in accordance with your organisation's information governance policies and procedures. `;

/** Another patient's file is easily among them: the last question names them all. */
function patientsOf(files: List<LibraryFile>): Markup[] {
  // One line for each patient, however many files they have, such as "Sam ROWNTREE · -". The
  // leading break, after the one that ends the question, leaves an empty line above the first
  // name.
  return groupFiles(files, "patient").map(({ headingLabel }) => html`<br/>${headingLabel.join(" · ")}`);
}

export async function downloadSelection(dispatch: Dispatch, images: List<LibraryFile>): Promise<void> {
  const question = { message: IDENTIFIABLE, okLabel: "Yes", cancelLabel: "Cancel" };
  // The dispatch isn't awaited, so the caller gets control back while the download may still be
  // under way.
  if (await confirmed({ dispatch }, question)) dispatch(DownloadSelectedImages({ images }));
}

/**
 * `emisPatientNumber` is settled by the caller before the question and passed on untouched, so a
 * patient who is opened in the GP system meanwhile doesn't become the target.
 */
export async function uploadSelection(
  dispatch: Dispatch,
  connection: string,
  images: List<LibraryFile>,
  emisPatientNumber: string | null,
): Promise<void> {
  // A connection without an entry in the table has no limit, as no size is greater than infinity.
  const limit = CONNECTION_SIZE_LIMITS[connection] ?? Number.POSITIVE_INFINITY;
  // One file that is too large stops the whole upload, and the question isn't asked. A file of
  // exactly the limit passes, and one without a known size counts as 0 and passes too.
  if (images.some((file) => (file.get("size") ?? 0) > limit)) {
    // Megabytes are counted in millions here, as in the table: 5_000_000 / 1_000_000 reads "5Mb".
    dispatch(
      ShowAlert(
        centred(
          `Some of the selected files have exceeded the size limit of attachments in ${connection} (${limit / 1_000_000}Mb). Please select other files.`,
        ),
      ),
    );
    return;
  }
  const message = html`Are you sure you want to upload the selected file(s) to ${connection}? They are about:<br/>${patientsOf(images)}`;
  if (await confirmed({ dispatch }, { message, ...YES_OR_NO })) {
    dispatch(UploadSelectedImagesToConnection({ overwrite: false, connection, images, emisPatientNumber }));
  }
}

/**
 * Two dialogs in a row: the first asks for the address, with the user's own filled in, the second
 * for consent to send to it. Leaving either one sends nothing.
 */
export async function emailFiles(
  dispatch: Dispatch,
  ownAddress: string | null | undefined,
  images: List<LibraryFile>,
): Promise<void> {
  const answer = await prompted(
    { dispatch },
    {
      title: "Send photos, videos and other documents",
      message: "Enter e-mail address:",
      text: true,
      input: ownAddress ?? "",
    },
  );
  // A missing answer and one of blanks both become "", which ends the flow without an alert.
  // Trimming comes before the check, so a blank that was pasted along with the address doesn't
  // make it invalid.
  const emailAddress = String(answer ?? "").trim();
  if (!emailAddress) return;
  // A refused address ends the flow; the prompt doesn't come back by itself.
  if (!validEmail(emailAddress)) {
    dispatch(ShowAlert("The e-mail address you have entered is not a valid NHS e-mail address."));
    return;
  }
  // Shows the trimmed address, the very one that the action receives.
  const message = html`Are you sure you want to send the documents to ${emailAddress}? They are about:<br/>${patientsOf(images)}`;
  if (await confirmed({ dispatch }, { message })) dispatch(EmailSelectedImages({ emailAddress, images }));
}

export async function flagSelection(dispatch: Dispatch, images: List<LibraryFile>): Promise<void> {
  const question = {
    title: "Flag file as sensitive?",
    message:
      "This thumbnail will be marked as sensitive and blurred to everyone using Vornalix. Once applied, this flag cannot be removed. Are you sure you want to continue?",
    okLabel: "Confirm",
    cancelLabel: "Cancel",
  };
  if (await confirmed({ dispatch }, question)) dispatch(FlagSelectedImagesAsSensitive({ images }));
}

/** Deletes these files, or brings them back when the first is deleted; tells whether it did. */
export async function deleteFiles(dispatch: Dispatch, images: List<LibraryFile>): Promise<boolean> {
  // The first file decides the wording for all of them: with a deleted file in front the question
  // says "undelete", even if others aren't deleted. An empty list reads as "delete". The action
  // gets the files without a direction, so this choice and what the action does with the same list
  // have to agree.
  const isDeleted = images.first()?.get("hidden");
  const change = isDeleted ? "undelete" : "delete";
  const loss = isDeleted
    ? ""
    : html`<br/><br/>If they belong to a case, its specialists will no longer see them, either.`;
  // Groups twice, by patient and then each patient's files by day, so somebody whose files came on
  // two days gets one line with both days. `groupFiles` takes a List, hence the wrapping of the
  // inner files.
  const patients = groupFiles(images, "patient").map(({ headingLabel, files }) => {
    const days = groupFiles(List(files), "date").map(({ key }) => key);
    return html`<br/>${headingLabel.join(" · ")}, uploaded ${days.join(", ")}`;
  });
  const message = html`Are you sure you want to ${change} the selected files? They are about:<br/>${patients}${loss}`;
  if (!(await confirmed({ dispatch }, { message, ...YES_OR_NO }))) return false;
  // Returns what the action reports, so true means more than that the user agreed.
  return dispatch(DeleteSelectedImages({ images }));
}
