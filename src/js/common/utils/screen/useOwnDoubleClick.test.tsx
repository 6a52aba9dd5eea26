/*
 * Lays a button over a place that takes double clicks, and checks that `create` runs only when
 * both presses have fallen on the place itself.
 */
import { type ReactElement, useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { useOwnDoubleClick } from "./useOwnDoubleClick";

const create = vi.fn();

/** A question that lies over the place, until it is answered. */
function Day(): ReactElement {
  const [isAsked, setAsked] = useState(true);
  return (
    <>
      <div {...useOwnDoubleClick(create)} style={{ height: 100 }}>
        Free
      </div>
      {isAsked && (
        <button type="button" style={{ position: "fixed", inset: 0 }} onClick={() => setAsked(false)}>
          No
        </button>
      )}
    </>
  );
}

test("a double click makes nothing where only its second half has fallen", async () => {
  await render(<Day />);
  // The first click removes the button, so the second press falls on the place below; the position
  // is chosen to lie within its 100 pixels of height.
  await userEvent.dblClick(page.getByRole("button", { name: "No" }), { position: { x: 30, y: 30 } });
  await expect.element(page.getByRole("button", { name: "No" })).not.toBeInTheDocument();
  expect(create).not.toHaveBeenCalled();
  await userEvent.dblClick(page.getByText("Free"));
  expect(create).toHaveBeenCalledOnce();
});
