/*
 * Asks for confirmation before a file is downloaded or flagged as sensitive. Cancelling only calls
 * `onAnswered`; confirming starts the action first and then calls it, too.
 */
import type { ReactElement } from "react";
import { IdentifiableDataDownloadConfirmModal, SensitiveConfirmModal } from "../EditImageModal/ConfirmModals";
import { downloadLoop } from "./downloadLoop";
import type { FileControls, FileProps } from "./mediaTypes";

/** What has to be confirmed before it is done. */
export type Question = "download" | "sensitive";

type FileQuestionProps = { question: Question; file: FileProps & FileControls; onAnswered: () => void };

export function FileQuestion({ question, file, onAnswered }: FileQuestionProps): ReactElement {
  const { downloadSrc, code, dateOfBirth, onMakeImageSensitive } = file;
  // The download is not awaited, so the question goes away at once while the download is still
  // being prepared.
  function download(): void {
    downloadLoop(downloadSrc, { code, dateOfBirth });
    onAnswered();
  }
  // The handler is optional; without one, confirming merely closes the question.
  function flag(): void {
    onMakeImageSensitive?.();
    onAnswered();
  }
  return question === "download" ? (
    <IdentifiableDataDownloadConfirmModal onCancel={onAnswered} onConfirm={download} />
  ) : (
    <SensitiveConfirmModal onCancel={onAnswered} onConfirm={flag} />
  );
}
