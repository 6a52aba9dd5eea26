import type { Point } from "./geometry";

export const PEN_SIZES = [5, 15, 30] as const;
export const COLOURS = ["black", "red", "blue", "green", "yellow", "orange", "white"] as const;

/** The size is in pixels of the screen. */
export type Pen = { penSize: (typeof PEN_SIZES)[number]; penColor: (typeof COLOURS)[number] };

/** One stroke of the pen, in pixels of the picture: it keeps its place when the picture is shown at another size. */
export type Segment = Pen & { points: Point[] };

const HAIR = 0.01;

/** Draws in pixels of the picture, of which `scale` lie under one pixel of the screen. */
export function drawSegmentsOnCanvas(context: CanvasRenderingContext2D, segments: Segment[], scale: number): void {
  context.lineCap = "round";
  context.lineJoin = "round";
  for (const { penSize, penColor, points } of segments) {
    context.lineWidth = penSize * scale;
    context.strokeStyle = penColor;
    context.beginPath();
    // A single touch leaves a dot, and a canvas leaves out lines without length.
    for (const { x, y } of points.slice(0, 1)) context.moveTo(x + HAIR, y);
    for (const { x, y } of points) context.lineTo(x, y);
    context.stroke();
  }
}
