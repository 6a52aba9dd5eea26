/*
 * Two checks for a case about to be sent, with the notices they raise. One adds up the file sizes
 * and stops a case that is too large for an external service; the other lists files of unsupported
 * types and lets the referrer decide. They report differently: the first returns true when the
 * caller must stop, while the second is given the sending itself as a callback and runs it or
 * leaves it.
 */
import type { ReactElement, ReactNode } from "react";
import { confirmed } from "../../../../common/actions/confirmed";
import { UIActions } from "../../../../common/actions/UIActions";
import type { NewCall } from "../../../../common/records/cases/NewCall";
import { SUPPORTED_FILE } from "../../../../common/utils/filesCheck";
import { openLinkOutside } from "../../../../common/utils/pages/openLinkOutside";
import { ERS_FILE_TYPES_ADDRESS, LARGE_FILE_TRANSFER_ADDRESS } from "../../../../common/utils/server/settings";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { agreedInTime } from "../../../actions/agreedInTime";
import { chosenService } from "../../../utils/chosenService";
import { filesOf } from "../../../utils/wantedFiles";
import classes from "./VornalixMailStepFive.module.css";

/**
 * In bytes this is 28,311,552. The notice below has "27MB" in its text, so the two have to change
 * together.
 */
const LARGEST_EMAIL = 27 * 1024 * 1024;

/** A provider outside Vornalix gets the case by e-mail, files and all. Says so when that cannot work. */
export function isTooLargeToSend(newCall: Persistent<NewCall>, dispatch: Dispatch): boolean {
  // A file without a known size adds nothing to the sum.
  const size = filesOf(newCall).reduce((sum, file) => sum + (file.size ?? 0), 0);
  // The limit itself still passes: files of 20 MB and 7 MB may go, one byte more may not. With no
  // chosen service, or one that isn't external, size doesn't matter.
  if (!chosenService(newCall)?.get("isExternalHospital") || size <= LARGEST_EMAIL) return false;
  const message = (
    <Notice>
      This email exceeds the maximum attachment size for NHSmail of 27MB and will not be sent. If you need to send a
      larger file, please use the NHSmail{" "}
      <OutsideLink to={LARGE_FILE_TRANSFER_ADDRESS}>Large File Transfer service.</OutsideLink> This will allow you to
      send up to 5GB.
    </Notice>
  );
  // There is nothing to decide here, so the dialog is only to be acknowledged.
  const notice = { message, modalBsSize: "lg", hideCancel: true, okLabel: "OK", okStyle: "danger" } as const;
  dispatch(UIActions.Actions.ShowConfirmation(notice));
  return true;
}

/** Goes on at once, or after the referrer has seen which files the e-Referral Service would not take. */
export async function sendDespiteFileTypes(
  newCall: Persistent<NewCall>,
  dispatch: Dispatch,
  send: () => void,
): Promise<void> {
  const refused = filesOf(newCall).filter(({ extension }) => !SUPPORTED_FILE.includes(extension));
  // This also covers a case without files, which goes out with no question asked.
  if (refused.length === 0) {
    send();
    return;
  }
  const message = (
    <Notice>
      <p>
        The following {refused.length > 1 ? "files" : "file"} added to the case are not compatible with eRS:{"  "}
      </p>
      {refused.map(({ id, fileName, name }, index) => (
        <div key={id}>
          {index + 1}. {fileName ?? name}
        </div>
      ))}
      <p>
        <OutsideLink to={ERS_FILE_TYPES_ADDRESS}>Please see the list of compatible file types.</OutsideLink>
      </p>
      <p>
        Although you can continue to submit the case via Vornalix, if this case is converted into a referral via eRS by
        the receiving organisation, then their booking team will have to resolve the case manually. Therefore, if
        possible, exchange the above files with versions that are compatible with eRS.
      </p>
    </Notice>
  );
  const question = { title: "Please Note", message, cancelLabel: "Cancel", okLabel: "Continue" };
  // Unless the answer is yes, the function ends without calling send, and its promise resolves all
  // the same.
  if (await agreedInTime({ dispatch }, newCall.get("id"), () => confirmed({ dispatch }, question))) send();
}

const Notice = ({ children }: { children: ReactNode }): ReactElement => (
  <div className={classes.notice}>{children}</div>
);

/** What is written on the page must not be left for it. */
const OutsideLink = ({ to, children }: { to: string; children: string }): ReactElement => (
  <a href={to} target="_blank" rel="noreferrer" onClick={openLinkOutside}>
    {children}
  </a>
);
