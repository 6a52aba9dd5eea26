/*
 * Checks which searches the block asks for when its parent stores each keystroke as the search
 * key.
 */
import { type ReactElement, useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { SearchBlock } from "./SearchBlock";

const onSearch = vi.fn();

function Search(): ReactElement {
  const [searchKey, setSearchKey] = useState("");
  return <SearchBlock searchedBy="Name" count={1} searchKey={searchKey} onType={setSearchKey} onSearch={onSearch} />;
}

test("an emptied field asks for the whole list also where every keystroke is kept", async () => {
  await render(<Search />);
  await page.getByRole("searchbox", { name: "Name" }).click();
  await userEvent.keyboard("Al{Enter}{Backspace}{Backspace}");
  // Enter sends "Al". The first Backspace leaves "A" and sends nothing; the second empties the
  // field and sends "" without Enter.
  expect(onSearch.mock.calls).toEqual([["Al"], [""]]);
});
