/*
 * Records one clip on the phone, compresses it and passes the result to `deliver` as a blob.
 * `recordVideo` runs the steps in a fixed order: record, wait, compress, deliver, remove the
 * compressed file. A step that fails with words for the user throws a `ClipError`, which is caught
 * at the end and shown as an alert; other errors, such as one from `deliver`, are reported without
 * an alert.
 */
import type { LocalFile } from "../../../platform/camera";
import type { HandlerContext } from "../../utils/store/buildActions";
import { reportFailure } from "../attempt";
import { UIActions } from "../UIActions";
import { whileBusy } from "../whileBusy";
import {
  askPermissions,
  codeOf,
  type Deliver,
  fileUriOf,
  NOT_GRANTED,
  phone,
  read,
  removeFile,
  sizeOf,
  transcode,
} from "./device";

const { ShowAlert } = UIActions.Actions;

const LIMITS = { limit: 1, duration: 15 };
/**
 * The error code that `record` turns into undefined, so that `recordVideo` ends without an alert
 * or a report.
 */
const NOTHING_RECORDED = 3;

/** The recorder still holds the clip for a moment after it has answered. */
const RECORDER_DELAY = 1000;

/** Why there is no clip, in words for the user. */
class ClipError extends Error {
  constructor(
    message: string,
    /** The clip, when it is of no use any more. */
    readonly useless?: string,
  ) {
    super(message);
  }
}

/**
 * Reports the original error here, because `recordVideo` shows a `ClipError` without reporting it
 * again.
 */
async function orSay<Value>(text: string, step: Promise<Value>, useless?: string): Promise<Value> {
  try {
    return await step;
  } catch (error) {
    reportFailure(error);
    throw new ClipError(text, useless);
  }
}

/** Ends once the clip is delivered and nothing of it is left on the device, or when there is none. */
export async function recordVideo(deliver: Deliver, dispatch: HandlerContext["dispatch"]): Promise<void> {
  try {
    const recorded = await record();
    if (!recorded) return;
    const outputFileName = String(Date.now());
    await new Promise((done) => setTimeout(done, RECORDER_DELAY));
    const compressed = await whileBusy({ dispatch }, () => compress(recorded, outputFileName, dispatch));
    await deliver(compressed.blob);
    await compressed.file.remove().catch(reportFailure);
  } catch (error) {
    if (!(error instanceof ClipError)) return reportFailure(error);
    dispatch(ShowAlert(error.message));
    // Set when `transcode` has failed: the recording cannot be used then, so it is removed after
    // the alert.
    if (error.useless) await removeFile(phone().resolveFile(error.useless), dispatch);
  }
}

async function record(): Promise<string | undefined> {
  try {
    const [clip] = await phone().recordVideo(LIMITS);
    // An empty answer leaves `clip` undefined, which ends the recording as quietly as
    // `NOTHING_RECORDED` does.
    return clip && fileUriOf(clip.fullPath);
  } catch (error) {
    if (codeOf(error) === NOTHING_RECORDED) return undefined;
    reportFailure(error);
    throw new ClipError("There was an error capturing a video. Please try again.");
  }
}

async function compress(
  recorded: string,
  outputFileName: string,
  dispatch: HandlerContext["dispatch"],
): Promise<{ blob: Blob; file: LocalFile }> {
  // A refusal and a failed request show the same text, but only the failed request is reported.
  if (!(await orSay(NOT_GRANTED, askPermissions()))) throw new ClipError(NOT_GRANTED);
  const before = await orSay("Unable to read video information. Please try again.", phone().getVideoInfo(recorded));
  const startedAt = Date.now();
  const path = await orSay(
    "Video compression is not supported on your device.",
    transcode(recorded, outputFileName),
    recorded,
  );
  const compressed = fileUriOf(path);
  const file = await orSay("Unable to resolve the compressed file. Please try again.", phone().resolveFile(compressed));
  const after = await orSay(
    "Unable to read compressed video information. Please try again.",
    phone().getVideoInfo(compressed),
  );
  console.log(`video compressed in ${Date.now() - startedAt} ms: ${sizeOf(before)} to ${sizeOf(after)}`);
  // No later step needs the recording: the compressed file has been resolved and measured by now.
  await removeFile(phone().resolveFile(recorded), dispatch);
  // The file goes back with its blob because the caller removes it, after delivery.
  return { blob: await read(file, "video/mp4"), file };
}
