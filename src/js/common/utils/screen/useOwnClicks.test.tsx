/*
 * Double-clicks through screens that put a checkbox where a button was, and checks which halves of
 * a double click count. The second half is refused once the first has brought another screen, and
 * both count where the screen stays.
 */
import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { useOwnClicks } from "./useOwnClicks";

/** Each screen has its controls where the former one had them. */
function Screens(): ReactElement {
  const [screen, setScreen] = useState(1);
  const [count, setCount] = useState(0);
  return (
    <div {...useOwnClicks(String(screen))}>
      {screen === 2 ? (
        <label style={{ display: "block", height: 40 }}>
          <input type="checkbox" defaultChecked /> Send a copy
        </label>
      ) : (
        <button type="button" style={{ display: "block", height: 40 }} onClick={() => setScreen(2)}>
          Choose
        </button>
      )}
      <button type="button" onClick={() => setScreen((former) => former + 1)}>
        Go on
      </button>
      <button type="button" onClick={() => setCount(count + 1)}>
        Pressed {count}
      </button>
    </div>
  );
}

test("a double click chooses nothing on the screen that it has brought", async () => {
  await render(<Screens />);
  await page.getByRole("button", { name: "Choose" }).dblClick();
  const copy = page.getByRole("checkbox", { name: "Send a copy" });
  await expect.element(copy).toBeChecked();

  // Both halves toggle the box here, so it ends up checked again; the single click after that
  // shows that clicks do get through.
  await page.getByText("Send a copy").dblClick();
  await expect.element(copy).toBeChecked();
  await page.getByText("Send a copy").click();
  await expect.element(copy).not.toBeChecked();

  await page.getByRole("button", { name: "Pressed" }).dblClick();
  await expect.element(page.getByRole("button", { name: "Pressed 2" })).toBeVisible();
});

test("a control that stays from screen to screen leads one screen on", async () => {
  await render(<Screens />);
  // This button stays in the document, so only the changed `screen` tells the halves apart. If
  // both counted, screen 3 would follow, which has no checkbox.
  await page.getByRole("button", { name: "Go on" }).dblClick();
  await expect.element(page.getByRole("checkbox")).toBeVisible();
});
