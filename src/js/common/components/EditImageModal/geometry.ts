export type Point = { x: number; y: number };
export type Size = { width: number; height: number };
export type Area = Point & Size;

/** As large as the room allows, but never larger than the picture itself. */
export function fitInto(room: Size, { width, height }: Size): Size {
  const scale = Math.min(1, room.width / width, room.height / height);
  return { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) };
}

const SMALLEST_FIRST_CROP = 50;

/** A square in the middle of the picture. */
export function firstCropArea({ width, height }: Size): Area {
  const side = Math.max(Math.min(SMALLEST_FIRST_CROP, width, height), Math.min(width, height) / 2);
  return { x: (width - side) / 2, y: (height - side) / 2, width: side, height: side };
}

/** The whole pixels of the picture that the area covers. */
export function wholePixels({ x, y, width, height }: Area, picture: Size): Area {
  const left = between(0, Math.round(x), picture.width - 1);
  const top = between(0, Math.round(y), picture.height - 1);
  return {
    x: left,
    y: top,
    width: between(1, Math.round(width), picture.width - left),
    height: between(1, Math.round(height), picture.height - top),
  };
}

export const between = (least: number, value: number, most: number): number => Math.min(Math.max(value, least), most);

/** Where the point of a picture of this width lies after a quarter turn anticlockwise. */
export const rotate = ({ x, y }: Point, width: number): Point => ({ x: y, y: width - x });
