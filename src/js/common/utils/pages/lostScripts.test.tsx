/*
 * Sends made-up preload errors to the listener of `tellLostScripts` and moves a faked clock
 * through its pauses. The answers of `fetch` decide whether there is a reason to load again, and
 * `steps` records in which order work is saved and the user asked. Each call of `tellLostScripts`
 * adds a listener with its own memory: the first test's stays, but is silent in the second, as it
 * has told of the update already.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { renderHook } from "vitest-browser-react";
import { browserBoxes } from "../../../platform/browserBoxes";
import { useActivity } from "../../components/InactivityMonitoringGrid/useActivity";
import { holdWork } from "../typing/unsavedWork";
import { tellLostScripts } from "./lostScripts";
import { reloadPage } from "./openPage";

// An agreed question would otherwise reload the page that runs the tests.
vi.mock("./openPage", () => ({ reloadPage: vi.fn() }));

function fail(message: string): void {
  window.dispatchEvent(Object.assign(new Event("vite:preloadError"), { payload: new Error(message) }));
}

/**
 * The browser would stamp the event by the real clock, while the tests fake `performance`. One
 * millisecond ahead, the press is 2999 ms old at a check 3000 ms later, still within the pause.
 */
function press(): void {
  const event = new KeyboardEvent("keydown", { key: "a" });
  Object.defineProperty(event, "timeStamp", { value: performance.now() + 1 });
  window.dispatchEvent(event);
}

test("a page whose scripts are gone saves what was written, and asks once, in a pause, whether to load it again", async () => {
  const steps: string[] = [];
  const confirm = vi.spyOn(browserBoxes(), "confirm").mockImplementation(() => steps.push("asked") > 0);
  const fetch = vi.spyOn(window, "fetch").mockRejectedValueOnce(new TypeError("offline"));
  fetch.mockResolvedValueOnce(new Response(null, { status: 503 }));
  fetch.mockResolvedValue(new Response(null, { status: 404 }));
  holdWork(() => [{ name: "case 12", save: async () => steps.push("saved") > 0 }]);
  tellLostScripts();
  const conversation = await renderHook(() => useActivity(true));
  vi.useFakeTimers({ toFake: ["setTimeout", "performance"] });
  onTestFinished(() => void vi.useRealTimers());

  const lost = "Failed to fetch dynamically imported module: https://vornalix.example/assets/letters-1a2b.js";
  // Neither a rejected fetch nor a 503 gives a reason, so nothing is remembered and the next
  // failure is looked into afresh.
  for (const kind of ["offline", "the server is away"]) {
    fail(lost);
    await vi.advanceTimersByTimeAsync(3000);
    expect(steps, kind).toEqual([]);
  }
  // Both get past the first check before either has an answer; the second check, after the fetch,
  // stops the later one.
  fail(lost);
  fail(lost);
  await vi.advanceTimersByTimeAsync(3000);
  expect(steps, "during a call").toEqual([]);
  const hidden = vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  await conversation.unmount();
  await vi.advanceTimersByTimeAsync(6000);
  expect(steps, "in a hidden tab").toEqual([]);
  hidden.mockRestore();
  press();
  await vi.advanceTimersByTimeAsync(3000);
  expect(steps, "in a sentence").toEqual([]);
  await vi.advanceTimersByTimeAsync(3000);
  expect(reloadPage).toHaveBeenCalledOnce();
  fail(lost);
  await vi.advanceTimersByTimeAsync(3000);
  expect(steps).toEqual(["saved", "asked"]);
  expect(confirm).toHaveBeenCalledOnce();
  expect(fetch.mock.calls[0]?.[0]).toBe("https://vornalix.example/assets/letters-1a2b.js");
});

test("a script that is there again is told of only when the browser refuses it all the same", async () => {
  // The reset drops the call counted in the first test, which would fail the check below that
  // nobody was asked.
  const confirm = vi.spyOn(browserBoxes(), "confirm").mockReset().mockReturnValue(false);
  // A new response for each call, since a body can be read only once.
  vi.spyOn(window, "fetch").mockImplementation(async () => new Response());
  tellLostScripts();
  vi.useFakeTimers({ toFake: ["setTimeout", "performance"] });
  onTestFinished(() => void vi.useRealTimers());
  const passMinute = () => vi.advanceTimersByTimeAsync(60_000);

  fail("Unable to preload CSS for data:text/css,/letters.css");
  // The address is itself a script: importing it sets the title, and `//` turns the ending that
  // the pattern looks for into a comment.
  fail("Failed to fetch dynamically imported module: data:text/javascript,document.title='fetched'//letters.js");
  await passMinute();
  await vi.waitFor(() => expect(document.title).toBe("fetched"));
  await passMinute();
  expect(confirm).not.toHaveBeenCalled();
  // Fetched without trouble, but browsers refuse to import plain text as a module.
  fail("Failed to fetch dynamically imported module: data:text/plain,/letters.js");
  // The import fails in real time, and pauses may follow it, so the clock is moved again at each
  // try.
  await vi.waitFor(async () => {
    await passMinute();
    expect(confirm).toHaveBeenCalledWith(expect.stringContaining("could not be fetched"));
  });
});
