/*
 * Scrolls a real browser page on which a report of 1000 px stands beside a referral of 4000 px,
 * and measures where goWithPage lets the report rest. Both columns get the ref, as in the panel.
 * The window is 800 px high, so a report resting on its end has its top at 800 - 1000 = -200.
 * Positions are polled where the column may still be moving, and read once after drawn() where it
 * must not have moved.
 */
import { beforeEach, expect, test } from "vitest";
import { cdp, page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { goWithPage } from "./goWithPage";
import classes from "./SpecialistCallPanel.module.css";

const WINDOW = 800;
const form = (): HTMLElement => page.getByRole("form").element() as HTMLElement;
const place = (): { top: number; bottom: number } => form().getBoundingClientRect();

/** As the keys of a page do it: at one jump. */
async function scrollTo(top: number): Promise<void> {
  // The listener is added before the scrolling, or the event could be missed. It comes after the
  // one that goWithPage added on rendering, so the column has followed by the time this resolves.
  // A jump to where the page already stands fires no event and would wait forever.
  const scrolled = new Promise((resolve) => addEventListener("scroll", resolve, { once: true }));
  window.scrollTo({ top, behavior: "instant" });
  await scrolled;
}

/** The next frame begins when this one is on the screen. */
async function drawn(): Promise<void> {
  await new Promise(requestAnimationFrame);
  await new Promise(requestAnimationFrame);
}

beforeEach(async () => {
  await page.viewport(1280, WINDOW);
  await render(
    <div className={classes.wide}>
      <div className={classes.column}>
        <div ref={goWithPage} style={{ height: 4000 }} />
      </div>
      <div className={classes.column}>
        <form aria-label="Report" ref={goWithPage} style={{ height: 1000 }}>
          <input aria-label="First" />
        </form>
      </div>
    </div>,
  );
});

test("beside a long referral the form rests where its end is in sight, upwards where its beginning is", async () => {
  await scrollTo(1500);
  await expect.poll(() => place().bottom).toBe(WINDOW);
  await scrollTo(1400);
  // Turning upwards, the form first goes along with the page: 100 px back moves its end from 800
  // to 900. Only when its beginning is in sight does it rest again, at the limit that covered()
  // gives.
  await expect.poll(() => place().bottom).toBe(WINDOW + 100);
  await scrollTo(700);
  await expect.poll(() => place().top).toBeCloseTo(8, 0);
  await scrollTo(3000);
  await expect.poll(() => place().bottom).toBe(WINDOW);
});

// At 3200 the form is about at the end of its area, as 3200 - 200 + 1000 = 4000, so there is no
// room left for it to grow into.
test.each([1500, 3200])("scrolled to %d px, a form that grows or shrinks stays where it is", async (top) => {
  await scrollTo(1000);
  await scrollTo(top);
  await expect.poll(() => place().bottom).toBe(WINDOW);
  for (const height of [1600, 900]) {
    form().style.height = `${height}px`;
    // The ResizeObserver reports only while a frame is drawn. A poll would be content with the
    // position from before that.
    await drawn();
    // With 1600 px the limit becomes min(-200, 800 - 1600) = -800, with 900 px min(-200, -100) =
    // -200. Neither forces the top away from -200.
    expect(place().top).toBe(WINDOW - 1000);
  }
});

test("a field that is out of sight comes into sight with the focus", async () => {
  await scrollTo(1500);
  const first = page.getByRole("textbox", { name: "First" });
  // The field is at the top of the form and so above the window. The focus makes release() drop
  // the limits, without which scrolling could not bring it into sight.
  (first.element() as HTMLElement).focus();
  await expect.poll(() => first.element().getBoundingClientRect().top).toBeGreaterThanOrEqual(0);
});

test("the first jump down the page finds the form in its place, before any script has heard of it", async () => {
  await drawn();
  // Not scrollTo() from above, which waits for the event: the position is read before follow() has
  // run, so only the limit set on mounting can have held the form.
  window.scrollTo({ top: 1500, behavior: "instant" });
  expect(place().bottom).toBe(WINDOW);
  await drawn();
  expect(place().bottom).toBe(WINDOW);
});

test("scrolling to the end makes the page no longer, which would move what is about to be pressed there", async () => {
  const panel = document.createElement("div");
  // The height now comes from the content, whose lower margin offsetHeight may leave out. The room
  // that the form needs can then be larger than what is measured.
  Object.assign(panel.style, { height: "1000px", marginBottom: "16px" });
  form().replaceChildren(panel);
  form().style.height = "";
  const { scrollHeight } = document.documentElement;
  // Going to the end and back twice makes the direction turn each time, so that the limits are set
  // anew. A top of scrollHeight is more than the page can scroll, and the browser stops at the
  // end.
  for (const top of [3000, scrollHeight, 3100, scrollHeight]) {
    await scrollTo(top);
    await drawn();
    expect(document.documentElement.scrollHeight).toBe(scrollHeight);
  }
});

test("on paper the form follows the referral in its full width, wherever it stood on the screen", async () => {
  await scrollTo(3000);
  // Turning upwards leaves both a place and a limit for the lower edge on the elements, which must
  // not count on paper.
  await scrollTo(2000);
  await expect.poll(() => place().top).toBeGreaterThan(0);
  const referral = form().parentElement?.previousElementSibling as Element;
  await cdp().send("Emulation.setEmulatedMedia", { media: "print" });
  try {
    await expect.poll(() => place().top).toBe(referral.getBoundingClientRect().bottom);
    expect(form().offsetWidth).toBe(document.body.clientWidth);
  } finally {
    // The emulated medium belongs to the page and not to this test, so it is reset even when an
    // expectation fails.
    await cdp().send("Emulation.setEmulatedMedia", { media: "" });
  }
});
