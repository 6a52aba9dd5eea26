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
  await rerender(settings(false));
  await page.getByText("Attachment prompt").hover();
  await expect.element(tip).toHaveTextContent("Inherited settings");
  await rerender(settings(true));
  await page.getByText("Elsewhere").hover();
  await expect.element(tip).not.toBeInTheDocument();
});
