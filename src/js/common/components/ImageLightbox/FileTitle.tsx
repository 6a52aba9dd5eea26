/*
 * Puts together the toolbar's title: a classification label, the patient's name and date of birth,
 * and below them the file's title. Each of the first three is left out when it is missing. The
 * title becomes a link that starts a download only when there is a download address and the
 * features are not disabled.
 */
import type { ReactElement, ReactNode } from "react";
import { dateOfBirthLabel } from "../../utils/cases/patientDates";
import { TextLink } from "../controls/TextLink";
import { downloadLoop } from "./downloadLoop";
import type { FileControls, FileProps } from "./mediaTypes";
import classes from "./Toolbar.module.css";

/** What the file is and whose. */
export function FileTitle(file: FileProps & FileControls): ReactElement {
  const { metadata, patient, imageTitle, downloadSrc, disabledFeatures, code, dateOfBirth } = file;
  // Metadata need not be text, so the label is turned into a string when drawn; an empty one gets
  // no part.
  const label = metadata?.["Vornalix/ImageClassificationLabel"];
  const download = (): Promise<void> => downloadLoop(downloadSrc, { code, dateOfBirth });
  return (
    <li className={`ril-toolbar__item ${classes.toolbarItem}`}>
      {label ? <Part>{String(label)}</Part> : null}
      {patient?.fullName && <Part>{patient.fullName}</Part>}
      {patient?.dateOfBirth && <Part>DOB: {dateOfBirthLabel(patient.dateOfBirth)}</Part>}
      <div className="flex-break" />
      <Part>
        {downloadSrc && !disabledFeatures ? <TextLink onClick={download}>{imageTitle}</TextLink> : imageTitle}
      </Part>
    </li>
  );
}

/**
 * Gives each piece of the title the same toolbar classes.
 */
function Part({ children }: { children: ReactNode }): ReactElement {
  return (
    <span className={`ril-toolbar__item__child ${classes.toolbarItemChild} ${classes.toolbarTitle}`}>{children}</span>
  );
}
