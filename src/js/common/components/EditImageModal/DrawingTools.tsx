import { type ReactElement, type RefObject, useEffect } from "react";
import { attempt } from "../../actions/attempt";
import { isOnTopmostScreen } from "../../utils/screen/topmostDialog";
import type { Dispatch } from "../../utils/store/buildActions";
import { Tool, ToolGroup } from "./ButtonBar";
import { type Edits, inMode, type Mode, withTurned } from "./edits";
import { PenMenus } from "./PenMenus";
import { turnPicture } from "./picture";
import type { Pen } from "./segments";
import { trackClick } from "./trackClick";

type DrawingToolsProps = {
  /** None while the picture is being opened. */
  edits?: Edits;
  onChange: (edit: (edits: Edits) => Edits) => void;
  pen: Pen;
  onPenChanged: (pen: Pen) => void;
  /** What is drawn on. */
  surface: RefObject<Element | null>;
  dispatch: Dispatch;
};

export function DrawingTools(props: DrawingToolsProps): ReactElement {
  const { edits, onChange, pen, onPenChanged, surface, dispatch } = props;
  function onSwitchMode(mode: Mode): void {
    trackClick(`switch mode ${mode}, `);
    onChange((edits) => inMode(edits, mode));
  }

  async function onRotate(): Promise<void> {
    trackClick("rotate ");
    const turned = edits && (await attempt({ dispatch }, () => turnPicture(edits.picture)));
    if (turned) onChange((edits) => withTurned(edits, turned));
  }

  function onUndo(): void {
    trackClick("undo ");
    onChange((edits) => ({ ...edits, segments: edits.segments.slice(0, -1) }));
  }
  useEffect(() => {
    function undoByKey(event: KeyboardEvent): void {
      const isUndo = (event.ctrlKey || event.metaKey) && !event.shiftKey && event.key.toLowerCase() === "z";
      if (!isUndo || !isOnTopmostScreen(surface.current)) return;
      event.preventDefault();
      onUndo();
    }
    window.addEventListener("keydown", undoByKey);
    return () => window.removeEventListener("keydown", undoByKey);
  });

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
