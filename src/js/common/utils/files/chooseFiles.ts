import type { CaptureHint } from "./captureModes";

export type FileChoice = { capture?: CaptureHint; multiple?: boolean };

/** Files that the user chooses from the device; none when they give up. Browsers allow it only after a click. */
export function chooseFiles(accept: string, { capture, multiple = true }: FileChoice = {}): Promise<File[]> {
  return new Promise((resolve) => {
    const input = Object.assign(document.createElement("input"), {
      type: "file",
      multiple,
      hidden: true,
      accept,
    });
    if (capture) input.setAttribute("capture", capture);
    function finish(): void {
      input.remove();
      resolve([...(input.files ?? [])]);
    }
    input.addEventListener("change", finish);
    input.addEventListener("cancel", finish);
    document.body.append(input);
    input.click();
  });
}
