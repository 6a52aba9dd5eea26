/*
 * Renders the users panel in a browser with twelve people, which is more than one page, and checks
 * order, paging, search and the filter by level. The callbacks are mocks, so a press changes no
 * props and the tests see the panel's own behaviour.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { PracticeUserEntry } from "../../../common/records/practices/PracticeRecord";
import { persist } from "../../../common/utils/store/persistent";
import { PracticeUsersPanel } from ".";

/**
 * The full name must be two words, as the split fills the first name and surname. `fields` is
 * spread last and can override any default.
 */
const person = (id: number, fullname: string, fields: Partial<PracticeUserEntry> = {}): PracticeUserEntry => {
  const [firstName, surname] = fullname.split(" ");
  return { id, fullname, firstName, surname, email: `${id}@nhs.net`, isDoctor: true, ...fields };
};

const ADMINS = Array.from({ length: 9 }, (_, index) => person(10 + index, `Sam Tate${index}`, { isManager: true }));
/**
 * Zoe Adams would lead by surname when ascending and by first name when descending, so she tests
 * in both orders that having left outweighs the name.
 */
const PEOPLE = [person(1, "Zoe Adams", { removed: true }), person(2, "Ann Bell"), person(3, "Ben cole"), ...ADMINS];

/**
 * The first row is the table's heading and is dropped.
 */
const listed = () =>
  page
    .getByRole("row")
    .elements()
    .map((row) => row.textContent ?? "")
    .slice(1);
const listOf = (...texts: string[]) => texts.map((text) => expect.stringContaining(text));

async function open(order: "asc" | "desc") {
  // Somebody is selected already, so the table does not open a profile by itself.
  const onSelect = vi.fn();
  const props = { practiceId: 6, canWrite: true, selectedId: 2, onSelect, dispatch: vi.fn() };
  await render(<PracticeUsersPanel {...props} users={persist(PEOPLE)} order={order} />);
  return onSelect;
}

test.each(["asc", "desc"] as const)("whoever has left comes last (%s), and has no profile", async (order) => {
  const onSelect = await open(order);
  expect(listed()[0]).toContain(order === "asc" ? "Ann Bell" : "Sam Tate8");
  await userEvent.click(page.getByRole("button", { name: "Last page" }));
  expect(listed().at(-1)).toContain("Zoe Adams");
  await userEvent.click(page.getByText("Zoe Adams"));
  expect(onSelect).not.toHaveBeenCalled();
});

test("people are found by the words of their names, on the first page, and by one level at least", async () => {
  await open("asc");
  // Starting from the last page shows that a search returns to the first, where its single match
  // is. The words are given in another order and case than in the name.
  await userEvent.click(page.getByRole("button", { name: "Last page" }));
  const search = page.getByRole("searchbox");
  await search.fill("BELL ann");
  await userEvent.keyboard("{Enter}");
  expect(listed()).toEqual(listOf("Ann Bell"));
  await search.fill("");
  await userEvent.keyboard("{Enter}");

  // The search is cleared by now, so the rows that remain are due to the levels alone. After a
  // press on each level Admin is still ticked, and nine rows are left, as many as there are
  // administrators.
  await userEvent.click(page.getByRole("button", { name: "Filter by permission level" }));
  for (const level of ["Clinician", "Secretary", "Admin"]) {
    await userEvent.click(page.getByRole("checkbox", { name: level }));
  }
  await expect.element(page.getByRole("checkbox", { name: "Admin" })).toBeChecked();
  expect(listed()).toHaveLength(ADMINS.length);
});
