/*
 * Puts the patient folder into a collapsible panel, with the folder and its lightbox state taken
 * from the case that holds them.
 */
import type { ReactElement } from "react";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { PatientFolder, type PatientFolderProps } from "../../../common/components/PatientFolder";
import type { Holding } from "../../../common/utils/store/holding";

/**
 * The three props left out are set below, after the spread, so a caller can neither pass nor
 * override them.
 */
type AttachFilesProps = Omit<PatientFolderProps, "folder" | "showLightbox" | "mode"> & {
  /** The case that has the files, sent already or not. */
  holder: Holding<Pick<PatientFolderProps, "folder" | "showLightbox">>;
  startsOpen?: boolean;
};

/** What the referrer sends along. */
export function AttachFiles({ holder, startsOpen = true, ...folderProps }: AttachFilesProps): ReactElement {
  return (
    <CollapsiblePanel header="Attach Files" collapsible defaultExpanded={startsOpen} startOver={startsOpen}>
      <PatientFolder
        {...folderProps}
        folder={holder.get("folder")}
        mode="doctor"
        showLightbox={holder.get("showLightbox")}
        noBorder
      />
    </CollapsiblePanel>
  );
}
