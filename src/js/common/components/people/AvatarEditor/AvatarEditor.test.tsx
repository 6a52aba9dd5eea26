/*
 * Drives AvatarEditor in a real browser, from choosing a file to the PNG that onDone gets. A fresh
 * editor with a picture already chosen stands ready before each test, and all tests share the one
 * onDone mock. The tests move, size or turn the square and then save, so that they judge the
 * exported pixels and not only the layout. The last tests leave the square alone and cover
 * repeated saving, cancelling and the decoding of data URLs.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { laterAnswer } from "../../../actions/fixture";
import { paintPicture } from "../../EditImagesModal/fixture";
import { Theme } from "../../frame/Theme";
import { AvatarEditor, dataURItoBlob } from ".";

const onDone = vi.fn<(photo: Blob) => unknown>();
const button = (name: string) => page.getByRole("button", { name, exact: true });
const frame = () => page.getByRole("group", { name: "Crop area" });

const choosePicture = async (): Promise<void> =>
  userEvent.upload(page.getByLabelText("Upload an image"), await paintPicture(600, 400));

beforeEach(async () => {
  // The mock outlives a test, while save() and the double click test count its calls from zero.
  onDone.mockClear();
  // Leaves enough room for the height of 300 to decide the scale: 600 × 400 is shown as 450 × 300,
  // and the square begins at 125, 50 with a side of 200.
  await page.viewport(1280, 900);
  await render(
    <Theme>
      <AvatarEditor label="Upload an image" width={300} height={300} onDone={onDone} />
    </Theme>,
  );
  await choosePicture();
  // The picture is opened asynchronously, so the square is not there as soon as the file is
  // chosen.
  await expect.element(frame()).toBeVisible();
});

async function save() {
  await userEvent.click(button("Save"));
  // The dialog awaits the last crop before it calls onDone, so the call comes some time after the
  // click.
  await expect.poll(() => onDone.mock.calls.length).toBe(1);
  const photo = onDone.mock.calls[0]?.[0] as Blob;
  expect(photo.type).toBe("image/png");
  const picture = await createImageBitmap(photo);
  const context = new OffscreenCanvas(picture.width, picture.height).getContext("2d");
  context?.drawImage(picture, 0, 0);
  // White has 255 in its red channel and the green used here 0, so red alone tells the two apart.
  const isGreen = (x: number, y: number): boolean => context?.getImageData(x, y, 1, 1).data[0] === 0;
  return { width: picture.width, height: picture.height, isGreen };
}

/** The picture is white on the left and green on the right. */
test("the photo is what the square shows", async () => {
  // Aims far enough to the right for the bounds to stop the square, at 450 - 200 - 1 = 249.
  await userEvent.dragAndDrop(frame(), frame(), {
    targetPosition: { x: 400, y: 100 },
    steps: 4,
    force: true,
  } as object);
  const { width, height, isGreen } = await save();
  expect([width, height]).toEqual([200, 200]);
  // Pushed against the right edge it begins at 249, of 450 with the colours meeting at 225.
  expect([isGreen(2, 100), isGreen(197, 100)]).toEqual([true, true]);
});

test("a quarter turn goes clockwise and centres the square anew", async () => {
  await userEvent.click(button("Turn the picture"));
  // Turned, the picture is 400 × 600 and shown as 200 × 300. A third of the shorter side is the
  // radius, which makes a side of 2 * 200 / 3 = 133.3.
  await expect.poll(() => frame().element().getBoundingClientRect().width).toBeCloseTo(133.3, 0);
  const { width, height, isGreen } = await save();
  expect([width, height]).toEqual([133, 133]);
  // Clockwise, the white left half comes to the top and the green right half to the bottom.
  expect([isGreen(66, 5), isGreen(66, 128)]).toEqual([false, true]);
});

test("a mouse pulls the corner along, a finger the faster the further it goes, each time anew", async () => {
  const handle = frame().element().firstElementChild as HTMLElement;
  // The events below are made by script and belong to no active pointer, for which the real method
  // would throw.
  handle.setPointerCapture = () => {};
  const side = () => Math.round(frame().element().getBoundingClientRect().width);
  const pull = async (pointerType: string, ...places: number[]): Promise<void> => {
    const fire = (type: string, clientY = 0) =>
      handle.dispatchEvent(new PointerEvent(type, { bubbles: true, isPrimary: true, pointerType, clientY }));
    fire("pointerdown", places[0]);
    for (const place of places.slice(1)) fire("pointermove", place);
    fire("lostpointercapture");
  };
  // A mouse adds the way since the last event: 200 - 10 - 20 = 170.
  await pull("mouse", 500, 490, 470);
  await expect.poll(side).toBe(170);
  // A finger adds half its distance from the start at each event: 170 - 5 - 10 = 155. The next
  // pull starts from 300, and takes the same 15 off again only if the old start is forgotten.
  await pull("touch", 500, 490, 480);
  await expect.poll(side).toBe(155);
  await pull("touch", 300, 290, 280);
  await expect.poll(side).toBe(140);
  expect(await save()).toMatchObject({ width: 140, height: 140 });
});

test("by keyboard the square is moved and sized", async () => {
  await userEvent.click(frame());
  // The two arrows with Shift take 10 each off the side of 200; the one without Shift only moves
  // the square.
  await userEvent.keyboard("{Shift>}{ArrowUp}{ArrowLeft}{/Shift}{ArrowRight}");
  expect(await save()).toMatchObject({ width: 180, height: 180 });
});

test("a photo is handed over once, and again when that has failed", async () => {
  // Keeps the first onDone pending, which holds the Save button disabled until give() is called.
  const upload = laterAnswer<void>();
  onDone.mockReturnValueOnce(upload.answer);
  await userEvent.dblClick(button("Save"));
  await expect.poll(() => onDone.mock.calls.length).toBe(1);
  await expect.element(button("Save")).toBeDisabled();
  upload.give();
  await userEvent.click(button("Save"));
  await expect.poll(() => onDone.mock.calls.length).toBe(2);
});

test("after Cancel the same file can be chosen again", async () => {
  await userEvent.click(button("Cancel"));
  await expect.element(frame()).not.toBeInTheDocument();
  // The chooser was unmounted while the dialog was open, so its new input holds no file that could
  // keep a change event from firing.
  await choosePicture();
  await expect.element(frame()).toBeVisible();
  expect(onDone).not.toHaveBeenCalled();
});

// The second row has a charset, which must not end up in the type, and two escapes that stay two
// bytes though they spell one letter in UTF-8.
test.each([
  ["data:text/plain,abc", "text/plain", [97, 98, 99]],
  ["data:text/plain;charset=utf-8,%C3%A9", "text/plain", [0xc3, 0xa9]],
  ["data:image/png;base64,iVBORw==", "image/png", [0x89, 0x50, 0x4e, 0x47]],
])("the bytes of %s", async (dataURI, type, bytes) => {
  const blob = dataURItoBlob(dataURI);
  expect(blob.type).toBe(type);
  expect([...new Uint8Array(await blob.arrayBuffer())]).toEqual(bytes);
});
