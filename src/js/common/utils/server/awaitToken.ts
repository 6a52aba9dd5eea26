import { closeNotice, notify } from "../../actions/notify";

/** What the server says of a file that is asked for: the token of one download, or why there is none. */
export type DownloadLink = { p?: string; virusCheckStatus?: string };

export type WaitingTexts = { preparing: string; checking: string; infected: string };

type TokenRequest = {
  /** Where the notices stand: a new one takes the place of the one before. */
  noticeKey: string;
  texts: WaitingTexts;
  request: () => Promise<DownloadLink>;
  /** False once another request has taken over, whose notices these must not replace. */
  isWanted: () => boolean;
};

const RETRY_DELAY = 3000;

/** Asks until the server has looked for viruses, however long that takes, and tells the user how it stands. */
export async function awaitToken({ noticeKey, texts, request, isWanted }: TokenRequest): Promise<string | undefined> {
  while (isWanted()) {
    notify("loading", texts.preparing, { key: noticeKey });
    const answer = await request().catch((error: unknown) => {
      if (isWanted()) closeNotice(noticeKey);
      throw error;
    });
    if (!isWanted()) return undefined;
    if (answer.p || answer.virusCheckStatus !== "Checking") {
      if (!answer.p && answer.virusCheckStatus === "VirusFound") notify("error", texts.infected, { key: noticeKey });
      else closeNotice(noticeKey);
      return answer.p;
    }
    // In the notice that stands there, which would flicker if it were closed first.
    notify("loading", texts.checking, { key: noticeKey });
    await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY));
  }
  return undefined;
}
