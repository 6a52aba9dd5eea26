/*
 * Sets out two groups of lines: figures that change as the picture is handled, and details
 * recorded in the file. Both are read from the study on each render, so they keep up only because
 * it reports its changes.
 */
import type { ReactElement } from "react";
import classes from "./DicomViewer.module.css";
import type { Study } from "./Study";

/**
 * The label also serves as the React key, so it must be unique within its group.
 */
type Line = [label: string, value: string, title: string];

/** How the picture is shown, and what the file says of it. */
export function Information({ study }: { study: Study }): ReactElement {
  // Replaced after each drawing of the picture, hence never older than what is on the screen.
  const { zoom, ww, wc, rotation } = study.view;
  // A getter that looks the details up for the frame on show, so it is read once here rather than
  // for each line.
  const { recorded } = study;
  return (
    <div className={classes.information}>
      <Lines
        lines={[
          ["Zoom", zoom.toFixed(2), "Zoom level"],
          ["WW", ww.toFixed(0), "Windowing width"],
          ["WC", wc.toFixed(0), "Windowing centre"],
          ["Rotation", `${rotation.toFixed(1)}°`, "Rotation"],
        ]}
      />
      <Lines
        lines={[
          ["Date", recorded.date, "Captured date"],
          ["Time", recorded.time, "Captured time"],
          ["Patient", recorded.patient, "Patient's name captured in the file"],
          ["ID", recorded.id, "Patient's number"],
          ["DOB", recorded.dateOfBirth, "Patient's date of birth"],
          ["Gender", recorded.gender, "Patient's gender"],
        ]}
      />
    </div>
  );
}

/**
 * The title explains the short label when the pointer rests on the line.
 */
function Lines({ lines }: { lines: Line[] }): ReactElement {
  return (
    <div>
      {lines.map(([label, value, title]) => (
        <div key={label} title={title}>
          {label}: {value}
        </div>
      ))}
    </div>
  );
}
