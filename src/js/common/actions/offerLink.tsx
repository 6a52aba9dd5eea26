import { phoneShell } from "../../platform/phoneShell";
import { TextLink } from "../components/controls/TextLink";
import { openBrowser } from "../utils/detectBroswer";
import { closeNotice, notify } from "./notify";

const LINK_SECONDS = 12;

type OfferedPage = {
  address: string;
  target?: "_system";
  /** What follows "Click here". */
  ready: string;
  /** Of the notice whose place the link takes. */
  key?: string;
};

/** Shows a link for a while: a window that a click opens is refused by no browser. */
export async function offerLink({ address, target, ready, key = ready }: OfferedPage): Promise<void> {
  function open(): void {
    openBrowser(address, target);
    closeNotice(key);
  }
  const link = (
    <>
      <TextLink onClick={open}>Click here</TextLink> {ready}
    </>
  );
  await notify("info", link, { key, seconds: LINK_SECONDS });
}

/**
 * For what the server had to be asked about first. Safari refuses every window that opens after an answer, other
 * browsers one that opens long after the click.
 */
export async function openOrOffer(page: OfferedPage): Promise<void> {
  // The phone application refuses nothing, and has no window to give back.
  if (!openBrowser(page.address, page.target) && !phoneShell()?.openInApp) await offerLink(page);
}
