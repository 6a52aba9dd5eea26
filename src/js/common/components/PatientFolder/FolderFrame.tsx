/*
 * Lays out a folder as a labelled section with an optional prompt, a note when it is bare, and the
 * list that takes the tiles.
 */
import type { ReactElement, ReactNode } from "react";
import { classNames, styled } from "../../utils/screen/styled";
import classes from "./PatientFolder.module.css";

type FolderFrameProps = {
  /** Nothing is there, and nothing can be added. */
  isBare: boolean;
  prompt?: string;
  noBorder?: boolean;
  className?: string;
  /** The tiles. */
  children: ReactNode;
};

const UploadPrompt = styled("div", classes.prompt);

export function FolderFrame({ isBare, prompt, noBorder, className, children }: FolderFrameProps): ReactElement {
  // A prompt of nothing but blanks is left out. The list is drawn even when bare.
  return (
    <section className={classNames(classes.folder, noBorder && classes.noBorder, className)} aria-label="Files">
      {prompt?.trim() && <UploadPrompt>{prompt}</UploadPrompt>}
      {isBare && <p>No files shared</p>}
      <ul className={classes.tiles}>{children}</ul>
    </section>
  );
}
