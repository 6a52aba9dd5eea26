import { type ReactElement, useEffect, useState } from "react";
import { placeOnScreen } from "../../actions/placeOnScreen";
import { awaitToken, type DownloadLink } from "../../utils/awaitToken";
import { http } from "../../utils/http";
import { SERVER_ADDRESS } from "../../utils/settings";
import { ClickToDownload } from "./ClickToDownload";
import { downloadAddress, FILE_TEXTS, type PatientProof, refuseDownload } from "./downloadLoop";
import classes from "./Media.module.css";

const claimNotice = placeOnScreen();

type PdfLightboxProps = PatientProof & { downloadSrc?: string; imageSrc: string };

/** A document in the browser's own reader, as soon as the server has checked it. */
export function PdfLightbox({ downloadSrc, code, dateOfBirth, imageSrc }: PdfLightboxProps): ReactElement {
  const [viewAddress, setViewAddress] = useState<string>();
  useEffect(() => {
    if (!downloadSrc) return;
    let isShown = true;
    const show = (token: string | undefined): void => {
      if (isShown && token) setViewAddress(SERVER_ADDRESS + downloadAddress(token, { code, dateOfBirth }, true));
    };
    const refuse = (): void => {
      if (!isShown) return;
      setViewAddress(undefined);
      refuseDownload();
    };
    awaitToken({
      noticeKey: "openLoop",
      texts: FILE_TEXTS,
      request: () => http.get<DownloadLink>(downloadSrc),
      isWanted: claimNotice(),
    }).then(show, refuse);
    return () => {
      isShown = false;
    };
  }, [downloadSrc, code, dateOfBirth]);

  if (!viewAddress) {
    return (
      <ClickToDownload label="Loading file">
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
