/*
 * Runs the image viewer in a real browser and checks zooming, moving between files, closing,
 * covering of flagged files, and the viewing and downloading of documents. Most tests mount
 * `Folder`, which holds the index of the open file and hands the viewer its neighbours, so a move
 * really changes the picture. Gestures are built from raw pointer, wheel and key events, and
 * answers of the server are replaced by spies on `http.get`. As the viewer reacts after rendering
 * or animating, many expectations are polled.
 */
import { type ReactElement, useState } from "react";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure } from "../../actions/fixture";
import { message } from "../../toasts";
import { http } from "../../utils/server/http";
import { Dialog } from "../dialogs/Dialog";
import { ImageLightbox } from "./ImageLightbox";
import type { ImageLightboxProps } from "./mediaTypes";

/**
 * Each picture is 800 by 600 and needs no server; the colour makes its address unique, so tests
 * can tell the files apart by `src`.
 */
const drawn = (colour: string): string =>
  `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="800" height="600"><rect width="800" height="600" fill="${colour}"/></svg>`;

const FILES = ["teal", "olive", "navy"].map(drawn);

const onCloseRequest = vi.fn();
const onMove = vi.fn();

/**
 * Whatever is given here is spread last onto the viewer and so overrides what `Folder` works out,
 * even with undefined.
 */
type FolderProps = Partial<ImageLightboxProps> & { files?: string[]; types?: string[] };

/** Brings the neighbours as lists of files do: after the last one comes the first. */
function Folder({ files = FILES, types = [], ...props }: FolderProps): ReactElement {
  const [index, setIndex] = useState(0);
  // With three files, position 3 gives 3 % 3 = 0, the first one, and position -1 stays -1, which
  // `at` reads as the last one.
  const at = (position: number): string => files.at(position % files.length) as string;
  // The step is recorded before the index changes, so tests can check how often and which way the
  // viewer asked to move.
  const move = (step: number) => () => {
    onMove(step);
    setIndex((index + step + files.length) % files.length);
  };
  return (
    <ImageLightbox
      contentType={types[index] ?? "image/png"}
      mainSrc={at(index)}
      nextSrc={at(index + 1)}
      prevSrc={at(index - 1)}
      onMoveNextRequest={move(1)}
      onMovePrevRequest={move(-1)}
      onCloseRequest={onCloseRequest}
      {...props}
    />
  );
}

/**
 * This is null until the viewer has drawn the picture, whatever the cast says; `open` therefore
 * waits for it before a test uses it.
 */
const picture = () => document.querySelector<HTMLImageElement>("img.ril-image-current") as HTMLImageElement;
const button = (name: string) => page.getByRole("button", { name });

/**
 * Waits for the focus as well as for the picture, since key presses reach the viewer only while
 * the focus is within its outer element.
 */
async function open(props: Parameters<typeof Folder>[0] = {}): Promise<void> {
  await render(<Folder {...props} />);
  await expect.poll(picture).toBeTruthy();
  await expect.poll(() => document.activeElement?.className).toContain("ril-outer");
}

/** Where the picture lies, and how large it is drawn. */
const place = () => {
  // Rounding makes up for fractions of a pixel. `map` also hands over the index, which
  // `Math.round` ignores.
  const { x, y, width } = picture().getBoundingClientRect();
  return [x, y, width].map(Math.round);
};

/**
 * A press is sent to the picture, but moves and releases go to the window, as a pointer may have
 * left the picture by then. The `pointerId` tells one finger from another.
 */
function point(type: string, x: number, y: number, pointerId = 1): void {
  const event = new PointerEvent(type, { pointerId, clientX: x, clientY: y, bubbles: true, cancelable: true });
  (type === "pointerdown" ? picture() : window).dispatchEvent(event);
}

async function drag(from: [x: number, y: number], to: [x: number, y: number]): Promise<void> {
  point("pointerdown", ...from);
  point("pointermove", ...to);
  point("pointerup", ...to);
}

// The positions used in the tests hold only for this window size. The narrower one is put back
// after each test.
beforeEach(async () => {
  vi.clearAllMocks();
  await page.viewport(1000, 800);
  onTestFinished(() => page.viewport(414, 896));
});

// A picture of 800 by 600 in a window of 1000 by 800 leaves 100 on each side, hence the start at
// 100, 100.
test("a double click enlarges what lies under the pointer, and what is dragged too far comes back", async () => {
  await open();
  expect(place()).toEqual([100, 100, 800]);
  await userEvent.dblClick(picture(), { position: { x: 790, y: 300 } });
  // One double click makes the width 800 * 1.007^20, about 920. The point 790 inside the picture
  // lies at 890 in the window and must stay there, so the left edge goes to 890 - 908 = -18. The
  // height grows to about 690, which leaves 55 above.
  const width = 800 * 1.007 ** 20;
  await expect.poll(place).toEqual([890 - (790 * width) / 800, 55, width].map(Math.round));

  // Dragging by 400 would carry the left edge far beyond -18 + 98; it comes back to 1000 - 920 =
  // 80, where the right edge meets that of the window.
  await drag([500, 400], [900, 400]);
  await expect.poll(place).toEqual([Math.round(1000 - width), 55, Math.round(width)]);
  // A second double click on an enlarged picture brings back the fitted size.
  await userEvent.dblClick(picture());
  await expect.poll(place).toEqual([100, 100, 800]);
});

// The fingers start 200 apart and end 300 apart, and those 100 pixels become the exponent: 800 *
// 1.007^100 is about 1607. Each finger moves by 50, and lifting them must not count as a swipe.
test("two fingers enlarge the picture about their middle", async () => {
  await open();
  point("pointerdown", 400, 400, 1);
  point("pointerdown", 600, 400, 2);
  point("pointermove", 650, 400, 2);
  point("pointermove", 350, 400, 1);
  await expect.poll(() => place()[2]).toBe(Math.round(800 * 1.007 ** 100));
  point("pointerup", 350, 400, 1);
  point("pointerup", 650, 400, 2);
  expect(onMove).not.toHaveBeenCalled();
});

// Each row gives a gesture and the steps it should ask for. 250 pixels to the left are a swipe,
// 190 are not, and neither are 250 when the finger also goes down by 200. Six wheel turns of 90
// still make only one step.
test.each<[way: string, go: () => unknown, steps: number[]]>([
  ["the button", () => button("Next image").click(), [1]],
  ["an arrow key", () => userEvent.keyboard("{ArrowLeft}"), [-1]],
  ["a key held down, once", () => holdDown("ArrowRight"), [1]],
  ["a swipe", () => drag([700, 400], [450, 420]), [1]],
  ["no swipe that is too short", () => drag([700, 400], [510, 400]), []],
  ["no swipe that goes down, too", () => drag([700, 400], [450, 600]), []],
  ["a flick of the wheel", () => turnWheel(-100), [-1]],
  ["a wheel turned far enough, once", () => turnWheel(90, 90, 90, 90, 90, 90), [1]],
])("to another file leads %s", async (_way, go, steps) => {
  await open();
  await go();
  // Adding the length keeps the index from being negative: a step of -1 gives 2 % 3, the last
  // file, and no step gives 3 % 3, the first.
  const index = (steps[0] ?? 0) + FILES.length;
  await expect.poll(() => picture().src).toBe(FILES[index % FILES.length]);
  // Comparing the whole list of steps also catches a gesture that moves twice.
  expect(onMove.mock.calls.flat()).toEqual(steps);
});

/** As the browser repeats it, whatever time that takes here. */
function holdDown(key: string): void {
  // The five presses span 120 milliseconds, less than the viewer's default repeat limit of 180, so
  // only the first may move.
  for (const timeStamp of [1000, 1030, 1060, 1090, 1120]) {
    // Only the first press is not a repeat. An event's own `timeStamp` can't be assigned, so a
    // property defined on the object hides it.
    const press = new KeyboardEvent("keydown", { key, repeat: timeStamp > 1000, bubbles: true, cancelable: true });
    document.activeElement?.dispatchEvent(Object.defineProperty(press, "timeStamp", { value: timeStamp }));
  }
}

/**
 * Only the sideways delta is set; the vertical one stays 0.
 */
function turnWheel(...deltas: number[]): void {
  for (const deltaX of deltas) picture().dispatchEvent(new WheelEvent("wheel", { deltaX, bubbles: true }));
}

test("a mounter that brings no other file keeps the one on show", async () => {
  // Going forward there is an address but no handler, and going back a handler but no address.
  // Neither may change the picture.
  await open({ onMoveNextRequest: undefined, prevSrc: undefined });
  turnWheel(100);
  turnWheel(-100);
  await userEvent.keyboard("{ArrowRight}");
  await expect.element(page.getByRole("img", { name: "Image" }).nth(1)).toBeVisible();
  expect(picture().src).toBe(FILES[0]);
  expect(onMove).not.toHaveBeenCalled();
});

// A failed load has to release the neighbours just as a successful one does, so both endings are
// tried.
test.each(["onload", "onerror"] as const)("the neighbours are fetched after the file on show: %s", async (end) => {
  const fetched: SlowPicture[] = [];
  // Stands in for the browser's `Image` and records each one made. It never loads by itself: the
  // test decides when a picture is finished by calling one of its handlers.
  class SlowPicture {
    src = "";
    complete = false;
    naturalWidth = 800;
    naturalHeight = 600;
    onload = (): void => {};
    onerror = (): void => {};
    constructor() {
      fetched.push(this);
    }
  }
  vi.stubGlobal("Image", SlowPicture);
  onTestFinished(() => void vi.unstubAllGlobals());
  const addresses = () => fetched.map(({ src }) => src);

  await render(<Folder />);
  await expect.element(button("Next image")).toBeVisible();
  // While the main picture is unfinished, nothing else may have been asked for.
  expect(addresses()).toEqual([FILES[0]]);
  // The picture is marked complete before its handler runs, as a browser would have it. Then the
  // next file and the previous one follow, in that order.
  Object.assign(fetched[0] as SlowPicture, { complete: true })[end]();
  await expect.poll(addresses).toEqual(FILES);
});

test("a click beside the picture closes the viewer, unless a gesture ended there", async () => {
  await open({ animationDuration: 0 });
  const beside = document.querySelector(".ril-inner") as Element;
  // The drag ends at a height of 20, above the picture, whose top lies at 100. The click right
  // after it falls within the viewer's guard of 100 milliseconds.
  await drag([500, 400], [500, 20]);
  beside.dispatchEvent(new MouseEvent("click", { bubbles: true }));
  // A click on the picture itself doesn't close the viewer at any time, as its target is not the
  // surrounding element.
  picture().dispatchEvent(new MouseEvent("click", { bubbles: true }));
  // Waiting 150 milliseconds lets the guard run out and would also bring to light a closing that
  // had begun.
  await new Promise((resolve) => setTimeout(resolve, 150));
  expect(onCloseRequest).not.toHaveBeenCalled();
  beside.dispatchEvent(new MouseEvent("click", { bubbles: true }));
  await expect.poll(() => onCloseRequest.mock.calls).toHaveLength(1);
});

// The flag holds for all files here, but showing one uncovers only that one. The second file is
// covered when it comes, and the first is still uncovered on the way back.
test("a flagged file is covered until somebody asks for it, also after another one", async () => {
  await open({ sensitiveFlag: true });
  expect(getComputedStyle(picture()).filter).toBe("blur(35px)");
  await button("Show sensitive image").click();
  await expect.poll(() => getComputedStyle(picture()).filter).toBe("none");
  await userEvent.keyboard("{ArrowRight}");
  await expect.element(button("Show sensitive image")).toBeVisible();
  await button("Previous image").click();
  await expect.element(button("Show sensitive image")).not.toBeInTheDocument();
});

test("a covered file slides out covered, and the next one comes in as it is", async () => {
  // The keys follow each other as quickly as this machine is.
  await open({ sensitiveFlag: true, animationDuration: 5000, keyRepeatLimit: 0 });
  // Key presses move without an animation by default, so the steps up to here are done at once.
  // They leave the second file uncovered and the first one covered; only the click on the button
  // then starts the long slide.
  await userEvent.keyboard("{ArrowRight}");
  await button("Show sensitive image").click();
  await userEvent.keyboard("{ArrowLeft}");
  await expect.element(button("Show sensitive image")).toBeVisible();
  await button("Next image").click();
  const filterOf = (name: string) =>
    getComputedStyle(document.querySelector(`img.ril-image-${name}`) as Element).filter;
  // The former file, now at "prev", must keep its blur, and the current one must have none.
  await expect.poll(() => ["prev", "current"].map(filterOf)).toEqual(["blur(35px)", "none"]);
});

// The first file is a PNG and the second a JPEG. The slide of 5000 milliseconds keeps the first
// one moving while both backgrounds are read.
test("a drawing lies on white, also while it slides out, and a photograph on black", async () => {
  await open({ types: ["image/png", "image/jpeg"], animationDuration: 5000 });
  const groundOf = (name: string) =>
    getComputedStyle(document.querySelector(`img.ril-image-${name}`) as Element).backgroundColor;
  expect(groundOf("current")).toBe("rgb(255, 255, 255)");
  await button("Next image").click();
  await expect.poll(() => ["prev", "current"].map(groundOf)).toEqual(["rgb(255, 255, 255)", "rgba(0, 0, 0, 0)"]);
});

/** Its files are flagged as late as a server answers. */
function FlaggableFolder(): ReactElement {
  // The flag starts off and is set 100 milliseconds after the viewer asks for it, so the cover
  // appears only after the question has gone.
  const [sensitiveFlag, setFlag] = useState(false);
  return <Folder sensitiveFlag={sensitiveFlag} onMakeImageSensitive={() => setTimeout(() => setFlag(true), 100)} />;
}

// Unless the viewer takes the focus back from the page's body, the arrow key would not reach its
// key handlers.
test("the arrow keys go on from a file that was flagged", async () => {
  await render(<FlaggableFolder />);
  await button("Flag as sensitive").click();
  await button("Confirm").click();
  await expect.element(button("Show sensitive image")).toBeVisible();
  // By then the browser has taken the focus from what can't have it.
  await new Promise((resolve) => setTimeout(resolve, 100));
  await userEvent.keyboard("{ArrowRight}");
  await expect.poll(() => picture().src).toBe(FILES[1]);
});

// The last column is a selector the shown element must match; null means that neither a player nor
// a picture may be there. A covered video is such a case, and a video without a streaming address
// gets a button instead.
test.each<[kind: string, props: Partial<ImageLightboxProps>, shown: string | null]>([
  ["a video", { contentType: "video/quicktime", streamingSrc: "/film" }, "video"],
  ["a covered video", { contentType: "video/mp4", streamingSrc: "/film", sensitiveFlag: true }, null],
  ["a withheld video", { contentType: "video/mp4" }, "button img"],
  ["a letter", { contentType: "application/msword" }, "button img"],
  ["a picture", {}, "[data-zoomable] > img.ril-image-current"],
])("%s is shown in its own way", async (_kind, props, shown) => {
  await render(<Folder {...props} />);
  const media = () => document.querySelector(".ril-inner :is(video, button img, .ril-image-current)");
  // The null case is checked at once, without polling, so the viewer has to be on the screen
  // before that.
  await expect.element(button("Close lightbox")).toBeVisible();
  if (shown) await expect.poll(() => media()?.matches(shown)).toBe(true);
  else expect(media()).toBeNull();
});

// The player gets an address that holds no film, so the message must appear and the button must
// ask the server for the download address.
test("a film whose picture can't be shown says so, and can be downloaded", async () => {
  const get = vi.spyOn(http, "get").mockResolvedValue({ p: "a" });
  await render(<Folder contentType="video/quicktime" streamingSrc="/film" downloadSrc="/link" />);
  await expect.element(page.getByText("No picture can be shown here.")).toBeVisible();
  await button("Download file").click();
  await expect.poll(() => get.mock.calls.map(([address]) => address)).toContain("/link");
});

// The question has to take the click on Cancel while two layers, the dialog and the viewer, are
// open beneath it.
test("what is asked about a file lies over the viewer, also when that was opened from a dialog", async () => {
  await render(
    <Dialog title="Attach Files">
      <Folder downloadSrc="/link" />
    </Dialog>,
  );
  await button("Download this file").click();
  await button("Cancel").click();
  await expect.element(button("Cancel")).not.toBeInTheDocument();
});

test("a document opens in the browser's own reader once it has been checked", async () => {
  // The answer contains an ampersand on purpose: it must arrive as %26 in the address, or the rest
  // would be read as another parameter.
  vi.spyOn(http, "get").mockResolvedValueOnce({ p: "a&b" });
  await render(<Folder contentType="application/pdf" downloadSrc="/link" />);
  const address = "/consultation/patientFileDownload?forView=true&inline=true&p=a%26b";
  await expect.poll(() => document.querySelector("iframe")?.getAttribute("src")).toBe(address);
});

// The answer is final, so the message stands in the viewer in place of the document.
test("a document that holds a virus is not waited for", async () => {
  vi.spyOn(http, "get").mockResolvedValueOnce({ virusCheckStatus: "VirusFound" });
  await render(<Folder contentType="application/pdf" downloadSrc="/link" />);
  const text = "The file contains a computer virus. It has already been quarantined.";
  await expect.element(page.getByRole("dialog").getByRole("status")).toHaveTextContent(text);
});

test("nobody is told of a document, or asks for it, once it has gone from the screen", async () => {
  // Only `setTimeout` is replaced, so the wait between two questions to the server can be skipped
  // while the rest of the clock runs on.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  onTestFinished(() => {
    vi.useRealTimers();
  });
  // With this answer to every call the viewer would go on asking for as long as it is there.
  const get = vi.spyOn(http, "get").mockResolvedValue({ virusCheckStatus: "Checking" });
  const { unmount } = await render(<Folder contentType="application/pdf" downloadSrc="/link" />);
  await expect.element(page.getByText("Checking file for virus...")).toBeVisible();
  // The count is taken before the viewer goes. Had its timer survived, the 3000 milliseconds below
  // would raise it.
  const asked = get.mock.calls.length;
  // The notice's leaving is an animation, for which a busy machine has no time.
  const takeAway = vi.spyOn(message, "destroy");
  await unmount();
  await expect.poll(() => takeAway.mock.calls).toEqual([["openLoop"]]);
  await vi.advanceTimersByTimeAsync(3000);
  expect(get).toHaveBeenCalledTimes(asked);
});

/**
 * The name must match exactly, so that only the file's title in the toolbar is pressed.
 */
const download = () => page.getByRole("button", { name: "Notes", exact: true }).click();

test("a download waits for the virus check", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  onTestFinished(() => {
    vi.useRealTimers();
  });
  const openWindow = vi.spyOn(window, "open").mockReturnValue(null);
  // The first answer says that the check is still running, and the second, asked for 3000
  // milliseconds later, brings the parameter for the download.
  const get = vi.spyOn(http, "get").mockResolvedValueOnce({ virusCheckStatus: "Checking" });
  get.mockResolvedValueOnce({ p: "a&b" });
  await render(<Folder contentType="text/plain" imageTitle="Notes" downloadSrc="/link" />);
  // The spy may have been called before the click, so only the difference counts.
  const asked = get.mock.calls.length;
  await download();
  // An earlier notice with the same words may still be leaving.
  await expect.poll(() => get.mock.calls.length).toBe(asked + 1);
  await expect.element(page.getByText("Checking file for virus...")).toBeVisible();
  await vi.advanceTimersByTimeAsync(3000);
  await button("Click here").click();
  expect(openWindow.mock.calls).toEqual([["/consultation/patientFileDownload?p=a%26b", "_system"]]);
});

test("of two downloads the later one is offered, and one that fails says so", async () => {
  const openWindow = vi.spyOn(window, "open").mockReturnValue(null);
  const alert = vi.spyOn(window, "alert").mockReturnValue();
  // The function is a placeholder until the promise is made, which replaces it at once; the test
  // can then answer the first request whenever it likes.
  let answerFormer = (_answer: object): void => {};
  const former = new Promise((resolve) => {
    answerFormer = resolve;
  });
  const get = vi.spyOn(http, "get").mockReturnValueOnce(former).mockResolvedValueOnce({ p: "later" });
  await render(
    <Folder contentType="text/plain" imageTitle="Notes" downloadSrc="/link" code="7" dateOfBirth="01/02/1990" />,
  );
  await download();
  await download();
  await expect.element(button("Click here")).toBeVisible();
  // The first request is answered last. Its result must not displace the offer of the later one,
  // so the opened address holds "later".
  answerFormer({ p: "former" });
  await button("Click here").click();
  // A code and a date of birth lead to another address than a plain download, with both added as
  // encoded parameters.
  const address = "/consultation/patientFileDownloadForPatient?p=later&code=7&dateOfBirth=01%2F02%2F1990";
  expect(openWindow.mock.calls).toEqual([[address, "_system"]]);

  // A failure with status 404 is told as a lack of permission, and the notice of preparation must
  // go as well.
  get.mockRejectedValueOnce(failure(404));
  await download();
  await expect.poll(() => alert.mock.calls).toEqual([["You do not have permission to download the file"]]);
  await expect.element(page.getByText("Preparing file...")).not.toBeInTheDocument();
});
