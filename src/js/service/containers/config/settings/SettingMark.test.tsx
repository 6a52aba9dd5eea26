/*
 * Runs SettingMark in a real browser and watches the one tooltip on the page, first with a mouse
 * and then with a finger. Both cases guard against a tip that opens or stays while nothing points
 * at its mark. The mouse case changes the props during the hover; the touch case sends its events
 * by hand.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { SettingMark } from "./SettingMark";

test("a mark that went and comes back tells nothing once the pointer has left", async () => {
  const tip = page.getByRole("tooltip");
  const settings = (overriden: boolean) => (
    <>
      <SettingMark as="div" overriden={overriden}>
        Call strategy
      </SettingMark>
      <SettingMark as="div" inherited>
        Attachment prompt
      </SettingMark>
      <p>Elsewhere</p>
    </>
  );
  const { rerender } = await render(settings(true));
  await page.getByText("Call strategy").hover();
  await expect.element(tip).toHaveTextContent("Overriden settings");
  // Without its flag the first setting has an empty title, so its tip closes while the pointer
  // still rests on it.
  await rerender(settings(false));
  await page.getByText("Attachment prompt").hover();
  await expect.element(tip).toHaveTextContent("Inherited settings");
  // The mark gets its title back here; a hover remembered from before would open its tip again
  // with no pointer on it.
  await rerender(settings(true));
  await page.getByText("Elsewhere").hover();
  await expect.element(tip).not.toBeInTheDocument();
});

test("a finger hears of a setting from its mark alone, until the next tap", async () => {
  const tip = page.getByRole("tooltip");
  const tap = async (element: Element) => {
    const happens = (type: string) =>
      element.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerType: "touch" }));
    happens("pointerover");
    element.dispatchEvent(new TouchEvent("touchstart", { bubbles: true }));
    // React makes `onPointerLeave` out of `pointerout`, which a finger sends before the mousedown.
    for (const type of ["pointerout", "mousedown"]) happens(type);
    // A tip that goes takes a moment.
    await new Promise((resolve) => setTimeout(resolve, 500));
  };
  await render(
    <SettingMark as="div" inherited>
      <b>Call strategy</b>
    </SettingMark>,
  );
  const [mark, name] = [page.getByRole("img"), page.getByText("Call strategy")];
  await tap(mark.element());
  await expect.element(tip).toHaveTextContent("Inherited settings");
  await tap(name.element());
  await expect.element(tip).not.toBeInTheDocument();
});
