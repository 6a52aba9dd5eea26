/*
 * Drags wrapped components onto a drop target in a browser and checks which drops arrive and what
 * they carry.
 */
import { List } from "immutable";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { useDropTarget } from "../../utils/screen/dragAndDrop";
import { type ItemType, ItemTypes } from "../../utils/screen/ItemTypes";
import { persist } from "../../utils/store/persistent";
import { MakeDragable, type RowData } from "./DragableWrap";

function Cell({ rowData, label }: { rowData: RowData; label: string }) {
  // Prints the row's keys, so the case reads "Case raw", which the test finds it by; this also
  // shows that the wrapper hands its props on.
  return <b>{`${label} ${Object.keys(rowData)}`}</b>;
}
/**
 * Without a type it takes the default, `CPD_CONSULTATION`, the one that the folder below accepts.
 */
const Case = MakeDragable(Cell);
const User = MakeDragable(Cell, ItemTypes.USER_ADD);

function Folder({ type, onDropped }: { type: ItemType; onDropped: (item: unknown) => void }) {
  const { over, target } = useDropTarget(type, onDropped);
  return (
    <div {...target} data-over={over} style={{ padding: 40 }}>
      Folder
    </div>
  );
}

test("a case is carried to where cases are taken, a user is not", async () => {
  const onDropped = vi.fn();
  const record = persist({ id: 7, files: [1, 2] });
  await render(
    <>
      <Case rowData={{ raw: record }} label="Case" />
      <User rowData={{}} label="User" />
      <Folder type={ItemTypes.CPD_CONSULTATION} onDropped={onDropped} />
    </>,
  );
  const folder = page.getByText("Folder");

  // The refused drag goes first, so that the count of exactly one call at the end covers both
  // drags.
  await userEvent.dragAndDrop(page.getByText("User"), folder);
  expect(onDropped).not.toHaveBeenCalled();

  await userEvent.dragAndDrop(page.getByText("Case raw"), folder);
  // Only the top level is unwrapped: `files` is still an Immutable list.
  expect(onDropped).toHaveBeenCalledExactlyOnceWith({ id: 7, files: List([1, 2]) });
  await expect.element(folder).toHaveAttribute("data-over", "false");
});
