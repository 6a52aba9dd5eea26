import { expect, test } from "@playwright/test";
import { LiveChannels } from "./liveChannels";
import { RolePage } from "./pages/RolePage";
import { signIn } from "./signIn";

test("a red dot says that the live channel is cut, until it is back", async ({ page }) => {
  const rolePage = new RolePage(page);
  await page.clock.install();
  const channels = await LiveChannels.of(page);

  await test.step("a connected page shows no dot", async () => {
    await signIn(page, "assistant");
    await channels.expectCount(1);
    await expect(rolePage.connectionLost).toBeHidden();
  });

  await test.step("the dot stays for half a minute", async () => {
    await channels.cut();
    await expect(rolePage.connectionLost).toBeVisible();
    await page.clock.fastForward("00:25");
    await expect(rolePage.connectionLost).toBeVisible();
  });

  await test.step("then exactly one channel is back", async () => {
    await page.clock.fastForward("00:05");
    await expect(rolePage.connectionLost).toBeHidden();
    await channels.expectToStay(1);
  });
});
