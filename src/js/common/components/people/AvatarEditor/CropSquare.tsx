/*
 * Shows the picture with a square on it that can be dragged, pulled at its handle or worked by
 * keyboard, and reports the area it covers. All three ways end in one state, the square, measured
 * in the pixels of the shown picture and not of the file. Dragging and pulling also set isHeld,
 * which holds the report back until the pointer lets go, whereas a key press reports at once. The
 * limits for keys and pulls come from moved and resized, those for dragging from the bounds given
 * to Rnd.
 */
import {
  type CSSProperties,
  type KeyboardEvent,
  type PointerEvent,
  type ReactElement,
  useEffect,
  useRef,
  useState,
} from "react";
import { Rnd } from "react-rnd";
import { useObjectAddress } from "../../../utils/files/useObjectAddress";
import { MaterialIcon } from "../../controls/MaterialIcon";
import { DIRECTIONS, KEY_STEP } from "../../EditImageModal/CropArea";
import type { Area, Size } from "../../EditImageModal/geometry";
import type { Picture } from "../../EditImageModal/picture";
import classes from "./AvatarEditor.module.css";
import { EDGE, firstSquare, moved, resized } from "./square";

export type SquareLook = {
  /** Half the side at the start. */
  cropRadius?: number;
  /**
   * Pulls and keys must leave the side longer than twice this. With 30 a side of 61 is allowed and
   * 60 is refused, though the first square may have exactly 60.
   */
  minCropRadius?: number;
  lineWidth?: number;
  cropColor?: string;
  shadingColor?: string;
  shadingOpacity?: number;
  /** How fast a finger changes the size. */
  mobileScaleSpeed?: number;
};

type CropSquareProps = SquareLook & {
  picture: Picture;
  /**
   * The size on the screen, in which the square's place and side are measured too.
   */
  shown: Size;
  /** Hears what the square covers whenever it comes to rest. */
  onCrop: (shown: Size, area: Area) => void;
};

/**
 * Rnd sits in a box that is inset by EDGE and counts from there: an x of 125 is passed to it as
 * 124, and a drag adds the 1 again. The handle is excluded from dragging by cancel, or a pull
 * would move the square as well.
 */
export function CropSquare(props: CropSquareProps): ReactElement {
  const { picture, shown, onCrop, cropRadius, minCropRadius = 30, mobileScaleSpeed = 0.5 } = props;
  const { lineWidth = 4, cropColor = "white", shadingColor = "grey", shadingOpacity = 0.6 } = props;
  const address = useObjectAddress(picture.file);
  // Worked out on mounting only. CropStage puts the picture and its shown width into the key, so a
  // change of either mounts a new square instead of keeping a place that may lie off the picture.
  const [square, setSquare] = useState(() => firstSquare(shown, { cropRadius, minCropRadius }));
  const [isHeld, setHeld] = useState(false);
  const { x, y, side } = square;

  // biome-ignore lint/correctness/useExhaustiveDependencies: only the square makes another crop
  useEffect(() => {
    // Runs after mounting too, so a square nobody touches still yields a crop. A refused resize
    // returns the same object and thus causes no further crop.
    if (!isHeld) onCrop(shown, { x, y, width: side, height: side });
  }, [isHeld, square]);

  // Builds on the current square, so several steps that arrive before the next render add up.
  const resize = (step: number): void => setSquare((current) => resized(current, step, shown, minCropRadius));

  function pressKey(event: KeyboardEvent): void {
    const [right, down] = DIRECTIONS[event.key] ?? [0, 0];
    // Other keys, such as Tab, keep what the browser does with them.
    if (!right && !down) return;
    event.preventDefault();
    // With Shift, right and down lengthen the sides, left and up shorten them.
    if (event.shiftKey) resize((right + down) * KEY_STEP);
    else setSquare((current) => moved(current, right * KEY_STEP, down * KEY_STEP, shown));
  }

  return (
    <div
      className={classes.stage}
      style={{ ...shown, "--crop-line": `${lineWidth}px`, "--crop-colour": cropColor } as CSSProperties}
    >
      {address && <img src={address} alt="" draggable={false} />}
      <div className={classes.shading} style={{ color: shadingColor, opacity: shadingOpacity }}>
        <div style={{ left: x, top: y, width: side, height: side }} />
      </div>
      <div className={classes.bounds} style={{ inset: EDGE, minWidth: side, minHeight: side }}>
        <Rnd
          bounds="parent"
          enableResizing={false}
          cancel={`.${classes.handle}`}
          className={classes.square}
          position={{ x: x - EDGE, y: y - EDGE }}
          size={{ width: side, height: side }}
          onDragStart={() => setHeld(true)}
          onDrag={(_event, place) => setSquare({ x: place.x + EDGE, y: place.y + EDGE, side })}
          onDragStop={() => setHeld(false)}
          tabIndex={0}
          role="group"
          aria-label="Crop area: arrow keys move it, with Shift they change its size"
          onKeyDown={pressKey}
        >
          <Handle mobileScaleSpeed={mobileScaleSpeed} onHold={setHeld} onPull={resize} />
        </Rnd>
      </div>
    </div>
  );
}

type HandleProps = {
  mobileScaleSpeed: number;
  onHold: (isHeld: boolean) => void;
  /** By so much longer sides. */
  onPull: (step: number) => void;
};

/** Pulled up and down. */
function Handle({ mobileScaleSpeed, onHold, onPull }: HandleProps): ReactElement {
  // Null while no pull is under way, which makes goOn ignore a pointer that merely passes over the
  // handle.
  const pull = useRef<{ start: number; last: number }>(null);

  function begin(event: PointerEvent): void {
    // Leaves out further fingers and the other mouse buttons.
    if (!event.isPrimary || event.button !== 0) return;
    // Keeps the moves coming when the pointer leaves the small handle, and makes the browser
    // announce the end through lostpointercapture.
    event.currentTarget.setPointerCapture(event.pointerId);
    pull.current = { start: event.clientY, last: event.clientY };
    onHold(true);
  }

  // From a start at 500, moves to 490 and 480 give a mouse the steps -10 and -10, but a finger at
  // speed 0.5 the steps -5 and -10.
  function goOn({ pointerType, clientY }: PointerEvent): void {
    if (!pull.current) return;
    const { start, last } = pull.current;
    // The further a finger is from where it began, the faster the square changes.
    onPull(pointerType === "touch" ? mobileScaleSpeed * (clientY - start) : clientY - last);
    pull.current.last = clientY;
  }

  // Losing the capture follows a release as well as a cancelled touch, so isHeld doesn't stay set
  // after either.
  function end(): void {
    if (!pull.current) return;
    pull.current = null;
    onHold(false);
  }

  return (
    <span className={classes.handle} onPointerDown={begin} onPointerMove={goOn} onLostPointerCapture={end}>
      <MaterialIcon name="open_in_full" />
    </span>
  );
}
