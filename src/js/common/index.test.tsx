/*
 * Loads the page's entry module once, as if inside the phone application, and then checks what the
 * loading has set up.
 */
import { expect, test, vi } from "vitest";

/**
 * Spy and platform have to be in place before the import, because the module acts while it loads.
 */
const reported = vi.spyOn(console, "error").mockReturnValue();
window.PLATFORM = { phoneShell: { platform: "iOS", version: "17.4" } };
await import(".");

test("a page in the phone application has its own look, and its back button does nothing", () => {
  expect(document.body).toHaveClass("phone-app");

  document.dispatchEvent(new Event("deviceready"));
  const backButton = new Event("backbutton", { cancelable: true });
  document.dispatchEvent(backButton);
  expect(backButton.defaultPrevented).toBe(true);
});

test("the toolkit's warnings stay out of the error console, and errors do not", () => {
  console.error("Warning: a component was renamed", 1);
  console.error("A request failed", 2);
  expect(reported.mock.calls).toEqual([["A request failed", 2]]);
});
