/*
 * Shows a text under a title in a foldable panel that starts open; markup in the text appears as
 * typed.
 */
import type { ReactElement } from "react";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import classes from "./sections.module.css";

export function TextPanel({ title, text }: { title: string; text: string }): ReactElement {
  return (
    <CollapsiblePanel header={title} collapsible defaultExpanded>
      <p className={classes.typed}>{text}</p>
    </CollapsiblePanel>
  );
}
