import { expect, test, vi } from "vitest";
import { browserBoxes } from "../../../platform/browserBoxes";
import { holdWork } from "../typing/unsavedWork";
import { tellLostScripts } from "./lostScripts";
import { reloadPage } from "./openPage";

vi.mock("./openPage", () => ({ reloadPage: vi.fn() }));

function fail(message: string): void {
  window.dispatchEvent(Object.assign(new Event("vite:preloadError"), { payload: new Error(message) }));
}

test("a page whose scripts are gone saves what was written, and asks once whether to load it again", async () => {
  const steps: string[] = [];
  const confirm = vi.spyOn(browserBoxes(), "confirm").mockImplementation(() => steps.push("asked") > 0);
  const fetch = vi.spyOn(window, "fetch").mockRejectedValueOnce(new TypeError("offline"));
  fetch.mockResolvedValueOnce(new Response()).mockResolvedValue(new Response(null, { status: 404 }));
  holdWork(() => [{ name: "case 12", save: async () => steps.push("saved") > 0 }]);
  tellLostScripts();

  const lost = "Failed to fetch dynamically imported module: https://vornalix.example/assets/letters-1a2b.js";
  for (const kind of ["offline", "there after all"]) {
    fail(lost);
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(steps, kind).toEqual([]);
  }
  fail(lost);
  fail(lost);
  await expect.poll(() => vi.mocked(reloadPage).mock.calls, { timeout: 6000 }).toHaveLength(1);
  fail(lost);
  await new Promise((resolve) => setTimeout(resolve, 3200));
  expect(steps).toEqual(["saved", "asked"]);
  expect(confirm).toHaveBeenCalledOnce();
  expect(fetch.mock.calls[0]?.[0]).toBe("https://vornalix.example/assets/letters-1a2b.js");
});
