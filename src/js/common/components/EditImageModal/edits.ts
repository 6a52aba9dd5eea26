import { type Area, firstCropArea, rotate } from "./geometry";
import type { Picture } from "./picture";
import type { Segment } from "./segments";

export type Mode = "drawing" | "cropping";

/** A picture and what has been done to it. */
export type Edits = {
  picture: Picture;
  mode: Mode;
  /** Stays when the mode changes: what lies outside is cut off in any case. */
  cropArea: Area | null;
  segments: Segment[];
};

export const startEdits = (picture: Picture, mode: Mode): Edits =>
  inMode({ picture, mode, cropArea: null, segments: [] }, mode);

export function inMode(edits: Edits, mode: Mode): Edits {
  const cropArea = edits.cropArea ?? (mode === "cropping" ? firstCropArea(edits.picture) : null);
  return { ...edits, mode, cropArea };
}

export const withoutLastStroke = (edits: Edits): Edits => ({ ...edits, segments: edits.segments.slice(0, -1) });

/** The strokes turn with the picture; the crop is gone. */
export function withTurned({ picture, segments }: Edits, turned: Picture): Edits {
  return {
    ...startEdits(turned, "drawing"),
    segments: segments.map((segment) => ({
      ...segment,
      points: segment.points.map((point) => rotate(point, picture.width)),
    })),
  };
}
