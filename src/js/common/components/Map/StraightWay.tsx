/*
 * Draws a straight line between two points of the map and says in words that it is not the way by
 * car.
 */
import { type ReactElement, useRef } from "react";
import type { Point } from "../../../platform/maps";
import classes from "./Map.module.css";
import { useDrawing } from "./onMap";

/** Stands in for a way by car that can't be had. */
export function StraightWay({ from, to }: { from: Point; to: Point }): ReactElement {
  const line = useRef<SVGLineElement>(null);
  // The ends are pixels of the current view, so they have to be worked out again after each move.
  // Writing them straight to the SVG line spares a new render.
  useDrawing((map) => {
    const [start, end] = [map.pixelOf(from), map.pixelOf(to)];
    const ends = { x1: start.x, y1: start.y, x2: end.x, y2: end.y };
    for (const [name, value] of Object.entries(ends)) line.current?.setAttribute(name, String(value));
  });
  return (
    <>
      <svg className={classes.way} aria-hidden="true">
        <line ref={line} />
      </svg>
      <p role="status" className={classes.notice}>
        The way by car can't be shown. This line is the direct way.
      </p>
    </>
  );
}
