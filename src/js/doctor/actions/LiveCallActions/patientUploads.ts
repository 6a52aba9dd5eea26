import { isToldByThePage, reportFailure } from "../../../common/actions/attempt";
import { uploadRefused } from "../../../common/actions/folderRequests";
import { ImageActions } from "../../../common/actions/ImageActions";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import { whileBusy, whileCancellable } from "../../../common/actions/whileBusy";
import { trackEvent } from "../../../common/mixpanel";
import type { UploadFileEntry } from "../../../common/records/files/ImageEditing";
import type { PatientRecord } from "../../../common/records/patients/PatientRecord";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import { followLink } from "../../../common/utils/pages/history";
import { isApp } from "../../../common/utils/screen/device";
import { failureText, http, isCancelled } from "../../../common/utils/server/http";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { claimWizard } from "../caseInWizard";
import { LiveCallActions } from ".";

type PatientUpload = {
  nhsNumber?: string;
  /** With a name when the record was entered by hand. */
  patient: PdsPatient;
  files: UploadFileEntry[];
  /** The last file that an earlier try has sent. */
  reProgressIndex?: number;
  consented?: boolean | null;
  callback?: () => void;
  emisInitiatedCase?: string | false | null;
  systemOneInitiatedCase?: boolean;
};

type Resent = Pick<PatientUpload, "patient" | "files" | "consented"> & { progressIndex: number };

/** Pictures and videos of a patient outside any case. */
export const patientUploadHandlers = {
  async UploadImage(context: HandlerContext, upload: PatientUpload): Promise<void> {
    const { currentState, dispatch } = context;
    const { patient, files, reProgressIndex = -1, consented, callback } = upload;
    const user = currentState().get("user");
    let lastSent = reProgressIndex;
    const isScreenKept = [claimMainView.join(), claimWizard.join()];
    try {
      let { nhsNumber } = upload;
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
      for (const [index, file] of files.entries()) {
        if (index <= lastSent) continue;
        await send(context, { ...upload, nhsNumber }, file, index);
        lastSent = index;
      }
      dispatch(ImageActions.Actions.UpdateSearchFields({ keyword: null }));
      // A call that has come meanwhile stays in sight.
      if (isScreenKept.every((isKept) => isKept())) followLink("/documents");
      callback?.();
    } catch (error) {
      if (!isCancelled(error)) reportFailure(error);
      trackEvent("UploadImage Failed", { exception: failureText(error) });
      const { ReSelectedPatient } = LiveCallActions.Actions;
      const owner = { ...patient, nhsNumber: upload.nhsNumber ?? patient.nhsNumber };
      dispatch(
        ImageActions.Actions.EditImages({
          title: isApp() ? "Resend photos or videos" : "Upload files",
          files,
          collectAttachmentMetadata: true,
          okButton: "Next",
          progressIndex: lastSent,
          resend: true,
          patient: owner,
          callback: (again) => {
            if (again) {
              dispatch(ReSelectedPatient({ patient: owner, files: again, progressIndex: lastSent, consented }));
            }
          },
        }),
      );
      const refusal = isCancelled(error) || isToldByThePage(error) ? undefined : uploadRefused(error);
      if (refusal) await dispatch(UIActions.Actions.ShowAlert(refusal));
    }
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
  const share = 100 / files.length;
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
  return whileCancellable(context, (signal) =>
    http.upload("/consultation/uploadPatientImage", fields, { signal, onProgress }),
  );
}
