/*
 * Checks that a component using the hook follows the window's width from 390 to 1280 pixels.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { useIsPhoneDevices } from "./useMediaQuery";

function Buttons() {
  return useIsPhoneDevices() ? <p>In a drawer</p> : <p>On the page</p>;
}

test("what a phone's width hides is back once the window is wider", async () => {
  await page.viewport(390, 800);
  await render(<Buttons />);
  await expect.element(page.getByText("In a drawer")).toBeVisible();
  // Nothing renders the component again from here: the media query's change has to do it.
  await page.viewport(1280, 800);
  await expect.element(page.getByText("On the page")).toBeVisible();
});
