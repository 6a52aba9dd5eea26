/*
 * Shows a movable, resizable box over the picture and reports each change of it through onChange.
 * The area is kept by the parent in picture pixels, while Rnd works in screen pixels, so values
 * are divided by scale on the way in and multiplied by it on the way out. Mouse and keyboard end
 * in the same callback, but the keyboard has to do its own limiting.
 */
import { type KeyboardEvent, type ReactElement, useRef } from "react";
import { Rnd } from "react-rnd";
import classes from "./CropArea.module.css";
import { type Area, between, type Size } from "./geometry";

type CropAreaProps = {
  /** In pixels of the picture, of which `scale` lie under one pixel of the screen. */
  area: Area;
  picture: Size;
  scale: number;
  onChange: (area: Area) => void;
};

/** On the screen. */
const SMALLEST_SIDE = 20;
/**
 * In screen pixels: at a scale of 2, one key press moves the box by 20 pixels of the picture.
 */
export const KEY_STEP = 10;

/** To the right, and down. */
export const DIRECTIONS: Record<string, [number, number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

const CORNERS = {
  topLeft: classes.corner,
  topRight: classes.corner,
  bottomLeft: classes.corner,
  bottomRight: classes.corner,
};

/** The box around what stays of the picture. */
export function CropArea({ area, picture, scale, onChange }: CropAreaProps): ReactElement {
  // The area as it was when the current resize began. Rnd reports growth since that moment, so
  // adding it to the latest area would count the earlier growth again with each event.
  const before = useRef(area);

  function pressKey(event: KeyboardEvent): void {
    // Keys that aren't in DIRECTIONS give [0, 0] and return before preventDefault, so Tab and the
    // rest keep their usual effect.
    const [right, down] = DIRECTIONS[event.key] ?? [0, 0];
    if (!right && !down) return;
    event.preventDefault();
    const step = KEY_STEP * scale;
    const { x, y, width, height } = area;
    // A crop that is already smaller than 20 screen pixels keeps its side as the minimum;
    // otherwise a key press could make it jump to a larger size.
    const least = Math.min(SMALLEST_SIDE * scale, width, height);
    // With Shift the top left corner stays and the size changes, up to the picture's edge; without
    // it the size stays. For a picture 1600 wide and a scale of 2, a box 400 wide at x 1190 would
    // go to 1210 and is held at 1200.
    onChange(
      event.shiftKey
        ? {
            ...area,
            width: between(least, width + right * step, picture.width - x),
            height: between(least, height + down * step, picture.height - y),
          }
        : {
            ...area,
            x: between(0, x + right * step, picture.width - width),
            y: between(0, y + down * step, picture.height - height),
          },
    );
  }

  return (
    <div className={classes.layer}>
      <Rnd
        bounds="parent"
        className={classes.box}
        resizeHandleClasses={CORNERS}
        position={{ x: area.x / scale, y: area.y / scale }}
        size={{ width: area.width / scale, height: area.height / scale }}
        minWidth={Math.min(SMALLEST_SIDE, area.width / scale)}
        minHeight={Math.min(SMALLEST_SIDE, area.height / scale)}
        onDrag={(_event, { x, y }) => onChange({ ...area, x: x * scale, y: y * scale })}
        onResizeStart={() => {
          before.current = area;
        }}
        onResize={(_event, _direction, _element, grown, { x, y }) =>
          onChange({
            x: x * scale,
            y: y * scale,
            width: before.current.width + grown.width * scale,
            height: before.current.height + grown.height * scale,
          })
        }
        tabIndex={0}
        role="group"
        aria-label="Crop area: arrow keys move it, with Shift they change its size"
        onKeyDown={pressKey}
      />
    </div>
  );
}
