import { readFileSync } from "node:fs";
import { gzipSync } from "node:zlib";
import { SignInPage } from "./pages/SignInPage";
import { expect, PAGES, test } from "./road";

const SCRIPT_OR_STYLE = /\/assets\/[^"]+\.(js|css)/g;

const filesOf = (page: string) => readFileSync(`${PAGES}/${page}.html`, "utf8").match(SCRIPT_OR_STYLE) ?? [];

const compressedSize = (files: string[]) =>
  files.reduce((size, file) => size + gzipSync(readFileSync(`${PAGES}${file}`)).length, 0);

test("the sign-in page is light, and the role pages come while the person types", async ({ page }) => {
  const signInPage = new SignInPage(page);
  const fetched = new Set<string>();
  page.on("requestfinished", (request) => {
    const [file] = request.url().match(SCRIPT_OR_STYLE) ?? [];
    if (file) fetched.add(file);
  });

  await test.step("its scripts and styles stay under 240 KB", async () => {
    await signInPage.open();
    await page.waitForLoadState("networkidle");
    expect(compressedSize([...fetched])).toBeLessThan(240_000);
  });

  await test.step("with the first letter nearly all that the role pages share is fetched", async () => {
    const frame = new Set(filesOf("frame"));
    const shared = filesOf("doctor").filter((file) => frame.has(file));
    await signInPage.emailAddress.press("a");
    await expect.poll(() => compressedSize(shared.filter((file) => !fetched.has(file)))).toBeLessThan(10_000);
  });
});
