import type { Upload } from "../../fields";
import { randomToken } from "../secrets";
import type { StoredFile } from "./folders";

type DownloadLink = { p?: string; virusCheckStatus?: "Checking" | "VirusFound" | "VirusFree" };

/** A file that holds this text stands for one with a virus. */
export const INFECTION = "THIS FILE STANDS FOR AN INFECTED ONE";

export const isInfected = ({ bytes }: Upload) => bytes.includes(INFECTION);

/** How often it is still going on when it is asked for. */
const UNFINISHED_ANSWERS = 2;

const SHOWN_FOR = 60 * 60_000;

/** Files leave the server once they were looked at for viruses, each time by a token of its own. */
export class Downloads {
  /** How often each check was asked for. */
  readonly #asked = new Map<string, number>();
  readonly #offered = new Map<string, { upload: Upload; until: number }>();

  /** `key` names what is asked for: the same files are looked at once. */
  check(key: string, uploads: Upload[]): DownloadLink["virusCheckStatus"] {
    if (uploads.some(isInfected)) return "VirusFound";
    const asked = (this.#asked.get(key) ?? 0) + 1;
    this.#asked.set(key, asked);
    return asked > UNFINISHED_ANSWERS ? "VirusFree" : "Checking";
  }

  offer(key: string, uploads: Upload[], download: () => Upload): DownloadLink {
    const virusCheckStatus = this.check(key, uploads);
    if (virusCheckStatus !== "VirusFree") return { virusCheckStatus };
    return { p: this.keep(download()) };
  }

  offerFile({ record, upload }: StoredFile): DownloadLink {
    return this.offer(`file ${record.id}`, [upload], () => upload);
  }

  /** Until it is taken; answers the token for that. */
  keep(upload: Upload): string {
    const token = randomToken();
    this.#offered.set(token, { upload, until: Number.POSITIVE_INFINITY });
    return token;
  }

  /** What is looked at stays for an hour: to save it, the browser's own reader asks again. */
  take(token: string, forView = false): Upload | undefined {
    const offer = this.#offered.get(token);
    if (offer && forView) offer.until = Math.min(offer.until, Date.now() + SHOWN_FOR);
    else this.#offered.delete(token);
    return offer && Date.now() < offer.until ? offer.upload : undefined;
  }
}
