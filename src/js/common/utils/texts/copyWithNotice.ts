import { browserBoxes } from "../../../platform/browserBoxes";
import { copyShortcut, copyText } from "../../../platform/clipboard";
import { notify } from "../../actions/notify";

/** Says that the text is copied only when the copy was accepted. Otherwise the user gets it to copy by hand. */
export async function copyWithNotice(text: string, notice: string): Promise<void> {
  if (await copyText(text)) await notify("success", notice);
  else browserBoxes().prompt(`Press ${copyShortcut()} to copy`, text);
}
