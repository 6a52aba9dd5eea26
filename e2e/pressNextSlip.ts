import type { Page } from "@playwright/test";

/**
 * Clicks on whatever row slips under the mouse next, at that very moment: nobody else can press as exactly. The hand
 * trembles, as every hand does.
 */
export async function pressNextSlip(page: Page): Promise<void> {
  await page.evaluate(() => {
    const ROW = "article, tr";
    const topOf = (row: Element): number => row.getBoundingClientRect().top;
    const places = new Map([...document.querySelectorAll(ROW)].map((row) => [row, topOf(row)]));

    function press({ target, clientX, clientY }: PointerEvent): void {
      const row = (target as Element).closest(ROW);
      // What covered the page may have gone, and the row lies where it was aimed at.
      if (!row || places.get(row) === topOf(row)) return;
      window.removeEventListener("pointerover", press);
      const mouse = { bubbles: true, pointerType: "mouse", clientX: clientX + 1, clientY };
      target?.dispatchEvent(new PointerEvent("pointermove", mouse));
      target?.dispatchEvent(new MouseEvent("click", { bubbles: true, detail: 1, clientX, clientY }));
    }
    window.addEventListener("pointerover", press);
  });
}
