/*
 * Checks in a real browser which of two tooltips is painted uppermost when both are held open, one
 * on the page and one inside a dialog.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Dialog } from "../dialogs/Dialog";
import { Theme } from "../frame/Theme";
import { CustomTooltip } from "./CustomTooltip";

test("a tooltip that stays after a tap lies under the dialog that this has opened, and the dialog's own over it", async () => {
  await render(
    <Theme>
      <CustomTooltip title="Of the page" open>
        <button type="button">Write</button>
      </CustomTooltip>
      <Dialog title="Letter">
        <CustomTooltip title="Of the dialog" open>
          <button type="button">Send</button>
        </CustomTooltip>
      </Dialog>
    </Theme>,
  );
  const isOnTop = (text: string) => () => {
    const tooltip = page.getByText(text).element();
    const { x, y, width, height } = tooltip.getBoundingClientRect();
    // The element found at the tooltip's centre must be the tooltip or lie inside it. Mere
    // visibility would not show that something else covers it.
    return tooltip.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  // This one is polled until the layers have settled, so the next check can be made once.
  await expect.poll(isOnTop("Of the dialog")).toBe(true);
  expect(isOnTop("Of the page")()).toBe(false);
});
