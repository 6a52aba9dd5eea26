/*
 * Fetches a token for a PDF and then shows the document in an iframe; until there is an address,
 * the file's picture stands there with a label on how far things are. The effect starts over when
 * the file or the patient's proof changes, and its cleanup closes the notice. Whether an answer
 * may still change the screen is asked of `isWanted`.
 */
import { type ReactElement, useEffect, useState } from "react";
import { closeNotice } from "../../actions/notify";
import { placeOnScreen } from "../../actions/placeOnScreen";
import type { PatientProof } from "../../utils/files/fileAddresses";
import { awaitToken, type DownloadLink } from "../../utils/server/awaitToken";
import { http } from "../../utils/server/http";
import { SERVER_ADDRESS } from "../../utils/server/settings";
import { ClickToDownload } from "./ClickToDownload";
import { downloadAddress, FILE_TEXTS, notDownloaded, refuseDownload } from "./downloadLoop";
import classes from "./Media.module.css";

const NOTICE_KEY = "openLoop";

/**
 * Made once for the module, so that all copies of this component draw their claims from the same
 * place.
 */
const claimNotice = placeOnScreen();

type PdfLightboxProps = PatientProof & { downloadSrc?: string; imageSrc: string };

/** A document in the browser's own reader, as soon as the server has checked it. */
export function PdfLightbox({ downloadSrc, code, dateOfBirth, imageSrc }: PdfLightboxProps): ReactElement {
  const [viewAddress, setViewAddress] = useState<string>();
  const [standing, setStanding] = useState("Loading file");
  useEffect(() => {
    if (!downloadSrc) return;
    const isWanted = claimNotice();
    // Without a token no address is set, and the picture stays with its label.
    const show = (token: string | undefined): void => {
      if (token) setViewAddress(SERVER_ADDRESS + downloadAddress(token, { code, dateOfBirth }, true));
    };
    // A failure nobody waits for is dropped before it can change the label or open an alert.
    const refuse = (error: unknown): void => {
      if (!isWanted()) return;
      // State outlives a change of props, so an address set for an earlier file may still be here
      // and would hide the label.
      setViewAddress(undefined);
      setStanding(notDownloaded(error) ?? "");
      refuseDownload(error);
    };
    const request = async (): Promise<DownloadLink> => {
      const link = await http.get<DownloadLink>(downloadSrc);
      // Its notice passes; the file never comes.
      if (link.virusCheckStatus === "VirusFound" && isWanted()) setStanding(FILE_TEXTS.infected);
      return link;
    };
    awaitToken({ noticeKey: NOTICE_KEY, texts: FILE_TEXTS, request, isWanted }).then(show, refuse);
    return () => {
      // Nobody waits for this document any more.
      claimNotice();
      closeNotice(NOTICE_KEY);
    };
  }, [downloadSrc, code, dateOfBirth]);

  if (!viewAddress) {
    return (
      <ClickToDownload label={standing}>
        <img className="ril-image-current" src={imageSrc} width={160} height={160} alt="" draggable={false} />
      </ClickToDownload>
    );
  }
  return (
    <div className={classes.document}>
      <iframe title="Document" src={viewAddress} />
    </div>
  );
}
