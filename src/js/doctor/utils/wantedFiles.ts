import { UIActions } from "../../common/actions/UIActions";
import type { NewCall } from "../../common/records/cases/NewCall";
import type { PatientFileRecord } from "../../common/records/files/PatientFolderRecord";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { centred } from "../../common/utils/texts/markup";
import { attachmentPrompt, getAttachmentParams, imageLabels } from "./chosenService";

/** Deleted files stay in the folder, out of sight. */
export function filesOf(newCall: Persistent<NewCall>): PatientFileRecord[] {
  const files = (newCall.getIn(["folder", "files"])?.toJS() ?? []) as PatientFileRecord[];
  return files.filter(({ hidden }) => !hidden);
}

/** The first thing that the service asks for and the case's folder lacks. */
export function missingFiles(newCall: Persistent<NewCall>): string | undefined {
  const files = filesOf(newCall);
  const minimum = getAttachmentParams(newCall).minimumAttachments ?? 0;
  if (files.length < minimum) return counted(minimum, "attachment");

  const labelled = (id: unknown): number =>
    files.filter(({ metadata }) => String(metadata?.["Vornalix/ImageClassificationId"]) === String(id)).length;
  const short = imageLabels(newCall).find(({ id, minimumUploads }) => labelled(id) < minimumUploads);
  return short && `${counted(short.minimumUploads, "image")} with label '${short.name}'`;
}

/** Whether the files are what the service asks for; names the first thing that is missing. */
export function hasWantedFiles(newCall: Persistent<NewCall>, dispatch: Dispatch): boolean {
  const missing = missingFiles(newCall);
  if (missing) {
    const message = centred(`Please upload at least ${missing} before submitting.`);
    dispatch(UIActions.Actions.ShowAlert(message));
  }
  return !missing;
}

/** All that has to be attached before a specialist can be reached; empty when nothing has to. */
export function wantedFiles(newCall: Persistent<NewCall>): string {
  const minimum = getAttachmentParams(newCall).minimumAttachments ?? 0;
  if (minimum > 0) return attachmentPrompt(newCall, `Please upload at least ${counted(minimum, "attachment")}`);
  return imageLabels(newCall).some(({ minimumUploads }) => minimumUploads > 0) ? attachmentPrompt(newCall) : "";
}

const counted = (count: number, thing: string): string => `${count} ${thing}${count > 1 ? "s" : ""}`;
