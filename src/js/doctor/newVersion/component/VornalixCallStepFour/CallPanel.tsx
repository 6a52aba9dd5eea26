/*
 * Offers a call to the service's line, by a button or by a number and PIN to dial. The button and
 * a press on the number both end in call(), which chooses between a browser call, the telephone
 * link and the help text. Files that the service asked for come first: while missingFiles reports
 * some, the list shows neither number nor PIN, and call() only explains.
 */
import type { MouseEvent, ReactElement, ReactNode } from "react";
import { UIActions } from "../../../../common/actions/UIActions";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { TextLink } from "../../../../common/components/controls/TextLink";
import type { CaseRecord } from "../../../../common/records/cases/CaseRecord";
import type { NewCall } from "../../../../common/records/cases/NewCall";
import { openBrowser } from "../../../../common/utils/detectBroswer";
import { isApp } from "../../../../common/utils/screen/device";
import { classNames } from "../../../../common/utils/screen/styled";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { CallButton } from "../../../components/calls/CallButton";
import { pinInGroups } from "../../../utils/pinInGroups";
import { missingFiles, wantedFiles } from "../../../utils/wantedFiles";
import livecall from "../livecall.module.css";
import { VOIP_HELP } from "./VOIP_HELP";
import classes from "./VornalixCallStepFour.module.css";

type CallPanelProps = {
  newCall: Persistent<NewCall>;
  pendingCall: Persistent<CaseRecord>;
  supportsVoIP: boolean;
  dispatch: Dispatch;
  onMakeVoIPCall: () => void;
};

/** Such a screen is taken for a telephone's. */
const isNarrow = (): boolean => !window.matchMedia("(min-width: 800px)").matches;

/** The two ways to the service's line: from the browser, or with a telephone and the case's PIN. */
export function CallPanel({
  newCall,
  pendingCall,
  supportsVoIP,
  dispatch,
  onMakeVoIPCall,
}: CallPanelProps): ReactElement {
  // Missing values become empty texts, so the panel can still be drawn. Spaces stay in the number
  // on screen and are taken out for the link only: "01 23 45" with PIN 678 gives tel:012345,678.
  const number = pendingCall.get("inboundPhoneNumber") ?? "";
  const pin = pendingCall.get("pin") ?? "";
  // The comma makes the telephone wait before it keys the PIN.
  const telephoneLink = `tel:${number.replace(/\s/g, "")},${pin}`;
  const wanted = wantedFiles(newCall);
  // Readiness hangs on missingFiles alone; what wantedFiles returns is only shown as the first
  // item of the list.
  const isReady = !missingFiles(newCall);

  function explain(): void {
    dispatch(
      UIActions.Actions.ShowAlert({ title: "Vornalix Call", message: VOIP_HELP(number), numberMingling: false }),
    );
  }
  // The first match wins. VoIP is preferred even on a narrow screen; without it, a window 600
  // pixels wide opens the telephone link, while one of 800 gets the help, as does any case that is
  // not ready.
  function call(): void {
    if (isReady && supportsVoIP) onMakeVoIPCall();
    else if (isReady && isNarrow()) openBrowser(telephoneLink, isApp() ? "_system" : "_blank");
    else explain();
  }
  // Keeps the browser from following the tel: link by itself, so that a press on the number obeys
  // the same choice as the button.
  function followNumber(event: MouseEvent): void {
    event.preventDefault();
    event.stopPropagation();
    call();
  }

  return (
    <div className={livecall.ways}>
      <CallButton
        icon={newCall.get("isBookingCall") ? "date_range" : "phone_in_talk"}
        label="Call Direct"
        active={isReady && supportsVoIP}
        note="VoIP ready"
        onClick={call}
      />
      <div className={classes.landline}>
        <h2>Want to use a landline?</h2>
        <ol className={livecall.callActions}>
          {wanted && <li>{wanted}</li>}
          <DiallingItem isReady={isReady} instruction="Please dial the number">
            <a className={classes.number} href={telephoneLink} onClick={followNumber}>
              {number}
            </a>
          </DiallingItem>
          <DiallingItem isReady={isReady} instruction="Enter one time PIN number">
            <strong className={classNames(classes.number, "selectable-text")}>{pinInGroups(pin)}</strong>
          </DiallingItem>
        </ol>
        <p className={classes.help}>
          <MaterialIcon name="help_outline" />
          <TextLink onClick={explain}>
            More<span className="visually-hidden"> about calls</span>
          </TextLink>
        </p>
      </div>
    </div>
  );
}

type DiallingItemProps = { isReady: boolean; instruction: string; children: ReactNode };

/** Nobody should dial before the specialist can see what the service asked for. */
function DiallingItem({ isReady, instruction, children }: DiallingItemProps): ReactElement {
  // The instruction stays in place either way. The number or PIN is left out of the document until
  // the case is ready, not merely greyed.
  return (
    <li aria-disabled={!isReady}>
      <div>
        {instruction}
        {isReady && children}
      </div>
    </li>
  );
}
