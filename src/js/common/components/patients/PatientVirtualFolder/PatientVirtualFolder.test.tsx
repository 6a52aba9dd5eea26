/*
 * Tests the patient's folder in a real browser: which tiles and buttons each side gets, how
 * pictures are addressed without a session, how the viewer steps through files, and what the call
 * room dispatches. The tests share one folder and one `dispatch` mock. Folder stands in for the
 * server by feeding the selected file back as a prop.
 */
import { useState } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions } from "../../../actions/fixture";
import { UserActions } from "../../../actions/UserActions";
import type { PatientFolderRecord } from "../../../records/files/PatientFolderRecord";
import type { Id } from "../../../records/people/UserRecord";
import { persist } from "../../../utils/store/persistent";
import { PatientVirtualFolder, type PatientVirtualFolderProps } from ".";

// Must run before the modal is loaded. Static imports are evaluated ahead of this line, so the
// modal is imported dynamically below, when the recorded actions are in place.
recordActions(UserActions.Actions, "VCSelectFile", "DeleteFile");
const { VirtualCallAttachModal } = await import("./VirtualCallAttachModal");

/**
 * Four files, of which the hidden one must never turn up, so three is the full count in the tests
 * below.
 */
const FOLDER: PatientFolderRecord = {
  id: 30,
  consultationId: 8,
  files: [
    { id: 1, name: "1.jpg", fileName: "Left shin.jpg", version: 2, contentType: "image/jpeg", uploadFromPatient: true },
    { id: 2, name: "gone.jpg", hidden: true },
    { id: 3, name: "advice.jpg", contentType: "image/jpeg", uploadFromDoctor: true },
    { id: 4, name: "call.mp4", contentType: "video/mp4", metadata: { videoConsultationId: 8 } },
  ],
};

const dispatch = vi.fn();
// The mock is shared, so calls left from one test would otherwise be counted in the next.
beforeEach(() => dispatch.mockClear());

const button = (name: string) => page.getByRole("button", { name, exact: true });
const tiles = () => page.getByRole("listitem");

test("a tile tells where its file comes from; only a clinician who may change the folder takes it away", async () => {
  const draw = (props: Partial<PatientVirtualFolderProps>) => (
    <PatientVirtualFolder folder={persist(FOLDER)} dispatch={dispatch} {...props} />
  );
  const { rerender } = await render(draw({ mode: "doctor" }));
  await expect.element(tiles().filter({ hasText: "Left shin.jpgID: 1From Patient" })).toBeVisible();
  await expect.element(tiles().filter({ hasText: "advice.jpgID: 3From Doctor" })).toBeVisible();
  await expect.element(tiles().filter({ hasText: "call.mp4ID: 4Call Recording" })).toBeVisible();
  // A function, so that the buttons are counted afresh after each rerender.
  const removals = () => page.getByRole("button", { name: /^Remove/ }).elements().length;
  expect(removals()).toBe(3);

  await rerender(draw({ mode: "doctor", readOnly: true }));
  // Read-only takes the buttons away but leaves the three tiles.
  expect([removals(), tiles().elements().length]).toEqual([0, 3]);
  await rerender(draw({ mode: "patient" }));
  expect(removals()).toBe(0);
});

test("without a session, whoever has the link and the date of birth sees the pictures", async () => {
  // The space and the slashes have to survive being written into an address; `searchParams`
  // decodes them again for the comparison.
  const proof = { code: "a b", dateOfBirth: "02/03/1950" };
  await render(<PatientVirtualFolder folder={persist(FOLDER)} dispatch={dispatch} {...proof} />);
  const picture = page.getByAltText("Left shin.jpg").element() as HTMLImageElement;
  const { pathname, searchParams } = new URL(picture.src);
  expect(pathname).toBe("/consultation/patientVirtualFileThumbnail");
  expect(Object.fromEntries(searchParams)).toMatchObject({ ...proof, fileId: "1", version: "2" });
});

/** The server keeps which file is open. */
function Folder({ onSelectFile }: Required<Pick<PatientVirtualFolderProps, "onSelectFile">>) {
  // Starts on the hidden file, so the viewer stays closed at first although `showLightbox` is set.
  const [selectedFileId, select] = useState<Id>(2);
  return (
    <PatientVirtualFolder
      folder={persist({ ...FOLDER, selectedFileId })}
      mode="doctor"
      showLightbox
      dispatch={dispatch}
      onSelectFile={(...selection) => {
        onSelectFile(...selection);
        // The second argument is the file's id. Only this update moves the viewer on, as the real
        // answer of the server would.
        select(selection[1]);
      }}
    />
  );
}

// Both start from file 1. Next passes over the hidden 2 and lands on 3; previous goes round from
// the first to the last, 4.
test.each([
  ["Next image", 3, "advice.jpg - ID: 3"],
  ["Previous image", 4, "call.mp4 - ID: 4"],
])("%s opens the one that can be seen, round in a circle, once the server names it", async (step, id, title) => {
  const onSelectFile = vi.fn();
  await render(<Folder onSelectFile={onSelectFile} />);
  const viewer = page.getByRole("dialog", { name: "Lightbox" });
  await expect.element(viewer).not.toBeInTheDocument();

  await userEvent.click(page.getByAltText("Left shin.jpg"));
  // The viewer's title uses `name`, while the tile and the picture's alternative text use
  // `fileName`.
  await expect.element(viewer.getByText("1.jpg - ID: 1")).toBeVisible();
  await userEvent.click(button(step));
  await expect.element(viewer.getByText(title)).toBeVisible();
  // Folder, file and consultation ids, then `true`: one call for the tile and one for the step.
  expect(onSelectFile.mock.calls).toEqual([
    [30, 1, 8, true],
    [30, id, 8, true],
  ]);
});

test("in the room, a file is opened for both sides and deleted once that is confirmed", async () => {
  // The first question is answered with no and the second with yes, so two clicks on Remove must
  // give a single DeleteFile.
  const confirm = vi.spyOn(window, "confirm").mockReturnValueOnce(false).mockReturnValueOnce(true);
  await render(<VirtualCallAttachModal folder={persist(FOLDER)} mode="doctor" dispatch={dispatch} onHide={() => {}} />);
  await userEvent.click(page.getByAltText("Left shin.jpg"));
  await userEvent.click(button("Remove Left shin.jpg"));
  await userEvent.click(button("Remove Left shin.jpg"));
  expect(confirm).toHaveBeenCalledWith("Are you sure you want to delete this file?");
  // `flat` takes off the list of arguments around each call, which leaves the recorded actions as
  // pairs of name and payload.
  expect(dispatch.mock.calls.flat()).toEqual([
    ["VCSelectFile", { folderId: 30, fileId: 1, consultationId: 8, showLightbox: true }],
    ["DeleteFile", { folderId: 30, fileId: 1, consultationId: 8 }],
  ]);
});
