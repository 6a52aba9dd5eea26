/*
 * Lets the user pick what dragging does to the picture, and adds scrolling and a player if there
 * are several frames. The study holds the chosen tool: a click calls `choose`, which reports the
 * change so that the viewer renders again with another button active.
 */
import type { MouseEvent, PointerEvent, ReactElement } from "react";
import { ToolbarButton } from "../ImageLightbox/ToolbarButton";
import classes from "./DicomViewer.module.css";
import { FramePlayer } from "./FramePlayer";
import type { Study } from "./Study";
import type { ToolName } from "./toolkit";

/**
 * In the order in which they appear. Each `tool` has to be a ToolName, as it goes to `choose`
 * unchanged.
 */
const BUTTONS: { tool: ToolName; title: string; icon: string }[] = [
  { tool: "Pan", title: "Pan", icon: "pan_tool" },
  { tool: "Wwwc", title: "WWWC", icon: "invert_colors" },
  { tool: "Rotate", title: "Rotate", icon: "crop_rotate" },
  { tool: "Length", title: "Measure length", icon: "straighten" },
  { tool: "Angle", title: "Measure angle", icon: "square_foot" },
];

/**
 * Kept apart from the others, as it is of use only with more than one frame; `as const` keeps the
 * name narrow enough for ToolName.
 */
const SCROLL = { tool: "StackScroll", title: "Scroll frame", icon: "playlist_play" } as const;

export function ButtonDrawer({ study }: { study: Study }): ReactElement {
  // An archive counts too: its files each have an entry in imageIds.
  const hasFrames = study.imageIds.length > 1;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps from others what its buttons do
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div className={classes.drawer} onPointerDown={keep} onClick={keep}>
      <div className={classes.tools}>
        {[...BUTTONS, ...(hasFrames ? [SCROLL] : [])].map(({ tool, title, icon }) => (
          <ToolbarButton
            key={tool}
            icon={icon}
            title={title}
            active={study.tool === tool}
            onClick={() => study.choose(tool)}
          />
        ))}
      </div>
      {hasFrames && <FramePlayer study={study} />}
    </div>
  );
}

/** What is pressed here concerns nothing around it. */
function keep(event: MouseEvent | PointerEvent): void {
  // Stops the event from bubbling to handlers further out; the buttons within have had it by then.
  event.stopPropagation();
}
