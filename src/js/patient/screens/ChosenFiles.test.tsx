/*
 * Checks in a real browser that pressing Remove twice in a row takes away one file and not its
 * neighbour too, first with the mouse, then with the keyboard. Files holds the list in its own
 * state and supplies the data-files element that ChosenFiles looks for when it moves the focus.
 */
import { List } from "immutable";
import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { mapOf } from "../../common/utils/store/persistent";
import type { ChosenFile } from "../reducers/PatientState";
import { ChosenFiles } from "./ChosenFiles";

const chosen = (name: string) => mapOf<ChosenFile>({ file: new File([], name), thumbnail: null });

function Files(): ReactElement {
  // Two files share a name, so the list also has to tell equal names apart.
  const [files, setFiles] = useState(List(["a.pdf", "b.pdf", "b.pdf", "c.pdf"].map(chosen)));
  return (
    <div data-files tabIndex={-1}>
      <ChosenFiles files={files} onRemove={(index) => setFiles(files.delete(index))} />
    </div>
  );
}

test("one file goes, also when its button is pressed twice", async () => {
  await render(<Files />);
  const names = () =>
    page
      .getByRole("listitem")
      .elements()
      .map((item) => item.textContent);
  await userEvent.dblClick(page.getByRole("button", { name: "Remove a.pdf" }));
  // The text of an item is the file's name followed by that of its button; the icon adds none.
  await expect.poll(names).toEqual(["b.pdfRemove", "b.pdfRemove", "c.pdfRemove"]);
  (page.getByRole("button", { name: "Remove c.pdf" }).element() as HTMLElement).focus();
  // Two steps back from the button of c.pdf lead to the first b.pdf. The first Enter removes it,
  // and the second must leave the other one alone.
  await userEvent.keyboard("{Shift>}{Tab}{Tab}{/Shift}{Enter}{Enter}");
  await expect.poll(names).toEqual(["b.pdfRemove", "c.pdfRemove"]);
});
