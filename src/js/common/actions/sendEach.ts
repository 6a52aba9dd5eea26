import type { UploadFileEntry } from "../records/files/ImageEditing";
import type { PdsPatient } from "../records/patients/PdsPatient";
import { formatNHSNumber } from "../utils/cases/formatNHSNumber";
import { patientName } from "../utils/cases/patientName";
import { isVideo } from "../utils/files/mimeTypes";
import { isApp } from "../utils/screen/device";
import { failureOf, isCancelled } from "../utils/server/http";
import { mustSucceed, Refusal } from "../utils/server/mustSucceed";
import type { HandlerContext } from "../utils/store/buildActions";
import { html, type Message } from "../utils/texts/markup";
import { isToldByThePage, reportFailure } from "./attempt";
import { Finding } from "./Finding";
import { uploadRefused } from "./folderRequests";
import { holdFiles } from "./holdFiles";
import { NotTried } from "./onceInFolder";
import { UIActions } from "./UIActions";

/** What became of files. The server wants none of those that it `refused`; the `missing` ones can be sent again. */
export type Sent<File> = {
  stored: File[];
  refused: File[];
  refusal?: unknown;
  missing: File[];
  failure?: unknown;
  /** The one of the missing on which the line broke, or which its user has cancelled. */
  stoppedAt?: File;
};

/** Refusals that say nothing about the file. */
const NOT_NOW = [401, 408, 409, 429];

/**
 * Sends files one after the other; one that fails keeps none of the others away. When the line breaks, the rest is not
 * tried. What is missing keeps its order: texts speak of "the first picture".
 */
export async function sendEach<File>(
  files: File[],
  send: (file: File, index: number) => Promise<unknown>,
): Promise<Sent<File>> {
  const release = holdFiles();
  const sent: Sent<File> = { stored: [], refused: [], missing: [] };
  for (const [index, file] of files.entries()) {
    try {
      mustSucceed(await send(file, index));
      sent.stored.push(file);
    } catch (error) {
      if (!isCancelled(error)) reportFailure(error);
      const { status } = failureOf(error);
      if (error instanceof Refusal || (status >= 400 && status < 500 && !NOT_NOW.includes(status))) {
        sent.refused.push(file);
        sent.refusal = error;
      } else {
        sent.missing.push(file);
        sent.failure = error;
        if (status < 500) {
          sent.stoppedAt = file;
          sent.missing.push(...files.slice(index + 1));
          break;
        }
      }
    }
  }
  release();
  return sent;
}

/** The phone needs no copies of files that are stored, or that their user has given up. */
export function dropCopies(files: UploadFileEntry[]): void {
  for (const { dropCopy } of files) dropCopy?.();
}

type Review = {
  patient?: PdsPatient;
  /** Files that are shown before the missing ones, marked as uploaded. */
  uploaded?: UploadFileEntry[];
  /** Gets all that were shown. */
  sendAgain: (files: UploadFileEntry[]) => unknown;
  /** Shows what the server has, to whoever has cancelled an upload and gives the file up. */
  showStored?: () => unknown;
};

/** Those on which the line has broken before. */
const suspects = new WeakSet<Blob>();

/**
 * A file on which the line breaks again may be to blame itself: the next try brings the others first. Where it was not
 * even tried, it is not.
 */
function inOrder({ missing, failure, stoppedAt }: Sent<UploadFileEntry>): UploadFileEntry[] {
  if (!stoppedAt || failure instanceof NotTried) return missing;
  const wasCancelled = isCancelled(failure);
  const isLast = wasCancelled || suspects.has(stoppedAt.blob);
  suspects.add(stoppedAt.blob);
  const last = wasCancelled ? { ...stoppedAt, wasCancelled } : stoppedAt;
  return isLast ? [...missing.filter((file) => file !== stoppedAt), last] : missing;
}

/** Names the files that were refused, and lets the user look over the missing ones before they are sent again. */
export async function reviewMissing(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  sent: Sent<UploadFileEntry>,
  { patient, uploaded = [], sendAgain, showStored }: Review,
): Promise<void> {
  const { stored, refused, refusal, failure } = sent;
  const missing = inOrder(sent);
  dropCopies(stored);
  const giveUp = (): void => {
    dropCopies(missing);
    if (missing.some(({ wasCancelled }) => wasCancelled)) showStored?.();
  };
  if (missing.length > 0) {
    const { ImageActions } = await import("./ImageActions");
    dispatch(
      ImageActions.Actions.EditImages({
        title: isApp() ? "Resend photos or videos" : "Upload files",
        files: [...uploaded, ...missing],
        collectAttachmentMetadata: true,
        okButton: "Next",
        progressIndex: uploaded.length - 1,
        resend: true,
        patient,
        callback: (files) => (files ? sendAgain(files) : giveUp()),
      }),
    );
  }
  const names = refused.map(({ blob }) => nameOf(blob));
  const isTold = !failure || isCancelled(failure) || isToldByThePage(failure);
  // Nothing of a patient stays on the device unnoticed.
  const fault = refused.some(({ dropCopy }) => dropCopy) ? "Not uploaded, and still on this phone" : "Not uploaded";
  const text = names.length > 0 ? leftOut(fault, names, refusal) : !isTold && uploadRefused(failure);
  // By now the page below may show somebody else.
  const owner = patientName(patient?.firstName, patient?.surname) || formatNHSNumber(patient?.nhsNumber);
  if (text) await dispatch(UIActions.Actions.ShowAlert({ title: owner && `Files of ${owner}`, message: text }));
}

/** For copies of files that the library keeps: whoever misses them can choose them again. */
export async function tellNotAttached<File>(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  { refused, refusal, missing, failure }: Sent<File>,
  nameOf: (file: File) => string,
): Promise<void> {
  const names = [...refused, ...missing].map(nameOf);
  if (names.length > 0) await dispatch(UIActions.Actions.ShowAlert(leftOut("Not attached", names, refusal ?? failure)));
}

function leftOut(fault: string, names: string[], error: unknown): Message {
  const reason = error instanceof Finding ? error.message : uploadRefused(error);
  return html`<div class="text-center"><b>${fault}: ${names.join(", ")}</b></div>${reason}`;
}

/** Cameras give no names. */
function nameOf(file: Blob): string {
  if (file instanceof File && file.name) return file.name;
  return isVideo(file) ? "a video" : "a photo";
}
