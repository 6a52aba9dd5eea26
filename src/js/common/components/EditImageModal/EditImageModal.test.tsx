/*
 * Runs the editor in a real browser, from the dispatched request to the result its callback gets.
 * The tests draw and crop with pointer gestures on the canvas, save, then read single pixels of
 * the saved blob. The painted picture is white in its left half and green in its right half, which
 * shows how it was turned and what was cut off. Gestures are given as fractions, because the size
 * of the canvas depends on the room on the screen.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { EditedImageResult, ImageEditRequest } from "../../records/files/ImageEditing";
import { openPage, paintPicture } from "../EditImagesModal/fixture";

const { ImageActions } = await import("../../actions/ImageActions");

const button = (name: string) => page.getByRole("button", { name, exact: true });
const surface = () => page.getByRole("dialog").element().querySelector("canvas") as HTMLCanvasElement;

/**
 * Opens the page, dispatches the request and returns the mock that will receive the result. The
 * confirming button is disabled until the metadata is there, so waiting for it keeps a test from
 * saving too early.
 */
async function openEditor(request: Partial<ImageEditRequest> = {}) {
  const callback = vi.fn<(result: EditedImageResult | null) => void>();
  const store = await openPage();
  const file = request.file ?? (await paintPicture(1600, 800));
  store.dispatch(ImageActions.Actions.EditImage({ ...request, file, callback }));
  await expect.element(button(request.okButton ?? "Save")).toBeEnabled();
  return callback;
}

/** From one place of the picture to another; both as parts of its width and height. */
async function drag(from: [number, number], to: [number, number]): Promise<void> {
  // These are the canvas's own pixels, which match the size at which it is shown; [0.5, 0.5] on a
  // canvas of 800 by 400 is 400, 200.
  const { width, height } = surface();
  const at = ([x, y]: [number, number]) => ({ x: x * width, y: y * height });
  await userEvent.dragAndDrop(surface(), surface(), {
    sourcePosition: at(from),
    targetPosition: at(to),
    steps: 5,
    force: true,
  } as object);
}

/**
 * Decodes the saved blob and returns its size with a function that reads the colour at one pixel.
 */
async function pixelsOf(result: EditedImageResult | null | undefined) {
  const picture = await createImageBitmap(result?.blob as Blob);
  const context = new OffscreenCanvas(picture.width, picture.height).getContext("2d");
  context?.drawImage(picture, 0, 0);
  const colourAt = (x: number, y: number): string => {
    // Alpha is dropped and each channel becomes 0 or 1, so slight changes from JPEG compression
    // don't matter: 250, 3, 8 reads as "100".
    const colours = [...(context?.getImageData(x, y, 1, 1).data ?? [])].slice(0, 3);
    return colours.map((colour) => (colour > 127 ? 1 : 0)).join("");
  };
  return { width: picture.width, height: picture.height, colourAt };
}

const [WHITE, GREEN, BLACK, RED] = ["111", "010", "000", "100"];

test("a stroke is as thick on the saved picture as it was on the screen", async () => {
  const callback = await openEditor();
  // Picture pixels per screen pixel. Near 1, a stroke that was scaled on saving would look like
  // one that wasn't, hence the check that follows.
  const scale = 1600 / surface().width;
  expect(scale).toBeGreaterThan(1.5);
  await drag([0.1, 0.5], [0.9, 0.5]);
  await userEvent.click(button("Save"));

  await expect.poll(() => callback.mock.calls.length).toBe(1);
  await expect.element(button("Save")).not.toBeInTheDocument();
  const result = callback.mock.calls[0]?.[0];
  expect(result).toMatchObject({ metadata: {}, sensitiveFlag: false, blob: { type: "image/jpeg" } });
  const { width, height, colourAt } = await pixelsOf(result);
  expect([width, height]).toEqual([1600, 800]);
  // Pen "Medium", 15 pixels of the screen.
  const edge = 7.5 * scale;
  // Samples lie 4 pixels outside and inside both edges, clear of the blur there. On a canvas 800
  // wide the scale is 2 and the edge 15, so the rows are 381, 389, 411 and 419. Column 800 is the
  // first of the green half.
  expect([-edge - 4, -edge + 4, edge - 4, edge + 4].map((y) => colourAt(800, 400 + y))).toEqual([
    GREEN,
    BLACK,
    BLACK,
    GREEN,
  ]);
  expect(colourAt(20, 20)).toBe(WHITE);
});

test("what is cropped after a turn is what the box shows", async () => {
  const callback = await openEditor({ okButton: "Transcribe", cropMode: true });
  await userEvent.click(button("Rotate"));
  // Turning is asynchronous; gestures made before the canvas is upright would be measured against
  // the old shape.
  await expect.poll(() => surface().height).toBeGreaterThan(surface().width);
  // The editor was opened for cropping, but a turn drops the crop and goes back to drawing.
  await expect.element(button("Draw")).toHaveAttribute("aria-pressed", "true");

  await userEvent.click(button("Colour"));
  await userEvent.click(page.getByRole("menuitem", { name: "Red" }));
  // On the turned picture of 800 by 1600 this stroke runs from y 1408 to 1472 at x 200. The two
  // after it, at y 1552 and 1504, are there to be undone, one by keyboard and one by button.
  await drag([0.25, 0.88], [0.25, 0.92]);
  await drag([0.05, 0.97], [0.45, 0.97]);
  await drag([0.05, 0.94], [0.45, 0.94]);
  await userEvent.keyboard("{Control>}z{/Control}");
  await userEvent.click(button("Undo"));

  await userEvent.click(button("Crop"));
  // The first crop is a square of 400 by 400 in the middle, at 200, 600. Dragging its centre
  // towards the lower left corner pushes it against the edges, to 0, 1200.
  await drag([0.5, 0.5], [0, 1]);
  await userEvent.click(button("Transcribe"));
  await expect.poll(() => callback.mock.calls.length).toBe(1);
  const { width, height, colourAt } = await pixelsOf(callback.mock.calls[0]?.[0]);
  expect([width, height]).toEqual([400, 400]);
  // With the crop at 0, 1200 these are the places 20, 1220 and 200, 1440 and 60, 1552 of the
  // turned picture: bare white, the red stroke, and a stroke that was undone.
  expect([colourAt(20, 20), colourAt(200, 240), colourAt(60, 352)]).toEqual([WHITE, RED, WHITE]);
});

test("a photograph with more pixels than an iPhone's browser draws is turned and marked as a whole", async () => {
  // 24 million pixels, above the 16,777,216 that the saved picture may have.
  const photograph = new OffscreenCanvas(6000, 4000);
  photograph.getContext("2d")?.drawImage(await createImageBitmap(await paintPicture(600, 400)), 0, 0, 6000, 4000);
  const file = new File([await photograph.convertToBlob()], "rash.png", { type: "image/png" });
  const callback = await openEditor({ file });
  await userEvent.click(button("Rotate"));
  await expect.poll(() => surface().height).toBeGreaterThan(surface().width);
  await drag([0.5, 0.9], [0.9, 0.9]);
  await userEvent.click(button("Save"));

  await expect.poll(() => callback.mock.calls.length).toBe(1);
  const { width, height, colourAt } = await pixelsOf(callback.mock.calls[0]?.[0]);
  // The picture may be made smaller but must keep its shape: 6000 by 4000 turned is 1.5 times as
  // high as wide.
  expect([width * height <= 16_777_216, (height / width).toFixed(2)]).toEqual([true, "1.50"]);
  const at = (right: number, down: number) => colourAt(Math.floor(right * width), Math.floor(down * height));
  // After the turn the green half is on top. A border still found between 0.49 and 0.51 shows that
  // nothing was cut off. The stroke runs from 0.5 to 0.9 across, so 0.7 is black and 0.3 is not.
  expect([at(0.99, 0.49), at(0.99, 0.51), at(0.7, 0.9), at(0.3, 0.9)]).toEqual([GREEN, WHITE, BLACK, WHITE]);
});

test("a label that asks for a crop gets one, and goes along with the picture", async () => {
  const callback = await openEditor({
    metadata: { Make: "Phone" },
    imageClassifications: [{ id: 5, name: "Close-up", minimumUploads: 1, requiresTagging: true }],
  });
  // The checks come one after the other: first the missing label, then, once a label with
  // requiresTagging is chosen, the missing crop. Neither may call back.
  await userEvent.click(button("Save"));
  await expect.element(page.getByText("Please select an image label before continuing.")).toBeVisible();
  await userEvent.click(button("OK"));
  await userEvent.selectOptions(page.getByLabelText("Image label"), "Close-up");
  await userEvent.click(button("Save"));
  await expect.element(page.getByText(/Please crop the image/)).toBeVisible();
  await userEvent.click(button("OK"));
  expect(callback).not.toHaveBeenCalled();

  await userEvent.click(button("Flagged as Sensitive"));
  await userEvent.click(button("Confirm"));
  await expect.element(button("Flagged as Sensitive")).toBeDisabled();
  // Going to Crop creates the area, and going back to Draw must keep it, or the save would be
  // stopped by the crop alert again.
  await userEvent.click(button("Crop"));
  await userEvent.click(button("Draw"));
  await userEvent.click(button("Save"));
  await expect
    .poll(() => callback.mock.calls[0]?.[0])
    .toMatchObject({
      metadata: { Make: "Phone", "Vornalix/ImageClassificationId": 5, "Vornalix/ImageClassificationLabel": "Close-up" },
      sensitiveFlag: true,
    });
});

// The last value of each row is how often the callback is called after Escape: 1 where the editor
// closes, 0 where there is work to lose.
test.each<[string, () => Promise<unknown>, closed: number]>([
  ["closes a picture that was only turned", () => userEvent.click(button("Rotate")), 1],
  ["takes away no stroke", () => drag([0.1, 0.5], [0.9, 0.5]), 0],
  ["takes away no crop", () => userEvent.click(button("Crop")), 0],
  [
    "takes away no flag",
    async () => {
      await userEvent.click(button("Flagged as Sensitive"));
      await userEvent.click(button("Confirm"));
    },
    0,
  ],
])("Escape %s", async (_what, edit, closed) => {
  const callback = await openEditor();
  await edit();
  await userEvent.keyboard("{Escape}");
  // It is answered by a script of its own.
  await new Promise((resolve) => setTimeout(resolve, 100));
  // Polling would succeed at once for the rows that expect 0, so the count is read after a fixed
  // wait.
  expect(callback).toHaveBeenCalledTimes(closed);
});

test("a picture that the browser does not know is saved as it is, also with a label that asks for a crop", async () => {
  // These bytes are no picture, so decoding fails although the type says image.
  const file = new File(["heic"], "rash.heic", { type: "image/heic" });
  const label = { id: 5, name: "Close-up", minimumUploads: 1, requiresTagging: true };
  const callback = await openEditor({ file, imageClassifications: [label] });
  await expect.element(button("Draw")).not.toBeInTheDocument();
  await userEvent.selectOptions(page.getByLabelText("Image label"), "Close-up");
  await userEvent.click(button("Save"));
  // toBe compares identity: the very file that came in goes out, not a newly encoded copy.
  await expect.poll(() => callback.mock.calls[0]?.[0]?.blob).toBe(file);
  expect(callback.mock.calls[0]?.[0]?.metadata).toMatchObject({ "Vornalix/ImageClassificationId": 5 });
});
