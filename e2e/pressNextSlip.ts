import type { Page } from "@playwright/test";

/** Clicks on whatever slips under the resting mouse next, at that very moment: nobody else can press as exactly. */
export async function pressNextSlip(page: Page): Promise<void> {
  await page.evaluate(() => {
    const press = ({ target, clientX, clientY }: PointerEvent): void => {
      target?.dispatchEvent(new MouseEvent("click", { bubbles: true, detail: 1, clientX, clientY }));
    };
    window.addEventListener("pointerover", press, { once: true });
  });
}
