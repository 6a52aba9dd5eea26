import { drawPicture } from "../../../platform/drawPicture";
import { type Area, type Size, wholePixels } from "./geometry";
import { drawSegmentsOnCanvas, type Segment } from "./segments";

/** After a turn, the file of a very large one may have fewer pixels than its size tells, by which all is placed. */
export type Picture = Size & { file: Blob };

/** Fails when the browser does not know this kind of picture. */
export const openPicture = (file: Blob): Promise<Picture> =>
  withPixels(file, async ({ width, height }) => ({ file, width, height }));

/** A quarter turn, anticlockwise unless said otherwise. */
export const turnPicture = ({ file, width, height }: Picture, clockwise = false): Promise<Picture> =>
  withPixels(file, async (pixels) => {
    const turned = await drawPicture(height, width, (context) => {
      context.translate(clockwise ? height : 0, clockwise ? 0 : width);
      context.rotate(clockwise ? Math.PI / 2 : -Math.PI / 2);
      // Where pixel falls on pixel, to look for shades between them would block the page.
      context.imageSmoothingEnabled = context.canvas.width !== height;
      context.drawImage(pixels, 0, 0, width, height);
    });
    return { file: turned, width: height, height: width };
  });

/** The part that the area shows of a picture drawn at this size. */
export const cropPicture = ({ file }: Picture, shown: Size, { x, y, width, height }: Area): Promise<Blob> =>
  withPixels(file, (pixels) =>
    drawPicture(
      Math.round(width),
      Math.round(height),
      (context) => {
        context.imageSmoothingQuality = "high";
        context.drawImage(pixels, -x, -y, shown.width, shown.height);
      },
      "image/png",
    ),
  );

type Rendering = {
  picture: Picture;
  cropArea: Area | null;
  segments: Segment[];
  /** So many pixels of the picture lie under one of the screen. */
  scale: number;
};

export const renderPicture = ({ picture, cropArea, segments, scale }: Rendering): Promise<Blob> =>
  withPixels(picture.file, (pixels) => {
    const { x, y, width, height } = wholePixels(cropArea ?? { x: 0, y: 0, ...picture }, picture);
    return drawPicture(width, height, (context) => {
      context.translate(-x, -y);
      context.drawImage(pixels, 0, 0, picture.width, picture.height);
      drawSegmentsOnCanvas(context, segments, scale);
    });
  });

/** The decoded picture takes up much memory: it is there for one piece of work. */
async function withPixels<Value>(file: Blob, use: (pixels: ImageBitmap) => Promise<Value>): Promise<Value> {
  const pixels = await createImageBitmap(file);
  try {
    return await use(pixels);
  } finally {
    pixels.close();
  }
}
