/** So many pixels Safari draws at once: newer iPhones take pictures with more. */
const MOST_PIXELS = 2 ** 24;

/** A new picture of this size, with what is drawn on it. A larger one than browsers draw comes out smaller as a whole. */
export async function drawPicture(
  width: number,
  height: number,
  draw: (context: CanvasRenderingContext2D) => void,
  type: "image/jpeg" | "image/png" = "image/jpeg",
): Promise<Blob> {
  const canvas = document.createElement("canvas");
  const scale = Math.min(1, Math.sqrt(MOST_PIXELS / (width * height)));
  canvas.width = Math.floor(width * scale);
  canvas.height = Math.floor(height * scale);
  const context = canvas.getContext("2d");
  if (!context) throw new Error("This browser cannot draw pictures");
  context.scale(canvas.width / width, canvas.height / height);
  // A JPEG has no transparency: without a ground, dark writing would stand on black.
  context.fillStyle = "white";
  context.fillRect(0, 0, width, height);
  draw(context);
  const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done, type));
  if (!picture) throw new Error("This picture is too large for the browser");
  return picture;
}
