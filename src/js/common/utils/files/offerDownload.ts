import { closeNotice } from "../../actions/notify";
import { offerLink } from "../../actions/offerLink";
import { placeOnScreen } from "../../actions/placeOnScreen";
import { awaitToken, type DownloadLink, type WaitingTexts } from "../server/awaitToken";
import { SERVER_ADDRESS } from "../server/settings";

export const DOWNLOAD_LOOP_KEY = "downloadLoop";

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
  const address = SERVER_ADDRESS + addressOf(token);
  await offerLink({ address, target: "_system", ready: texts.ready, key: DOWNLOAD_LOOP_KEY });
}

/** For a screen that has gone on to another file; the download itself goes on, too. */
export const clearDownloadNotice = (): Promise<void> => closeNotice(DOWNLOAD_LOOP_KEY);
