/*
 * Renders dialogs and notices, switches the browser to print media and checks which texts would
 * reach the paper. Each dialog case stands over the same page text, so that a test also notices
 * when the page shows through or is wrongly hidden. The media setting belongs to the browser page
 * and outlives a test unless it is reset.
 */
import type {} from "@vitest/browser-playwright";
import type { ReactElement } from "react";
import { afterEach, expect, test } from "vitest";
import { cdp, page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { closeNotice, notify } from "../../actions/notify";
import { LightboxLayer } from "../ImageLightbox/LightboxLayer";
import { Dialog } from "./Dialog";
import { MaximisedModal } from "./MaximisedModal";

/**
 * An empty string ends the emulation.
 */
const emulate = (media: string) => cdp().send("Emulation.setEmulatedMedia", { media });

// Runs after a failed test as well, so print media can't leak into the next one.
afterEach(async () => void (await emulate("")));

/**
 * Taller than a window, so its last line is reachable only if the dialog grows with its content on
 * paper.
 */
const letter = (
  <>
    <div style={{ height: 5000 }}>The letter</div>
    <p>Its end</p>
  </>
);
const picture = (
  <LightboxLayer onAfterOpen={() => {}}>
    <p>The picture</p>
  </LightboxLayer>
);

const CASES: { what: string; dialog: ReactElement; texts: string[] }[] = [
  { what: "a dialog", dialog: <Dialog title="Letter">{letter}</Dialog>, texts: ["The letter", "Its end"] },
  {
    what: "one that fills the window",
    dialog: <MaximisedModal show>{letter}</MaximisedModal>,
    texts: ["The letter", "Its end"],
  },
  {
    what: "a picture that a dialog has opened",
    dialog: <Dialog title="Notes">The notes{picture}</Dialog>,
    texts: ["The picture"],
  },
  {
    what: "the page, with what leaves it in sight",
    dialog: (
      <Dialog title="Call" noBackdrop>
        The call
      </Dialog>
    ),
    texts: ["The list", "The call"],
  },
];

test.each(CASES)("on paper there is only $what", async ({ dialog, texts }) => {
  await render(
    <>
      <p>The list</p>
      {dialog}
    </>,
  );
  await emulate("print");
  // In the order in which the cases list their texts, since filtering keeps it and the comparison
  // minds it.
  const all = ["The list", "The letter", "Its end", "The notes", "The picture", "The call"];
  const onPaper = () =>
    all.filter((text) => {
      // A text that the case doesn't render gives undefined here and drops out.
      const [element] = page.getByText(text).elements();
      // What can be scrolled to in a box of its own is lost on paper.
      return element?.checkVisibility() && element.getBoundingClientRect().top < document.documentElement.scrollHeight;
    });
  await expect.poll(onPaper).toEqual(texts);
});

test.each([
  ["corner", "bottomLeft"],
  ["middle", undefined],
] as const)("a notice in the %s stays off the paper: it may name another patient", async (_where, corner) => {
  await notify("warning", "About Ann BELL", { corner, key: "bell", seconds: 60 });
  const notice = page.getByText("About Ann BELL");
  await expect.element(notice).toBeVisible();
  await emulate("print");
  await expect.element(notice).not.toBeVisible();
  // Back on the screen the notice must show again, which proves that print hid it and not that it
  // had closed.
  await emulate("");
  await expect.element(notice).toBeVisible();
  await closeNotice("bell");
});
