/*
 * Clicks and types on rendered star rows, and compares what the callback is told with what the
 * hidden form field holds. The pointer cases depend on where in the strip the click falls, the
 * keyboard case on which star has the focus. The others check that a second tap, a rating already
 * given and a disabled row report nothing.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { StarRating } from "./StarRating";

const strip = () => page.getByRole("radiogroup", { name: "Rating" });
const value = () => document.querySelector<HTMLInputElement>('input[name="stars"]')?.value;

// With five stars of 15 px in a strip of 75 px, x = 18 gives 5 * 18 / 75 = 1.2, rounded up to 2.
// In halves, x = 34 gives 4.53 steps, rounded up to 5, which is 2.5.
test.each([
  { what: "the start of the first star", x: 3, expected: 1 },
  { what: "the end of the first star", x: 12, expected: 1 },
  { what: "the start of the second star", x: 18, expected: 2 },
  { what: "the end of the row", x: 73, expected: 5 },
  { what: "the first half of the third star, in halves", x: 34, step: 0.5, expected: 2.5 },
])("a click on $what gives $expected", async ({ x, step, expected }) => {
  const onRatingClick = vi.fn();
  // Without editing, a rating of 3 would be drawn as an image that takes no clicks.
  await render(<StarRating name="stars" size={15} step={step} rating={3} editing onRatingClick={onRatingClick} />);
  await strip().click({ position: { x, y: 7 } });
  expect(onRatingClick).toHaveBeenCalledExactlyOnceWith(expect.anything(), {
    name: "stars",
    rating: expected,
    position: `${expected * 20}%`,
  });
  expect(value()).toBe(String(expected));
});

test("the second tap of two, which may fall on another row, rates nothing", async () => {
  const onRatingClick = vi.fn();
  await render(<StarRating name="stars" onRatingClick={onRatingClick} />);
  await strip().dblClick();
  expect(onRatingClick).toHaveBeenCalledOnce();
});

test("the keyboard looks for a star before it rates", async () => {
  const onRatingClick = vi.fn();
  await render(<StarRating name="stars" rating={3} editing onRatingClick={onRatingClick} />);
  await userEvent.keyboard("{Tab}");
  await expect.element(page.getByRole("radio", { name: "3 stars" })).toHaveFocus();
  // The focus goes from 3 to 4 and 5, stays there at the third press because no star follows, and
  // comes back to 4.
  await userEvent.keyboard("{ArrowRight}{ArrowRight}{ArrowRight}{ArrowLeft}");
  expect(onRatingClick).not.toHaveBeenCalled();
  await userEvent.keyboard("{Enter}");
  expect(onRatingClick.mock.calls).toMatchObject([[{}, { rating: 4, position: "80%" }]]);
  await expect.element(page.getByRole("radio", { name: "4 stars" })).toBeChecked();
});

test("a rating that was given stays, and a disabled one keeps its clicks to itself", async () => {
  const [onRatingClick, onRowClick] = [vi.fn(), vi.fn()];
  const { rerender } = await render(<StarRating name="stars" rating={4} onRatingClick={onRatingClick} />);
  await page.getByRole("img", { name: "Rating: 4 of 5" }).click();
  await rerender(
    <table>
      <tbody>
        <tr onClick={onRowClick}>
          <td>
            <StarRating name="stars" disabled onRatingClick={onRatingClick} />
          </td>
        </tr>
      </tbody>
    </table>,
  );
  // Force is needed because a click would otherwise wait for the strip to be enabled.
  await strip().click({ position: { x: 10, y: 10 }, force: true });
  expect([onRatingClick.mock.calls, onRowClick.mock.calls, value()]).toEqual([[], [], "0"]);
});
