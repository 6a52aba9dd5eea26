/*
 * Steers a clip by a button and a slider, both of which show the study's own state. The slider
 * follows while a clip plays, since the study reports each scroll and the viewer renders again.
 */
import type { ChangeEvent, ReactElement } from "react";
import { ToolbarButton } from "../ImageLightbox/ToolbarButton";
import classes from "./DicomViewer.module.css";
import type { Study } from "./Study";

/** Moves through the frames of a study that has several. */
export function FramePlayer({ study }: { study: Study }): ReactElement {
  // People count from 1, the study from 0: frame 4 is shown as 5, and moving the slider to 5 asks
  // for frame 4.
  const shown = study.frame + 1;
  const count = study.imageIds.length;

  function scroll({ target }: ChangeEvent<HTMLInputElement>): void {
    study.showFrame(target.valueAsNumber - 1);
  }

  return (
    <div className={classes.player}>
      <ToolbarButton
        icon={study.playing ? "stop" : "play_arrow"}
        title="Play clip"
        active={study.playing}
        onClick={() => study.play(!study.playing)}
      />
      <input type="range" aria-label="Frame" min={1} max={count} value={shown} onChange={scroll} />
      <span className={classes.frame}>
        Frame: {shown}/{count}
      </span>
    </div>
  );
}
