/*
 * Checks that the tooltip of a header button, which opens over what lies below it, lets a click
 * through to the control underneath.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { HeaderButton } from "./HeaderButton";

test("the name of a section keeps nobody from what stands below its button", async () => {
  const press = vi.fn();
  await render(
    <>
      <HeaderButton title="Service Administration" />
      <button type="button" style={{ display: "block", width: 200, height: 40 }} onClick={press}>
        Audit trail
      </button>
    </>,
  );
  await userEvent.hover(page.getByRole("button", { name: "Service Administration" }));
  await expect.element(page.getByRole("tooltip")).toBeVisible();
  // A tooltip that took the pointer would keep this click from its target; the timeout bounds the
  // wait to two seconds.
  await userEvent.click(page.getByRole("button", { name: "Audit trail" }), { timeout: 2000 });
  expect(press).toHaveBeenCalled();
});
