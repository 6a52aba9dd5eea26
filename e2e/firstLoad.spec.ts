/*
 * Guards how quickly pages start and what their HTML promises to browsers. Some tests watch
 * requests in a running browser; the others read the built pages in PAGES and need no browser at
 * all. The files named in a page's HTML link both halves: their compressed size, their number and
 * the moment of their fetching are checked.
 */
import { readdirSync, readFileSync } from "node:fs";
import { gzipSync } from "node:zlib";
import { SignInPage } from "./pages/SignInPage";
import { SpecialistPage } from "./pages/SpecialistPage";
import { expect, PAGES, test } from "./road";
import { openSession } from "./signIn";

/**
 * With the flag g, match returns whole matches without their groups, so the first one is the
 * file's path.
 */
const SCRIPT_OR_STYLE = /\/assets\/[^"]+\.(js|css)/g;

/**
 * The lookbehind leaves src=" or href=" out of the result, which makes it comparable with the
 * paths gathered from requests.
 */
const filesOf = (page: string) =>
  readFileSync(`${PAGES}/${page}.html`, "utf8").match(/(?<=(src|href)=")\/assets\/[^"]+\.(js|css)/g) ?? [];

const compressedSize = (files: string[]) =>
  files.reduce((size, file) => size + gzipSync(readFileSync(`${PAGES}${file}`)).length, 0);

test("the sign-in page is light, and the next page comes while the person types", async ({ page }) => {
  const signInPage = new SignInPage(page);
  const fetched = new Set<string>();
  page.on("requestfinished", (request) => {
    const [file] = request.url().match(SCRIPT_OR_STYLE) ?? [];
    if (file) fetched.add(file);
  });

  await test.step("its scripts and styles stay under 240 KB", async () => {
    await signInPage.open();
    // Waits for files that are fetched late, so that they are weighed too.
    await page.waitForLoadState("networkidle");
    expect(compressedSize([...fetched])).toBeLessThan(240_000);
  });

  await test.step("with the first letter the page that most people go on to is fetched", async () => {
    await signInPage.emailAddress.press("a");
    await expect.poll(() => [...fetched]).toEqual(expect.arrayContaining(filesOf("doctor")));
  });

  await test.step("after the password the page of another role is there before it opens", async () => {
    await signInPage.enter("specialist");
    await page.waitForURL(/specialist/);
    const files = filesOf("specialist");
    const fetchedAnew = () =>
      page.evaluate((files) => {
        const loaded = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
        // A size of 0 means that the file came from the cache. One not loaded yet gives undefined,
        // so polling goes on until all are there.
        return files.map((file) => loaded.find(({ name }) => name.endsWith(file))?.transferSize);
      }, files);
    await expect.poll(fetchedAnew).toEqual(files.map(() => 0));
  });
});

test("a page asks once who is signed in, before its scripts are there", async ({ page }) => {
  const asked: string[] = [];
  page.on("request", (request) => {
    const { pathname, search } = new URL(request.url());
    if (pathname === "/user/current" || pathname.endsWith(".js")) asked.push(pathname + search);
  });
  await openSession(page.request, "referrer");
  await page.goto("/doctor?id=1");
  await expect(page.getByRole("heading", { name: "New case" })).toBeAttached();
  // At most two scripts may be asked for ahead of the question.
  expect(asked.indexOf("/user/current?app=doctor")).toBeLessThan(3);
  expect(asked.filter((address) => address.startsWith("/user/current"))).toHaveLength(1);
});

test("a specialist sees the live call also behind a web server that forbids pages to say where they are", async ({
  page,
}) => {
  await openSession(page.request, "oncall");
  await page.route("**/specialist", async (route) => {
    const response = await route.fetch();
    // The real page with one header replaced; headers() gives names in lower case, so this entry
    // overrides any from the server.
    await route.fulfill({ response, headers: { ...response.headers(), "referrer-policy": "no-referrer" } });
  });
  await page.goto("/specialist");
  await expect(new SpecialistPage(page).openCase).toContainText("You are in a live call.");
});

const namesOfPages = () => readdirSync(PAGES).filter((name) => name.endsWith(".html"));

const pagesWithout = (sign: RegExp) =>
  namesOfPages()
    .filter((name) => !sign.test(readFileSync(`${PAGES}/${name}`, "utf8")))
    .sort();

/** Nobody works with patients here. */
const OTHER_PAGES = ["index.html", "patient.html", "sendMesh.html", "welcome.html"];

test("browsers translate only the pages on which nobody works with patients", () => {
  expect(pagesWithout(/<html[^>]* translate="no"/)).toEqual(OTHER_PAGES);
});

test("only a page on which people work with patients tells servers its address, from its first request on", () => {
  // The flag s lets the dot cross lines, and the lookahead stops at the first script. A referrer
  // tag behind a script thus counts as absent, since that script could be requested without it.
  expect(pagesWithout(/^((?!<script).)*<meta name="referrer"/s)).toEqual(OTHER_PAGES);
});

test("every page begins with a few files", () => {
  const pages = namesOfPages();
  const counts = pages.map((name) => [name, filesOf(name.replace(".html", "")).length]);
  expect(counts.filter(([, count]) => Number(count) > 4)).toEqual([]);
  // Keeps the check above from passing merely because no pages were found.
  expect(counts.length).toBeGreaterThan(5);
});
