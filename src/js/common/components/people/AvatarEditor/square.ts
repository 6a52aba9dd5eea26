import { between, type Point, type Size } from "../../EditImageModal/geometry";

export type Square = Point & { side: number };

/** The square stays so far off the edges of the picture when it is moved. */
export const EDGE = 1;

type WantedSize = {
  imageWidth?: number;
  imageHeight?: number;
  height?: number;
  /** How wide a picture can be shown here. */
  room: number;
};

export function shownSize({ width, height }: Size, wanted: WantedSize): Size {
  const scale = wanted.imageWidth
    ? wanted.imageWidth / width
    : (wanted.imageHeight ?? wanted.height ?? height) / height;
  const fitting = Math.min(scale, wanted.room / width);
  return { width: width * fitting, height: height * fitting };
}

type Radii = {
  /** Half the side. */
  cropRadius?: number;
  minCropRadius: number;
};

/** In the middle of the picture. */
export function firstSquare({ width, height }: Size, { cropRadius, minCropRadius }: Radii): Square {
  const radius = Math.max(minCropRadius, cropRadius ?? Math.min(width, height) / 3);
  return { x: width / 2 - radius, y: height / 2 - radius, side: 2 * radius };
}

export function moved(square: Square, right: number, down: number, { width, height }: Size): Square {
  const hold = (place: number, room: number): number => between(EDGE, place, Math.max(EDGE, room - square.side - EDGE));
  return { ...square, x: hold(square.x + right, width), y: hold(square.y + down, height) };
}

/** The upper left corner stays. A step that leads too far, or makes the square too small, is not taken. */
export function resized(square: Square, step: number, { width, height }: Size, minCropRadius: number): Square {
  const side = square.side + step;
  const fits = square.x + side < width && square.y + side < height && side > 2 * minCropRadius;
  return fits ? { ...square, side } : square;
}
