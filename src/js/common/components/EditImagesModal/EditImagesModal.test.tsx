/*
 * Runs the review of chosen files in a real browser, together with the editor that it opens. The
 * tests put a request into the store through openReview, click their way through the dialogs by
 * button name, and then look at what the request's callbacks were given. They also watch
 * hasUnsavedWork, which has to hold while the review is open and end with it.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { UploadFileEntry, UploadReviewRequest } from "../../records/files/ImageEditing";
import { hasUnsavedWork } from "../../utils/typing/unsavedWork";
import { openPage, paintPicture } from "./fixture";

const { ImageActions } = await import("../../actions/ImageActions");

/**
 * Exact, because "rash.png" would otherwise also match "rash.png, flagged as sensitive".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

const VIDEO = new File(["video"], "walk.mp4", { type: "video/mp4" });
const LETTER = new File(["letter"], "letter.pdf", { type: "application/pdf" });

async function openReview(request: Partial<UploadReviewRequest> = {}) {
  const callback = vi.fn<(files: UploadFileEntry[] | null) => void>();
  const addMoreCallback = vi.fn<(files: UploadFileEntry[]) => void>();
  const store = await openPage();
  // One file of each kind: a picture that can be edited, a video that can only be flagged, and a
  // letter that is only passed on. The uuid shows whether an entry's other fields outlive an edit.
  const files = [{ blob: await paintPicture(200, 100), uuid: "a" }, { blob: VIDEO }, { blob: LETTER }];
  store.dispatch(ImageActions.Actions.EditImages({ files, callback, addMoreCallback, ...request }));
  await expect.element(page.getByRole("dialog")).toBeVisible();
  return { callback, addMoreCallback };
}

test("what was edited and flagged goes along, and the rest as it was chosen", async () => {
  const { addMoreCallback } = await openReview({ collectAttachmentMetadata: true });
  // Neither picture nor video, so there is nothing to open.
  await expect.element(button("letter.pdf")).toBeDisabled();

  await userEvent.click(button("rash.png"));
  await userEvent.click(button("Flagged as Sensitive"));
  await userEvent.click(button("Confirm"));
  await userEvent.click(button("Save"));
  // Once flagged, a file can't be opened again from the review.
  await expect.element(button("rash.png, flagged as sensitive")).toBeDisabled();

  await userEvent.click(button("walk.mp4"));
  await expect.element(page.getByText("Flag video as sensitive?")).toBeVisible();
  await userEvent.click(button("Confirm"));
  await expect.element(button("walk.mp4, flagged as sensitive")).toBeDisabled();

  await userEvent.click(button("Add more..."));
  await expect.poll(() => addMoreCallback.mock.calls.length).toBe(1);
  // The fallback satisfies the types only: the poll above has already seen the call.
  const files = addMoreCallback.mock.calls[0]?.[0] ?? [];
  // The order is that of the request. Files that came without metadata or flag leave with {} and
  // false, filled in when the entries were made.
  expect(files).toEqual([
    { blob: expect.any(File), metadata: expect.anything(), sensitiveFlag: true, uuid: "a" },
    { blob: VIDEO, metadata: {}, sensitiveFlag: true },
    { blob: LETTER, metadata: {}, sensitiveFlag: false },
  ]);
  // The editor's result has another type, but it keeps the name of the file it was made from. The
  // width was read from the original, which is 200 pixels wide.
  expect(files[0]).toMatchObject({
    blob: { name: "rash.png", type: "image/jpeg" },
    metadata: { "Image Width": 200 },
  });
});

test("of many pictures one is opened at a time, and one that can't be opened keeps none of the others away", async () => {
  // Wrapped before the review opens, so that its very first calls are counted too.
  const [unpacked, read] = [countAtOnce(window, "createImageBitmap"), countAtOnce(Blob.prototype, "arrayBuffer")];
  const broken = new File(["no picture"], "broken.png", { type: "image/png" });
  const pictures = await Promise.all([100, 200, 300].map((width) => paintPicture(width, 100)));
  const files = [broken, ...pictures].map((blob) => ({ blob }));
  await openReview({ files, collectAttachmentMetadata: true });
  // Three pictures out of four files: the broken one gets no image, and the ones after it still
  // do.
  await expect.poll(() => document.querySelectorAll("li img")).toHaveLength(3);
  // Each number tells how many calls of the same kind were under way when one began, itself
  // included. Eight ones mean eight calls without overlap within a kind; two files unpacked
  // together would leave a 2.
  await expect.poll(() => [...unpacked, ...read]).toEqual(Array(8).fill(1));
});

/** How many of these are under way whenever another one begins. */
function countAtOnce(owner: object, name: string): number[] {
  // Files inherit from Blob, so replacing a method on Blob.prototype reaches them as well.
  const original = Reflect.get(owner, name);
  const counts: number[] = [];
  let underWay = 0;
  // A plain function and not an arrow, because the method needs the blob it was called on as its
  // this.
  Reflect.set(owner, name, async function (this: unknown, ...args: unknown[]) {
    counts.push(++underWay);
    // Also counts down when the call fails; otherwise the broken picture would raise every later
    // number by one.
    return original.apply(this, args).finally(() => --underWay);
  });
  // Puts the original back even if the test fails, so that later tests don't run through the
  // counter.
  onTestFinished(() => void Reflect.set(owner, name, original));
  return counts;
}

test("whoever leaves the editor is back at the picture, also after going round its buttons", async () => {
  await openReview();
  await userEvent.click(button("rash.png"));
  await userEvent.click(button("Draw"));
  // Two steps backwards from the Draw button move the focus along before Save is clicked, so its
  // return can't depend on where it last was in the editor.
  await userEvent.tab({ shift: true });
  await userEvent.tab({ shift: true });
  await userEvent.click(button("Save"));
  await expect.element(button("rash.png")).toHaveFocus();
});

test("only who confirms it loses the chosen files", async () => {
  const { callback } = await openReview();
  // The second round begins with the same checks as the first, which proves that "No" left the
  // review open and the files held.
  for (const answer of ["No", "Yes"]) {
    expect(hasUnsavedWork()).toBe(true);
    // Escape must not close the review: the Cancel button is still there to be clicked afterwards.
    await userEvent.keyboard("{Escape}");
    await userEvent.click(button("Cancel"));
    expect(callback).not.toHaveBeenCalled();
    await userEvent.click(button(answer));
  }
  // Exactly one call, with null in place of a list, stands for a cancelled review.
  await expect.poll(() => callback.mock.calls).toEqual([[null]]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(hasUnsavedWork()).toBe(false);
});

test("after an upload that broke off, the files that went through are marked, and nobody leaves without the others", async () => {
  // Empty files will do, since only their names and types matter here.
  const files = ["a.png", "b.png", "c.png"].map((name) => ({ blob: new File([], name, { type: "image/png" }) }));
  const { callback } = await openReview({ files, resend: true, progressIndex: 0, okButton: "Next" });
  const marks = page.getByRole("img", { name: /uploaded/i });
  // progressIndex is the index of the last file that went through: 0 marks the first file and
  // leaves 1 and 2 unsent.
  expect(marks.elements().map((mark) => mark.ariaLabel)).toEqual(["Uploaded", "Not uploaded", "Not uploaded"]);
  await expect.element(button("c.png")).toBeDisabled();
  expect(hasUnsavedWork()).toBe(true);
  await userEvent.click(button("Next"));
  // All three are handed back, the uploaded one included.
  await expect.poll(() => callback.mock.calls[0]?.[0]).toHaveLength(3);
  await expect.poll(hasUnsavedWork).toBe(false);
});
