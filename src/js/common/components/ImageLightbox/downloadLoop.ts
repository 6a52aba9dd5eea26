import { browserBoxes } from "../../../platform/browserBoxes";
import { ifRefused } from "../../actions/lostAnswers";
import type { PatientProof } from "../../utils/files/fileAddresses";
import { offerDownload } from "../../utils/files/offerDownload";
import type { DownloadLink } from "../../utils/server/awaitToken";
import { formEncode } from "../../utils/server/formEncode";
import { http } from "../../utils/server/http";

export const FILE_TEXTS = {
  preparing: "Preparing file...",
  checking: "Checking file for virus...",
  infected: "The file contains a computer virus. It has already been quarantined.",
};

export const notDownloaded = ifRefused("You do not have permission to download the file");

/** Where the server gives a file out for a token: to keep, or to look at. */
export function downloadAddress(token: string, { code, dateOfBirth }: PatientProof, forView = false): string {
  const isPatient = Boolean(code && dateOfBirth);
  const fields = {
    ...(forView && { forView, inline: true }),
    p: token,
    ...(isPatient && { code, dateOfBirth }),
  };
  return `/consultation/patientFileDownload${isPatient ? "ForPatient" : ""}?${formEncode(fields)}`;
}

/** Has the file checked and then offers it to the user, also when the viewer has been closed. */
export async function downloadLoop(downloadSrc: string | undefined, proof: PatientProof): Promise<void> {
  if (!downloadSrc) return;
  try {
    await offerDownload({
      texts: { ...FILE_TEXTS, ready: "to download the file" },
      request: () => http.get<DownloadLink>(downloadSrc),
      addressOf: (token) => downloadAddress(token, proof),
    });
  } catch (error) {
    refuseDownload(error);
  }
}

/** `alert` opens the application's own dialog. */
export const refuseDownload = (error: unknown): void => browserBoxes().alert(notDownloaded(error) ?? "");
