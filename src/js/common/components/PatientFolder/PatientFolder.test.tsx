/*
 * Renders the folder in a real browser with a store from the fixture and checks what it shows and
 * which handlers it calls. Pasted pictures take a longer way: they wait in the store's images for
 * a review, and the upload handler holds a promise until the review is over. The paste events are
 * built by hand and sent to chosen elements, as the element decides whether the folder takes the
 * picture.
 */
import type { MapOf } from "immutable";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { storeAfter } from "../../../doctor/reducers/fixture";
import type { UploadFileEntry } from "../../records/files/ImageEditing";
import type { PatientFolderRecord } from "../../records/files/PatientFolderRecord";
import { persist } from "../../utils/store/persistent";
import { Dialog } from "../dialogs/Dialog";
import { PatientFolder, type PatientFolderProps } from ".";

const { ImageActions } = await import("../../actions/ImageActions");

/**
 * One file is hidden and one is withheld. One selected id is a string and the other a number, so
 * the marks appear only if ids are compared regardless of type.
 */
const FOLDER: PatientFolderRecord = {
  id: 30,
  nhsNumber: "9434765919",
  files: [
    { id: 1, name: "rash.jpg", contentType: "image/jpeg", shared: true },
    { id: 2, name: "gone.jpg", hidden: true },
    { id: 3, name: "letter.pdf", contentType: "application/pdf", shared: false },
  ],
  selectedFileId: "1",
  specialistSelectedFileId: 3,
  unreadFileIds: [3],
};

/**
 * Whatever is given overrides the spies, but the spies returned are still the original ones; a
 * handler replaced by a test has to be watched by that test.
 */
async function show(given: Partial<PatientFolderProps> = {}) {
  const { dispatch, getState } = storeAfter();
  const props = {
    onUploadFile: vi.fn(),
    onSelectFile: vi.fn(),
    onDeselectFile: vi.fn(),
    onDeleteFile: vi.fn(),
    onFileShareChanged: vi.fn(),
  };
  const draw = (changed: Partial<PatientFolderProps> = {}) => (
    <PatientFolder store={getState()} dispatch={dispatch} folder={persist(FOLDER)} {...props} {...given} {...changed} />
  );
  const screen = await render(draw());
  return {
    ...props,
    screen,
    dispatch,
    // Changes don't add up: each redraw starts from the first props again, with the store's state
    // of that moment.
    redraw: (changed?: Partial<PatientFolderProps>) => screen.rerender(draw(changed)),
    // A function, so that it can be polled and reads the state afresh at each call.
    review: () => getState().get("images").get("editingImages"),
  };
}

const tile = (name: string) => page.getByRole("listitem").filter({ hasText: name });

test("a tile tells who has its file open, whether it was opened before, and whether it is withheld", async () => {
  // Without a mode the view is the specialist's: file 1, open on the referrer's side, says
  // "Doctor", and file 3 says "Me".
  const { redraw } = await show({ showSelection: true });
  await expect.element(tile("rash.jpg")).toHaveTextContent("Doctor");
  await expect.element(tile("letter.pdf")).toHaveTextContent(/^Me.*Un-opened.*Not shared/);
  await expect.element(tile("gone.jpg")).not.toBeInTheDocument();

  // From the referrer's side the same two selections swap their labels, and the mark for unread
  // files disappears.
  await redraw({ mode: "doctor" });
  await expect.element(tile("rash.jpg")).toHaveTextContent("Me");
  await expect.element(tile("letter.pdf")).toHaveTextContent(/^Specialist(?!.*Un-opened)/);
});

test("a file is opened, withheld and removed, each without the others", async () => {
  const { onSelectFile, onFileShareChanged, onDeleteFile } = await show();
  await tile("rash.jpg").getByRole("button", { name: "Remove rash.jpg" }).click();
  expect(onDeleteFile).toHaveBeenCalledWith(30, 1);
  // The text lies within the label of the hidden checkbox, so clicking it flips the share from
  // true to false.
  await tile("rash.jpg").getByText("ID: 1").click();
  expect(onFileShareChanged).toHaveBeenCalledWith(30, 1, false);
  // Neither removing nor sharing may open the file as well.
  expect(onSelectFile).not.toHaveBeenCalled();
  // The first button of a tile opens the file; the one for removing comes later.
  await tile("rash.jpg").getByRole("button").first().click();
  expect(onSelectFile).toHaveBeenCalledWith(30, 1, true);
});

test("whoever can't withhold a file from the other side reads its name, and meets no switch", async () => {
  await show({ onFileShareChanged: undefined });
  // This file is not shared, so the note would be there if the switch were drawn.
  await expect.element(tile("letter.pdf")).not.toHaveTextContent("Not shared");
  expect(page.getByRole("checkbox").elements()).toEqual([]);
});

/** A picture as a web page gives it, and perhaps a text beside it. */
function paste(target: EventTarget, text?: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.items.add(new File(["x"], "pasted.png", { type: "image/png" }));
  clipboardData.setData("text/html", '<img src="https://web.test/rash.png">');
  if (text) clipboardData.setData("text/plain", text);
  // Without bubbling the event would never reach a listener further up than the target.
  target.dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true }));
}

test("pasted pictures are looked over first, for the case that had the screen when they were pasted", async () => {
  const { redraw, review, dispatch, onUploadFile } = await show();
  const field = document.body.appendChild(document.createElement("textarea"));
  // With plain text beside the picture, the paste belongs to the text field, and the folder leaves
  // it alone.
  paste(field, "copied with its looks");
  expect(onUploadFile).not.toHaveBeenCalled();
  // A picture alone is taken even though the target is a text field.
  paste(field);
  expect(onUploadFile).toHaveBeenCalledOnce();
  // The handler has been called by now, but the review gets into the store only later.
  await expect.poll(review).toBeTruthy();
  const files = (review() as MapOf<{ files: UploadFileEntry[] }>).get("files");
  expect(files).toHaveLength(1);

  // Another case with another handler takes the screen while the review is still open. The files
  // must nevertheless reach the first handler.
  await redraw({ folder: persist({ ...FOLDER, id: 31 }), onUploadFile: vi.fn() });
  // This second paste must not disturb the review that is already open.
  paste(document.body);
  dispatch(ImageActions.Actions.EditedImages(files));
  // The handler was given a promise, which resolves with the files once the review ends.
  expect(await onUploadFile.mock.calls[0]?.[0]).toEqual(files);
  expect(review()).toBeNull();
  // The field was added to the body by hand, so unmounting the folder wouldn't remove it for the
  // next test.
  field.remove();
});

test("a picture that is pasted into a dialog doesn't land in the case underneath", async () => {
  const { onUploadFile, screen } = await show();
  const dialog = await render(
    <Dialog title="Reply">
      <textarea aria-label="Your reply" />
    </Dialog>,
  );
  paste(page.getByLabelText("Your reply").element());
  expect(onUploadFile).not.toHaveBeenCalled();
  // The same picture is accepted once the dialog is gone, which shows that the dialog was what
  // held it back.
  await dialog.unmount();
  paste(screen.container);
  expect(onUploadFile).toHaveBeenCalledOnce();
});

test("a folder that can only be looked at takes no files", async () => {
  // Both conditions are needed for the note: read-only and without files.
  const { review } = await show({ readOnly: true, folder: persist({ ...FOLDER, files: [] }) });
  await expect.element(page.getByText("No files shared")).toBeVisible();
  expect(page.getByRole("button").elements()).toEqual([]);
  // Neither a paste nor the Escape key may start a review here.
  paste(document.body);
  await userEvent.keyboard("{Escape}");
  expect(review()).toBeNull();
});
