import type { Locator } from "@playwright/test";

/** One colour each, drawn in the page. */
export async function dropPictures(zone: Locator, colours: string[]): Promise<void> {
  // What covers the page while it is busy stops a hand, but not what is dropped from within.
  await zone.hover();
  await zone.evaluate(async (element, names) => {
    const dataTransfer = new DataTransfer();
    for (const name of names) {
      const canvas = document.createElement("canvas");
      [canvas.width, canvas.height] = [300, 200];
      const context = canvas.getContext("2d");
      if (context) context.fillStyle = name;
      context?.fillRect(0, 0, canvas.width, canvas.height);
      const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve));
      if (blob) dataTransfer.items.add(new File([blob], `${name}.png`, { type: "image/png" }));
    }
    for (const type of ["dragover", "drop"]) {
      element.dispatchEvent(new DragEvent(type, { dataTransfer, bubbles: true, cancelable: true }));
    }
  }, colours);
}
