/*
 * Sends pictures and videos one after another, creating the patient first when the record was
 * entered by hand. Once nothing is missing, the library is opened; otherwise the unsent files go
 * to a review, from which ReSelectedPatient starts UploadImage again. The rounds are tied together
 * by the order of the list: stored files stand in front, and an index marks the last of them, so
 * that a later round skips them but still counts them in the progress shown.
 */
import { reportFailure } from "../../../common/actions/attempt";
import { holdFiles } from "../../../common/actions/holdFiles";
import { ImageActions } from "../../../common/actions/ImageActions";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { reviewMissing, type Sent, sendEach } from "../../../common/actions/sendEach";
import { UIActions } from "../../../common/actions/UIActions";
import { whileBusy, whileCancellable } from "../../../common/actions/whileBusy";
import { trackEvent } from "../../../common/mixpanel";
import type { UploadFileEntry } from "../../../common/records/files/ImageEditing";
import type { PatientRecord } from "../../../common/records/patients/PatientRecord";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import { followLink } from "../../../common/utils/pages/history";
import { failureText, http } from "../../../common/utils/server/http";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { claimWizard } from "../caseInWizard";
import { LiveCallActions } from ".";

type PatientUpload = {
  /**
   * If it is missing or empty, the number of the newly created patient takes its place.
   */
  nhsNumber?: string;
  /** With a name when the record was entered by hand. */
  patient: PdsPatient;
  files: UploadFileEntry[];
  /** The last file that an earlier try has sent. */
  reProgressIndex?: number;
  consented?: boolean | null;
  /**
   * Called only when something is stored and nothing was refused or is missing.
   */
  callback?: () => void;
  emisInitiatedCase?: string | false | null;
  systemOneInitiatedCase?: boolean;
};

/**
 * The index is -1 when nothing has been stored yet.
 */
type Resent = Pick<PatientUpload, "patient" | "files" | "consented"> & { progressIndex: number };

/** Pictures and videos of a patient outside any case. */
export const patientUploadHandlers = {
  async UploadImage(context: HandlerContext, upload: PatientUpload): Promise<void> {
    const { currentState, dispatch } = context;
    // With -1 the first slice below is empty and the second holds all files. With three files and
    // index 1, two count as uploaded and the third is sent.
    const { patient, files, reProgressIndex = -1, consented, callback } = upload;
    const user = currentState().get("user");
    // Taken before the first request, so that whatever claims the view or the wizard during the
    // upload is noticed in `showStored`.
    const isScreenKept = [claimMainView.join(), claimWizard.join()];
    const uploaded = files.slice(0, reProgressIndex + 1);
    const missing = files.slice(reProgressIndex + 1);
    let { nhsNumber } = upload;
    const sendAll = async (): Promise<Sent<UploadFileEntry>> => {
      if (patient.firstName) {
        const record = {
          ...patient,
          practiceId: user.get("currentPracticeId"),
          departmentId: user.get("currentManagingServiceId"),
        };
        const created = await whileBusy(context, () =>
          http.post<{ patient: PatientRecord }>("/patients/create", record),
        );
        nhsNumber ||= created.patient.patient.nhsNumber;
      }
      // The whole upload is passed on with the position in the full list, not in `missing`, so
      // that the progress goes on where the earlier round stopped.
      return sendEach(missing, (file, index) => send(context, { ...upload, nhsNumber }, file, uploaded.length + index));
    };
    // A failed creation of the patient rejects before any file is sent, so all of `missing` stays
    // missing and can be offered again. `holdFiles()` is called while this chain is being built,
    // and what it returns runs at the end on success and failure alike.
    const sent = await sendAll()
      .catch((failure: unknown) => {
        reportFailure(failure);
        return { stored: [], refused: [], missing, failure };
      })
      .finally(holdFiles());
    const stored = [...uploaded, ...sent.stored];
    // Used at once when nothing is missing, and handed to the review for later. The keyword is
    // cleared even if the screen is no longer free.
    const showStored = (): void => {
      dispatch(ImageActions.Actions.UpdateSearchFields({ keyword: null }));
      // A call that has come meanwhile stays in sight.
      if (isScreenKept.every((isKept) => isKept())) followLink("/documents");
    };
    if (sent.missing.length > 0) {
      trackEvent("UploadImage Failed", { exception: failureText(sent.failure) });
    } else if (stored.length > 0) {
      showStored();
      // It may close the window, and with it the word on what was refused.
      if (sent.refused.length === 0) callback?.();
    }
    // A resend reads the number from the patient alone, so one that came from the creation has to
    // be written into it.
    const owner = { ...patient, nhsNumber: nhsNumber ?? patient.nhsNumber };
    await reviewMissing(context, sent, {
      patient: owner,
      uploaded: stored,
      showStored,
      sendAgain: (again) => {
        // With a and d stored and c missing, this is 1, and the next round starts at index 2,
        // which is c.
        const progressIndex = stored.length - 1;
        dispatch(LiveCallActions.Actions.ReSelectedPatient({ patient: owner, files: again, progressIndex, consented }));
      },
    });
  },

  /** Goes on from the first file that was not sent. */
  async ReSelectedPatient(
    { dispatch }: HandlerContext,
    { patient, files, progressIndex, consented }: Resent,
  ): Promise<void> {
    const { FetchRecentlyPatients, UploadImage } = LiveCallActions.Actions;
    const callback = (): void => {
      dispatch(FetchRecentlyPatients());
    };
    const { nhsNumber } = patient;
    await dispatch(UploadImage({ nhsNumber, patient, files, reProgressIndex: progressIndex, consented, callback }));
    trackEvent("Upload files for patient");
  },
};

function send(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  { nhsNumber, consented, emisInitiatedCase, systemOneInitiatedCase, files }: PatientUpload,
  { blob, metadata, sensitiveFlag, uuid }: UploadFileEntry,
  index: number,
): Promise<unknown> {
  const { Progress } = UIActions.Actions;
  // Every file counts the same, whatever its size. With four files a share is 25, so the third one
  // (index 2) at 40 percent gives 50 + 10 = 60.
  const share = 100 / files.length;
  // Marks that are empty, null or false are left out of the form instead of being sent as such.
  // Metadata travels as JSON text.
  const fields = {
    file: blob,
    nhsNumber,
    consented,
    sensitiveFlag,
    appId: context.currentState().getIn(["ui", "appId"]),
    ...(uuid && { uuid }),
    ...(emisInitiatedCase && { emisInitiatedCase }),
    ...(systemOneInitiatedCase && { systemOneInitiatedCase }),
    ...(metadata && { metadata: JSON.stringify(metadata) }),
  };
  const onProgress = (percentage: number): void => {
    context.dispatch(Progress(Math.round(share * index + (share * percentage) / 100)));
  };
  // The signal lets the user break off this one request, which then fails as cancelled.
  return whileCancellable(context, (signal) =>
    http.upload("/consultation/uploadPatientImage", fields, { signal, onProgress, tellsFileType: true }),
  );
}
