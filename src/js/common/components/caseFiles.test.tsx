/*
 * Tries out the two lists that show a case's files, in a real browser. `IntermediateFiles` is
 * controlled: a click asks `onSelectFile`, and a file opens once the folder comes back with its id
 * as the selected one, which `Strips` imitates with a state. `ReplyFiles` gets no such selection
 * and is only given a callback, so its tests look at what was reported along with what is open.
 * The two also differ at the ends of the list: the first goes round, the second stops.
 */
import { useState } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { FurtherQuestion } from "../records/cases/CaseRecord";
import type { PatientFolderRecord } from "../records/files/PatientFolderRecord";
import type { Id } from "../records/people/UserRecord";
import { history, navigateTo } from "../utils/pages/history";
import { persist } from "../utils/store/persistent";
import { IntermediateFiles } from "./IntermediateFiles";
import { ReplyFiles } from "./ReplyFiles";

const fileOf = (id: number) => ({ id, name: `${id}.jpg`, version: 2, contentType: "image/jpeg" });
const button = (name: string | RegExp) => page.getByRole("button", { name });
const open = (title: string) => expect.element(page.getByText(title, { exact: true })).toBeVisible();

/**
 * The id of a file whose selection `Strips` ignores, as if the server had turned it down.
 */
const REFUSED = 3;

/** Strips of one folder, whose selection the server keeps. */
function Strips() {
  // One selection is shared by all three strips, as they show the same folder.
  const [specialistSelectedFileId, select] = useState<Id | null>(null);
  // The folder holds version 3 of this file while the strip is handed version 2, so the test can
  // tell which of the two is drawn.
  const turned = { ...fileOf(2), version: 3 };
  const strip = {
    folder: persist<PatientFolderRecord>({ id: 30, files: [turned], specialistSelectedFileId, unreadFileIds: [2] }),
    showLightbox: specialistSelectedFileId !== null,
    readOnly: true,
    dispatch: vi.fn(),
    // For file 3 the state stays as it is, so the click leads to no new selection.
    onSelectFile: (_: Id, fileId: Id) => fileId !== REFUSED && select(fileId),
    onDeselectFile: () => select(null),
  };
  return (
    <>
      <IntermediateFiles {...strip} files={[fileOf(1), fileOf(2)]} />
      <IntermediateFiles {...strip} files={[fileOf(REFUSED)]} />
      <IntermediateFiles {...strip} files={[]} />
    </>
  );
}

test("the files of a report are read round in a circle, as the folder has them now", async () => {
  await render(<Strips />);
  await expect.element(page.getByText("No files shared")).toBeVisible();
  await expect.element(page.getByRole("listitem").filter({ hasText: "Un-opened" })).toHaveTextContent("2.jpg");
  await expect.element(page.getByAltText("2.jpg")).toHaveAttribute("src", expect.stringContaining("version=3"));
  // This click is refused. The next one opens file 2, and file 3 must not turn up beside it.
  await userEvent.click(button("3.jpg"));
  await userEvent.click(button(/2\.jpg/));
  await open("2.jpg - ID: 2");
  expect(page.getByText("3.jpg - ID: 3").elements()).toEqual([]);
  await expect.element(button("Download this file")).toBeVisible();
  // File 2 is the last of its strip, so the next image is file 1 again.
  await userEvent.click(button("Next image"));
  await open("1.jpg - ID: 1");
});

test("a step back closes the file, and not the case below it", async () => {
  // Keeps a listener on the history during the test; what `listen` returns is called when the test
  // is over.
  onTestFinished(history.listen(() => {}));
  await navigateTo("/cases/12");
  await render(<Strips />);
  await userEvent.click(button(/1\.jpg/));
  await open("1.jpg - ID: 1");
  // The browser's own history, spelled out because the imported `history` hides the global one.
  window.history.back();
  await expect.element(page.getByText("1.jpg - ID: 1")).not.toBeInTheDocument();
  expect(window.location.hash).toBe("#/cases/12");
});

const FIRST: FurtherQuestion = { id: 7, files: [fileOf(1), fileOf(2)] };
/**
 * File 1 belongs to both questions, so a file's id alone does not say which entry was opened. File
 * 3 is read already, which leaves three of the four entries un-opened.
 */
const SECOND: FurtherQuestion = { id: 8, files: [fileOf(1), { ...fileOf(3), read: true }] };

test("the referrer's later files are read from the first to the last, and each is reported", async () => {
  const onSelectFile = vi.fn();
  const reported = () => onSelectFile.mock.calls.map(([question, file]) => [question.id, file.id]);
  await render(
    <ReplyFiles call={{ folder: { id: 30 }, request: { question: [FIRST, SECOND] } }} onSelectFile={onSelectFile} />,
  );
  expect(page.getByText("Un-opened").elements()).toHaveLength(3);
  await userEvent.click(button(/3\.jpg/));
  await open("3.jpg ID: 3");
  await userEvent.click(button("Next image"));
  // File 3 is the last one: the next image is file 3 again and not the first of question 7, and it
  // is reported a second time.
  expect(reported()).toEqual([
    [8, 3],
    [8, 3],
  ]);
  // One step back from file 3 leads to file 1 of question 8, not to the same file under question
  // 7.
  await userEvent.click(button("Previous image"));
  await open("1.jpg ID: 1");
  expect(reported().at(-1)).toEqual([8, 1]);
  await expect.element(button("Download this file")).not.toBeInTheDocument();
});
