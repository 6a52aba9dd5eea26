/*
 * Paints the heat of all places with known coordinates onto one canvas over the map. The canvas
 * has one pixel for each cell of CELL map pixels, so the heat is computed on a coarser grid than
 * the screen's.
 */
import { type ReactElement, useMemo, useRef } from "react";
import type { Position } from "../../records/figures/ReferrerStatistics";
import { CELL, heatOf, paintHeat } from "./heat";
import classes from "./Map.module.css";
import { useDrawing } from "./onMap";
import { pointAt, withLatLng } from "./positions";

const RADIUS = 50;
const OPACITY = 0.5;

/** How close together places are. They are drawn here and sent to nobody. */
export function HeatLayer({ places }: { places: readonly Position[] }): ReactElement {
  const points = useMemo(() => places.filter(withLatLng).map(pointAt), [places]);
  const canvas = useRef<HTMLCanvasElement>(null);
  useDrawing((map) => {
    const { width, height } = map.size();
    // Rounding up lets a partial cell at the edge count. A map without width or height gives zero
    // cells, and nothing is painted.
    const [columns, rows] = [Math.ceil(width / CELL), Math.ceil(height / CELL)];
    if (!canvas.current || !columns || !rows) return;
    // Setting the size also clears a canvas, so it has to come before the painting.
    Object.assign(canvas.current, { width: columns, height: rows });
    const heat = heatOf(points.map(map.pixelOf), columns, rows, RADIUS);
    canvas.current.getContext("2d")?.putImageData(paintHeat(heat, columns, rows), 0, 0);
  });
  return <canvas ref={canvas} className={classes.heat} style={{ opacity: OPACITY }} />;
}
