/*
 * Tests the profile card in a browser: what remains of a rich text profile, and how the favourite
 * star answers to the server. Callbacks are mocks, so the second test can make the first change
 * fail and later ones succeed.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { persist } from "../utils/store/persistent";
import { type Person, PersonProfile } from "./PersonProfile";

test("a profile keeps the formatting of its editor, and nothing that runs or reaches outside", async () => {
  // Holds both what must stay, such as headings, bold text and a web link, and what must go:
  // style, handlers, target, script, image and a javascript address.
  const profile = `<h2>Research</h2><p style="color: red" onclick="x()">Skin <b>and</b> <a href="https://skin.test" target="_top">hair</a></p>
<script>x()</script><img src="https://tracker.test/seen.png" onerror="x()"><a href="javascript:x()">More</a>`;
  await render(<PersonProfile show person={persist<Person>({ name: "<i>Ann</i>", profile })} onHide={() => {}} />);
  const dialog = page.getByRole("dialog");
  await expect.element(dialog.getByRole("heading", { name: "<i>Ann</i>", exact: true })).toBeVisible();
  const text = dialog.getByRole("heading", { name: "Research" }).element().parentElement;
  // The last link loses its address but keeps its text. Line breaks are collapsed first, so the
  // one left before the script counts as a space.
  expect(text?.innerHTML.replace(/\s+/g, " ")).toBe(
    `<h2>Research</h2><p>Skin <b>and</b> <a href="https://skin.test">hair</a></p> <a>More</a>`,
  );
});

test("the star follows the server, and a change that fails is told", async () => {
  const updateFavouriteSpecialist = vi.fn().mockRejectedValueOnce(undefined).mockResolvedValue({ success: true });
  const onHide = vi.fn();
  const onShowFavourites = vi.fn();
  await render(
    <PersonProfile
      show
      person={persist<Person>({ id: 4, name: "Ines Moreau" })}
      onHide={onHide}
      isFavouriteSpecialist={async () => ({ isFavourite: true })}
      updateFavouriteSpecialist={updateFavouriteSpecialist}
      onShowFavourites={onShowFavourites}
    />,
  );
  const star = page.getByRole("button", { name: "Favourite: Ines Moreau" });
  await expect.element(star).toHaveAttribute("aria-pressed", "true");
  await star.click();
  await expect.element(page.getByText("Unable to complete your request, please try again")).toBeVisible();
  await expect.element(star).toHaveAttribute("aria-pressed", "true");
  await star.click();
  await expect.element(star).toHaveAttribute("aria-pressed", "false");
  await star.click();
  await expect.element(star).toHaveAttribute("aria-pressed", "true");
  // The callback gets the mark as it stands before the click, not the wanted one. The rejected
  // click leaves it true, so true is sent twice; the second turns it off, and the third sends
  // false.
  expect(updateFavouriteSpecialist.mock.calls).toEqual([
    [4, true],
    [4, true],
    [4, false],
  ]);

  // Following the link both closes the card and leads to the list, once each.
  await page.getByRole("button", { name: "My Specialists" }).click();
  expect([onHide, onShowFavourites].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});
