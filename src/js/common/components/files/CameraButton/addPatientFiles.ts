/*
 * Leads the user through choosing files, reviewing them and naming a patient, then dispatches the
 * upload. The two exported flows differ in which comes first, and share gather and upload for the
 * rest. Each step is awaited, and giving up at one of them ends the flow before anything is
 * uploaded.
 */
import { confirmed } from "../../../actions/confirmed";
import { gatherFiles } from "../../../actions/gatherFiles";
import { holdWhileAsked } from "../../../actions/holdFiles";
import { promptedPatient } from "../../../actions/promptedPatient";
import { dropCopies } from "../../../actions/sendEach";
import { trackEvent } from "../../../mixpanel";
import type { PromptedPatient } from "../../../records/dialogs";
import type { UploadFileEntry, UploadReviewRequest } from "../../../records/files/ImageEditing";
import type { CaptureHint, CaptureMode } from "../../../utils/files/captureModes";
import { isApp } from "../../../utils/screen/device";
import type { Dispatch } from "../../../utils/store/buildActions";

type Capture = { mode: CaptureMode; captureHint?: CaptureHint; nhsNumber?: string };

const PHONE_TITLE = "Add photos or videos";

/** The referrer's way: the files first, then whom they are about. */
export async function addCapturedFiles(dispatch: Dispatch, { nhsNumber, ...capture }: Capture): Promise<void> {
  const review = { title: isApp() ? PHONE_TITLE : "Add files", okButton: "Next" };
  // The patient's number is already split off from capture, since gathering has no use for it.
  const files = await gather(dispatch, capture, review);
  if (!files) return;

  // holdWhileAsked is called as soon as the prompt has been asked for, and what it returns runs
  // once the prompt settles, be it with a patient, without one or by an error.
  const patient = await promptedPatient(
    { dispatch },
    {
      consent: true,
      nhsNumber,
      title: isApp() ? PHONE_TITLE : "Find a patient",
      // Here the user has files to lose, so closing the prompt goes through a question; proceed is
      // called only after a yes.
      warningClose: async (proceed) => {
        const message = "These files will be discarded and your changes will not be saved. Do you wish to continue?";
        if (await confirmed({ dispatch }, { title: "Confirm", message })) proceed();
      },
    },
  ).finally(
    holdWhileAsked(() => dispatch((_, getState) => getState().getIn(["ui", "showNhsNumberPrompt", "callback"]))),
  );
  // The files were gathered before the patient was known, so without a patient they have to be
  // given up here.
  if (!patient) return dropCopies(files);
  const { FetchRecentlyPatients } = (await liveCallActions()).Actions;
  await upload(dispatch, patient, files, () => dispatch(FetchRecentlyPatients()));
  // Comes after the awaited upload, so one that throws isn't counted.
  trackEvent("Upload files for patient");
}

/** Everybody else's way: the patient first. */
export async function addFilesOfPatient(dispatch: Dispatch, { nhsNumber, ...capture }: Capture): Promise<void> {
  const title = isApp() ? PHONE_TITLE : "Upload files";
  const icon = isApp() ? "camera_alt" : "add_a_photo";
  const patient = await promptedPatient({ dispatch }, { consent: true, nhsNumber, title, icon });
  // Without a patient the right-hand side is never run: no files are asked for, and files is falsy
  // for the next line.
  const files = patient && (await gather(dispatch, capture, { title }));
  if (files) await upload(dispatch, patient, files);
}

function gather(
  dispatch: Dispatch,
  capture: Omit<Capture, "nhsNumber">,
  review: Pick<UploadReviewRequest, "title" | "okButton">,
): Promise<UploadFileEntry[] | null> {
  // An upload that is tried again must not store a file twice.
  const toEntry = (blob: Blob): UploadFileEntry => ({ blob, uuid: crypto.randomUUID() });
  // The uuid is made once, when a blob becomes an entry, and travels with it to the upload.
  return gatherFiles(dispatch, { ...capture, toEntry, review });
}

/** The button stands on the pages of other applications too, which have no use for the rest of these actions. */
const liveCallActions = async () => (await import("../../../../doctor/actions/LiveCallActions")).LiveCallActions;

async function upload(
  dispatch: Dispatch,
  patient: PromptedPatient,
  files: UploadFileEntry[],
  callback?: () => void,
): Promise<void> {
  const { nhsNumber, consented } = patient;
  const { UploadImage } = (await liveCallActions()).Actions;
  // A consent of null is passed on as undefined, while false stays false.
  await dispatch(UploadImage({ nhsNumber, patient, files, consented: consented ?? undefined, callback }));
}
