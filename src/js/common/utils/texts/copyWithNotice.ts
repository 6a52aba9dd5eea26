import { browserBoxes } from "../../../platform/browserBoxes";
import { copyShortcut, copyText } from "../../../platform/clipboard";

/** Says that the text is copied only when the copy was accepted. Otherwise the user gets it to copy by hand. */
export async function copyWithNotice(text: string, notice: string): Promise<void> {
  if (!(await copyText(text))) {
    browserBoxes().prompt(`Press ${copyShortcut()} to copy`, text);
    return;
  }
  const { message } = await import("../../toasts");
  message.success(notice);
}
