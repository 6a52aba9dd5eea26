import { placeOnScreen } from "../../actions/placeOnScreen";
import { TextLink } from "../../components/controls/TextLink";
import { openBrowser } from "../detectBroswer";
import { awaitToken, clearNotice, type DownloadLink, type WaitingTexts } from "../server/awaitToken";
import { SERVER_ADDRESS } from "../server/settings";

export const DOWNLOAD_LOOP_KEY = "downloadLoop";

const LINK_SECONDS = 12;

/** All downloads speak in one place. */
const claimNotice = placeOnScreen();

type Download = {
  texts: WaitingTexts & { ready: string };
  request: () => Promise<DownloadLink>;
  /** On the server, for the token that it gave. */
  addressOf: (token: string) => string;
};

/** Shows a link as soon as the server lets the file go. It goes on when the screen that started it has gone. */
export async function offerDownload({ texts, request, addressOf }: Download): Promise<void> {
  const token = await awaitToken({ noticeKey: DOWNLOAD_LOOP_KEY, texts, request, isWanted: claimNotice() });
  if (!token) return;
  const { message } = await import("../../toasts");
  function open(): void {
    openBrowser(SERVER_ADDRESS + addressOf(token as string), "_system");
    message.destroy(DOWNLOAD_LOOP_KEY);
  }
  message.info({
    key: DOWNLOAD_LOOP_KEY,
    duration: LINK_SECONDS,
    content: (
      <>
        <TextLink onClick={open}>Click here</TextLink> {texts.ready}
      </>
    ),
  });
}

/** For a screen that has gone on to another file; the download itself goes on, too. */
export const clearDownloadNotice = (): Promise<void> => clearNotice(DOWNLOAD_LOOP_KEY);
