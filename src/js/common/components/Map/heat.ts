import type { Pixel } from "../../../platform/maps";

/** Heat changes slowly from place to place: so many pixels share one value. */
export const CELL = 4;

/**
 * How warm each cell is, row by row, on a scale that ends at 1 for the warmest. A spot warms what is nearer than
 * `radius`, the more the nearer.
 */
export function heatOf(spots: readonly Pixel[], columns: number, rows: number, radius: number): Float32Array {
  const heat = new Float32Array(columns * rows);
  const reach = radius / CELL;
  let most = 0;
  for (const spot of spots) {
    const [x, y] = [spot.x / CELL, spot.y / CELL];
    for (let row = Math.max(0, Math.ceil(y - reach)); row < Math.min(rows, y + reach); row++) {
      for (let column = Math.max(0, Math.ceil(x - reach)); column < Math.min(columns, x + reach); column++) {
        const farness = ((column - x) ** 2 + (row - y) ** 2) / reach ** 2;
        if (farness >= 1) continue;
        const cell = row * columns + column;
        const warmth = (heat[cell] ?? 0) + (1 - farness) ** 2;
        heat[cell] = warmth;
        most = Math.max(most, warmth);
      }
    }
  }
  return most > 0 ? heat.map((warmth) => warmth / most) : heat;
}

/** From green to yellow and red; nothing where it is cold. */
export function paintHeat(heat: Float32Array, columns: number, rows: number): ImageData {
  const picture = new ImageData(columns, rows);
  heat.forEach((warmth, cell) => {
    const colour = [warmth * 510, (1 - warmth) * 510, 0, warmth * 1020];
    // What is above 255 counts as that.
    picture.data.set(colour, cell * 4);
  });
  return picture;
}
