/** A new picture of this size, with what is drawn on it. */
export async function drawPicture(
  width: number,
  height: number,
  draw: (context: CanvasRenderingContext2D) => void,
  type: "image/jpeg" | "image/png" = "image/jpeg",
): Promise<Blob> {
  const canvas = document.createElement("canvas");
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext("2d");
  if (!context) throw new Error("This browser cannot draw pictures");
  // A JPEG has no transparency: without a ground, dark writing would stand on black.
  context.fillStyle = "white";
  context.fillRect(0, 0, width, height);
  draw(context);
  const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done, type));
  if (!picture) throw new Error("This picture is too large for the browser");
  return picture;
}
