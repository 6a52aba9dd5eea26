import type { BrowserContext, Page } from "@playwright/test";

/** A test shows all pages of a browser at once: from now on they are hidden and shown as tabs are. */
export async function showOneTab(context: BrowserContext): Promise<void> {
  await context.addInitScript(() => {
    Object.defineProperty(document, "hidden", { get: () => sessionStorage.getItem("hidden") === "true" });
  });
}

export async function turnTo(page: Page): Promise<void> {
  for (const tab of page.context().pages()) {
    await tab.evaluate((isHidden) => {
      sessionStorage.setItem("hidden", String(isHidden));
      document.dispatchEvent(new Event("visibilitychange"));
    }, tab !== page);
  }
}
