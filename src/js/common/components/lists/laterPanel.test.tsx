/*
 * Checks that a view made by `laterPanel` takes up room until its code arrives, and is then
 * replaced by the view itself.
 */
import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { laterPanel } from "./laterPanel";

test("the place of a view is not empty while its code is on the way", async () => {
  // Becomes the promise's `resolve` once the view is fetched.
  let arrive = (_view: () => string): void => {};
  const View = laterPanel(() => new Promise<() => string>((resolve) => (arrive = resolve)), { ahead: false });
  const { container } = await render(<View />);
  expect(container.getBoundingClientRect().height).toBeGreaterThan(40);
  arrive(() => "Permissions");
  await expect.poll(() => container.innerHTML).toBe("Permissions");
});
