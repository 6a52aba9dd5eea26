import type { Page } from "@playwright/test";
import { heartScan, scanArchive } from "../../backend/demo/files/scans";
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";
import { addStudy } from "./addStudy";

test("a study is looked through, frame by frame", async ({ page }) => {
  const fetched: URLSearchParams[] = [];
  page.on("request", (request) => {
    const { pathname, searchParams } = new URL(request.url());
    if (pathname === "/consultation/patientFile") fetched.push(searchParams);
  });
  const referrerPage = new ReferrerPage(page);
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  const scroller = page.getByRole("slider", { name: "Frame" });
  const picture = page.locator("canvas").last();

  await signIn(page, "referrer");
  await addStudy(page, scanArchive);
  await addStudy(page, heartScan);
  await referrerPage.closeGreeting();
  await referrerPage.area("My Files").click();

  await test.step("it opens with its first frame and with what it says of the patient", async () => {
    await page
      .getByRole("button", { name: /^Open / })
      .first()
      .click();
    await expect(page.getByText("Frame: 1/12")).toBeVisible();
    await expect(page.getByText("Patient: Okafor^Thomas")).toBeVisible();
    await expect(page.getByText("WW: 256")).toBeVisible();
  });

  await test.step("each frame has its own picture, from one download", async () => {
    const first = await picture.screenshot();
    await scroller.fill("7");
    await expect(page.getByText("Frame: 7/12")).toBeVisible();
    await expect.poll(async () => first.equals(await picture.screenshot())).toBe(false);
    await scroller.fill("1");
    await expect.poll(async () => first.equals(await picture.screenshot())).toBe(true);
    expect(fetched).toHaveLength(1);
  });

  await test.step("a measured length stays when another tool is chosen", async () => {
    const length = page.getByText("74.3 mm");
    await button("Measure length").click();
    await drag(page, [500, 300], [700, 300]);
    await expect(length).toBeVisible();
    await button("Pan").click();
    await drag(page, [700, 300], [760, 330]);
    await expect(length).toBeVisible();
  });

  await test.step("a clip that plays ends with the viewer's move to the next file", async () => {
    await button("Play clip").click();
    await expect(page.getByText("Frame: 1/12")).not.toBeVisible();
    await button("Next image").click();
    await expect(page.getByText("Frame: 1/3")).toBeVisible();
    await expect(button("Play clip")).toHaveAttribute("aria-pressed", "false");
  });

  await test.step("the files of an archive are fetched one by one", async () => {
    await scroller.fill("2");
    await expect
      .poll(() => fetched.slice(1).map((fields) => fields.get("entry")))
      .toEqual(["Chest, upper.dcm", "Chest & heart.dcm"]);
    // While a file slides in, the viewer hears nothing.
    await expect(async () => {
      await page.keyboard.press("Escape");
      await expect(scroller).not.toBeAttached({ timeout: 500 });
    }).toPass();
    await expect(page.getByRole("dialog")).not.toBeAttached();
  });
});

async function drag({ mouse }: Page, from: [number, number], to: [number, number]): Promise<void> {
  await mouse.move(...from);
  await mouse.down();
  await mouse.move(...to, { steps: 5 });
  await mouse.up();
}
