/*
 * The buttons for drawing, cropping, turning and undoing, followed by the pen menus. None of them
 * holds edits: each passes a function from old to new edits to onChange, and the owner applies it.
 * Turning is the one that takes time, as a new picture has to be made before the edits can change.
 */
import type { ReactElement } from "react";
import { attempt } from "../../actions/attempt";
import type { Dispatch } from "../../utils/store/buildActions";
import { Tool, ToolGroup } from "./ButtonBar";
import { type Edits, inMode, type Mode, withoutLastStroke, withTurned } from "./edits";
import { PenMenus } from "./PenMenus";
import { turnPicture } from "./picture";
import type { Pen } from "./segments";
import { trackClick } from "./trackClick";

type DrawingToolsProps = {
  /** None while the picture is being opened. */
  edits?: Edits;
  /**
   * Takes a function and not finished edits, so that a change builds on the edits it is handed
   * when applied.
   */
  onChange: (edit: (edits: Edits) => Edits) => void;
  pen: Pen;
  onPenChanged: (pen: Pen) => void;
  dispatch: Dispatch;
};

export function DrawingTools({ edits, onChange, pen, onPenChanged, dispatch }: DrawingToolsProps): ReactElement {
  function onSwitchMode(mode: Mode): void {
    trackClick(`switch mode ${mode}, `);
    onChange((edits) => inMode(edits, mode));
  }

  async function onRotate(): Promise<void> {
    trackClick("rotate ");
    // Gives nothing while there is no picture yet or when no turned picture comes back; the edits
    // then stay as they are.
    const turned = edits && (await attempt({ dispatch }, () => turnPicture(edits.picture)));
    // The inner edits are those handed in after the wait, not the ones from the click.
    if (turned) onChange((edits) => withTurned(edits, turned));
  }

  function onUndo(): void {
    trackClick("undo ");
    onChange(withoutLastStroke);
  }

  // Without edits the mode is undefined, so neither button is shown as active.
  const modeButton = (mode: Mode) => ({ active: edits?.mode === mode, onClick: () => onSwitchMode(mode) });
  return (
    <>
      <ToolGroup>
        <Tool icon="edit" title="Draw on image" {...modeButton("drawing")}>
          Draw
        </Tool>
        <Tool icon="crop" title="Crop image" {...modeButton("cropping")}>
          Crop
        </Tool>
      </ToolGroup>
      <ToolGroup>
        <Tool icon="rotate_left" title="Rotate image" onClick={onRotate}>
          Rotate
        </Tool>
        <Tool icon="undo" title="Undo" onClick={onUndo}>
          Undo
        </Tool>
      </ToolGroup>
      <PenMenus pen={pen} onChange={onPenChanged} />
    </>
  );
}
