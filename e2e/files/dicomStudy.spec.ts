/*
 * Looks at DICOM studies in the viewer as a referrer sees them. The scans are made up by the demo
 * code, put among the referrer's files through addStudy and opened from My Files. What is drawn is
 * judged by comparing screenshots byte by byte, and what is downloaded by listening to requests.
 * The steps of a test share one open viewer, so each starts with the frame, tool and window that
 * the one before has left.
 */
import type { Page } from "@playwright/test";
import { zipSync } from "fflate";
import { chestScan, heartScan, scanArchive } from "../../backend/demo/files/scans";
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";
import { addStudy } from "./addStudy";

test("a study is looked through, frame by frame", async ({ page }) => {
  const fetched: URLSearchParams[] = [];
  page.on("request", (request) => {
    const { pathname, searchParams } = new URL(request.url());
    // Keeps the query of each file request, in the order of sending; later steps count these and
    // read their entry names.
    if (pathname === "/consultation/patientFile") fetched.push(searchParams);
  });
  const referrerPage = new ReferrerPage(page);
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  const scroller = page.getByRole("slider", { name: "Frame" });
  const picture = page.locator("canvas").last();

  await signIn(page, "referrer");
  await addStudy(page, scanArchive);
  // Added last, this study of 12 frames is nevertheless the first that the library offers; the
  // archive with its 3 follows it.
  await addStudy(page, heartScan);
  await referrerPage.closeGreeting();
  await referrerPage.area("My Files").click();

  await test.step("it opens with its first frame and with what it says of the patient", async () => {
    await page
      .getByRole("button", { name: /^Open / })
      .first()
      .click();
    await expect(page.getByText("Frame: 1/12")).toBeVisible();
    await expect(page.getByText("Patient: Ọkafor^Thomas")).toBeVisible();
    await expect(page.getByText("WW: 256")).toBeVisible();
    // Its 192 rows fill the window.
    await expect(page.getByText(/^Zoom: 3\.7/)).toBeVisible();
  });

  await test.step("each frame has its own picture, from one download", async () => {
    const first = await picture.screenshot();
    await scroller.fill("7");
    await expect(page.getByText("Frame: 7/12")).toBeVisible();
    // The label may change before the picture is drawn, so the screenshots are polled. Back at
    // frame 1 the very same bytes must return.
    await expect.poll(async () => first.equals(await picture.screenshot())).toBe(false);
    await scroller.fill("1");
    await expect.poll(async () => first.equals(await picture.screenshot())).toBe(true);
    // Frames 1, 7 and 1 again were shown by now, all from the one file.
    expect(fetched).toHaveLength(1);
  });

  await test.step("a measured length stays when another tool is chosen", async () => {
    const length = page.getByText("74.3 mm");
    await button("Measure length").click();
    // 200 pixels on the screen, at a zoom of about 3.7, are some 54 pixels of the picture; the
    // viewer turns them into millimetres.
    await drag(page, [500, 300], [700, 300]);
    await expect(length).toBeVisible();
    await button("Pan").click();
    // This drag begins where the measured line ends. If the old tool were still at work, it could
    // pull that end along and change the length.
    await drag(page, [700, 300], [760, 330]);
    await expect(length).toBeVisible();
  });

  await test.step("a clip that plays ends with the viewer's move to the next file", async () => {
    await button("Play clip").click();
    await expect(page.getByText("Frame: 1/12")).not.toBeVisible();
    await button("Next image").click();
    await expect(page.getByText("Frame: 1/3")).toBeVisible();
    // The next file has frames of its own, and a clip still running would move them on.
    await expect(button("Play clip")).toHaveAttribute("aria-pressed", "false");
  });

  await test.step("the files of an archive are fetched one by one", async () => {
    await scroller.fill("2");
    // The first request was for the study before, so slice(1) leaves those for the archive: one
    // each for frames 1 and 2, none yet for the third. The names also show that comma and
    // ampersand survive the address; a bare & would cut the second to "Chest ".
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

for (const graphics of ["WebGL", "no WebGL"]) {
  test(`each picture of an archive is shown as it is, and the slices of a series alike, with ${graphics}`, async ({
    page,
  }) => {
    // Has to be set before the first page opens, because init scripts run ahead of a page's own
    // scripts.
    if (graphics !== "WebGL") await page.addInitScript(refuseWebGL);
    const referrerPage = new ReferrerPage(page);
    const scroller = page.getByRole("slider", { name: "Frame" });
    // Without the words around it.
    const picture = () => page.screenshot({ clip: { x: 500, y: 200, width: 300, height: 200 } });
    const width = page.getByText(/^WW: /);

    await signIn(page, "referrer");
    await addStudy(page, (patient) => {
      const { bytes: slice } = chestScan(patient);
      // Four files from one slice: the first ends before its picture begins, the second is
      // untouched, the third asks for a window of 250 instead of 256, and the fourth is inverted.
      // Values are swapped for others of equal length, as DICOM states each length ahead of its
      // value.
      const files = {
        "1.dcm": slice.subarray(0, slice.indexOf(PICTURE)),
        "2.dcm": slice,
        "3.dcm": edited(slice, "256 ", "250 "),
        "4.dcm": edited(slice, "MONOCHROME2", "MONOCHROME1"),
      };
      return { name: "Chest.zip", type: "application/zip", bytes: Buffer.from(zipSync(files, { level: 0 })) };
    });
    await referrerPage.closeGreeting();
    await referrerPage.area("My Files").click();
    await page
      .getByRole("button", { name: /^Open / })
      .first()
      .click();
    // The first file is a report.
    await expect(page.getByText("Frame: 2/4")).toBeVisible();
    await expect(page.getByText(/^Error /)).not.toBeAttached();
    await expect(width).toHaveText("WW: 256");

    // The second file in its own window; the following steps measure the others against it.
    const plain = await picture();
    await test.step("what follows an inverted picture isn't inverted", async () => {
      await scroller.fill("4");
      await expect.poll(async () => plain.equals(await picture())).toBe(false);
      await scroller.fill("2");
      await expect.poll(async () => plain.equals(await picture())).toBe(true);
    });

    await test.step("no other picture stands in for a slice that can't be fetched", async () => {
      // Only the first request for the third file fails, so the next step can fetch it after all.
      await page.route(/entry=3/, (route) => route.abort(), { times: 1 });
      await scroller.fill("3");
      await page.getByRole("dialog", { name: "Alert" }).getByRole("button", { name: "OK" }).click();
      await expect(page.getByText("Frame: 3/4")).toBeVisible();
      await expect(page.getByText(/^Error /)).not.toBeAttached();
      // The label says frame 3 already, so the picture of frame 2 must be gone.
      expect(plain.equals(await picture())).toBe(false);
      await scroller.fill("2");
      await expect.poll(async () => plain.equals(await picture())).toBe(true);
    });

    await test.step("a slice is drawn in its own window", async () => {
      await scroller.fill("3");
      await expect(width).toHaveText("WW: 250");
      expect(plain.equals(await picture())).toBe(false);
      await scroller.fill("2");
      await expect.poll(async () => plain.equals(await picture())).toBe(true);
    });

    await test.step("the next slice keeps the window that was chosen", async () => {
      await page.getByRole("button", { name: "WWWC", exact: true }).click();
      await drag(page, [500, 300], [600, 300]);
      await expect(width).not.toHaveText("WW: 256");
      const chosen = await width.innerText();
      const drawn = await picture();
      // This file would ask for 250 by itself, but the chosen width goes first. Apart from that
      // value it equals the second file, so both must now look the same to the byte.
      await scroller.fill("3");
      await expect(page.getByText("Frame: 3/4")).toBeVisible();
      await expect(width).toHaveText(chosen);
      await expect.poll(async () => drawn.equals(await picture())).toBe(true);
    });
  });
}

/** As on virtual desktops. */
function refuseWebGL(): void {
  // Runs in the browser, where nothing else from here is at hand. The original is kept first;
  // calling it by way of the prototype would end in endless recursion.
  const { getContext } = HTMLCanvasElement.prototype;
  // No arrow function, since this must be the canvas on which the page calls it. The pattern also
  // covers "webgl2"; other kinds, such as "2d", still work.
  HTMLCanvasElement.prototype.getContext = function (this: HTMLCanvasElement, kind: string, options?: unknown) {
    return /webgl/.test(kind) ? null : getContext.call(this, kind, options);
  } as typeof getContext;
}

/** What a file says of its picture begins with the samples of each pixel. */
const PICTURE = Buffer.of(0x28, 0, 0x02, 0);

/** The same file with another value of the same length. */
const edited = (file: Buffer, from: string, to: string): Buffer =>
  Buffer.from(file.toString("latin1").replace(from, to), "latin1");

async function drag({ mouse }: Page, from: [number, number], to: [number, number]): Promise<void> {
  await mouse.move(...from);
  await mouse.down();
  // Moves in five steps, so that the page gets movements between press and release, as from a
  // hand.
  await mouse.move(...to, { steps: 5 });
  await mouse.up();
}
