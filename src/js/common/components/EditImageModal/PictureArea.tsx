/*
 * Shows the picture at the size that fits the room, with a canvas of the same size for strokes and
 * veil, and the crop box above it in cropping mode. Strokes and crop are kept in picture pixels,
 * and scale converts to and from the screen. A stroke in progress lives in a ref and is painted
 * piece by piece; when the pointer is released it joins the edits. Any change of edits or size
 * then repaints the whole canvas.
 */
import { type PointerEvent, type ReactElement, type RefObject, useEffect, useLayoutEffect, useRef } from "react";
import { useObjectAddress } from "../../utils/files/useObjectAddress";
import { isOnTopmostScreen } from "../../utils/screen/topmostDialog";
import { useSize } from "../../utils/screen/useSize";
import { CropArea } from "./CropArea";
import { type Edits, withoutLastStroke } from "./edits";
import { fitInto, type Point, type Size } from "./geometry";
import classes from "./PictureArea.module.css";
import { drawSegmentsOnCanvas, type Pen, type Segment } from "./segments";

type PictureAreaProps = {
  edits: Edits;
  onChange: (edit: (edits: Edits) => Edits) => void;
  pen: Pen;
  /** Holds the strokes and the veil around the crop; as wide as the picture is shown. */
  surface: RefObject<HTMLCanvasElement | null>;
};

/** The picture, what is drawn over it, and above both the box of the crop. */
export function PictureArea(props: PictureAreaProps): ReactElement {
  const area = useRef<HTMLDivElement>(null);
  // Nothing is drawn until the room has been measured, since the scale depends on it.
  const room = useSize(area);
  return (
    <div ref={area} className={classes.area}>
      {room && <Layers {...props} shown={fitInto(room, props.edits.picture)} />}
    </div>
  );
}

function Layers(props: PictureAreaProps & { shown: Size }): ReactElement {
  const { edits, onChange, pen, surface, shown } = props;
  const { picture, mode, cropArea, segments } = edits;
  const address = useObjectAddress(picture.file);
  // The stroke being made, or null between strokes. As a ref it can grow with each pointer move
  // without rendering again.
  const drawn = useRef<Segment>(null);
  const { width, height } = shown;
  // Picture pixels per screen pixel: 2 for a picture 1600 wide that is shown 800 wide.
  const scale = picture.width / width;

  // biome-ignore lint/correctness/useExhaustiveDependencies: a surface of another size is empty
  useLayoutEffect(() => {
    // A layout effect runs before the browser paints, so a canvas emptied by a new size is never
    // seen blank.
    const context = surface.current?.getContext("2d");
    if (context) redraw(context, { scale, cropArea, segments });
  }, [surface, width, height, scale, cropArea, segments]);

  useEffect(() => {
    function undo(event: KeyboardEvent): void {
      // Ctrl or Cmd with Z, but not with Shift, which commonly means redo. Lowercasing makes it
      // work with Caps Lock too.
      const isUndo = (event.ctrlKey || event.metaKey) && !event.shiftKey && event.key.toLowerCase() === "z";
      // The listener is on the window, so it also hears keys pressed while another dialog is on
      // top; those are left alone.
      if (!isUndo || !isOnTopmostScreen(surface.current)) return;
      event.preventDefault();
      onChange(withoutLastStroke);
    }
    window.addEventListener("keydown", undo);
    return () => window.removeEventListener("keydown", undo);
  }, [surface, onChange]);

  function press(event: PointerEvent<HTMLCanvasElement>): void {
    // Further fingers and the other mouse buttons start no stroke.
    if (!event.isPrimary || event.button !== 0) return;
    // The stroke goes on, and ends, wherever the pointer goes.
    event.currentTarget.setPointerCapture(event.pointerId);
    // Copies the pen, so a later change of size or colour doesn't affect this stroke.
    drawn.current = { ...pen, points: [] };
    // Records the starting point at once, so a press without movement still yields a stroke with
    // one point.
    extend(event);
  }

  function extend(event: PointerEvent<HTMLCanvasElement>): void {
    const segment = drawn.current;
    const context = event.currentTarget.getContext("2d");
    // Pointer moves arrive without a press as well; with no stroke under way they are ignored.
    if (!segment || !context || !event.isPrimary) return;
    const { x, y } = crossPlatformMousePosition(event);
    segment.points.push({ x: x * scale, y: y * scale });
    // Paints just the newest piece, from the last point but one to the last, instead of the whole
    // stroke on every move.
    drawSegmentsOnCanvas(context, [{ ...segment, points: segment.points.slice(-2) }], scale);
  }

  // Runs when the pointer capture ends, be it by lifting the pointer or because the browser
  // cancelled it, so an interrupted stroke is kept too.
  function release(): void {
    const segment = drawn.current;
    drawn.current = null;
    // A new array and not a push into the old one: the layout effect compares segments by identity
    // and would otherwise not repaint.
    if (segment) onChange((edits) => ({ ...edits, segments: [...edits.segments, segment] }));
  }

  return (
    <div className={classes.layers} style={shown}>
      {address && <img key={address} className={classes.picture} src={address} alt="" draggable={false} />}
      <canvas
        ref={surface}
        className={classes.surface}
        width={width}
        height={height}
        onPointerDown={press}
        onPointerMove={extend}
        onLostPointerCapture={release}
      />
      {mode === "cropping" && cropArea && (
        <CropArea
          area={cropArea}
          picture={picture}
          scale={scale}
          onChange={(cropArea) => onChange((edits) => ({ ...edits, cropArea }))}
        />
      )}
    </div>
  );
}

/**
 * Measured from the canvas's corner in the window, so scrolling and the dialog's position don't
 * shift the stroke.
 */
function crossPlatformMousePosition({ currentTarget, clientX, clientY }: PointerEvent): Point {
  const { left, top } = currentTarget.getBoundingClientRect();
  return { x: clientX - left, y: clientY - top };
}

const VEIL = "rgb(90 0 0 / 80%)";

type Drawing = Pick<Edits, "cropArea" | "segments"> & { scale: number };

/**
 * Repaints everything from the edits. The veil comes before the strokes, because clearing the
 * crop's opening afterwards would wipe out the strokes within it.
 */
function redraw(context: CanvasRenderingContext2D, { scale, cropArea, segments }: Drawing): void {
  const { width, height } = context.canvas;
  // From here on coordinates are picture pixels. setTransform replaces the previous transform, so
  // repeated calls don't shrink the drawing further.
  context.setTransform(1 / scale, 0, 0, 1 / scale, 0, 0);
  context.clearRect(0, 0, width * scale, height * scale);
  if (cropArea) {
    context.fillStyle = VEIL;
    context.fillRect(0, 0, width * scale, height * scale);
    // Cuts the opening by making it transparent again, which lets the picture behind the canvas
    // show through.
    context.clearRect(cropArea.x, cropArea.y, cropArea.width, cropArea.height);
  }
  drawSegmentsOnCanvas(context, segments, scale);
}
