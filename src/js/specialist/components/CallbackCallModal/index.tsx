/*
 * Shows a claimed call-back with the number to dial, the PIN to enter and the case's attachments.
 * The case comes in as a persistent record, is turned into a plain object for the banner and the
 * dialling, and stays persistent for the folder. Dialling goes either through a tel: address or
 * through a VoIP action, depending on what the device supports. Closing gives the case back, so it
 * is confirmed first.
 */
import { Button } from "antd";
import { type ReactElement, useMemo, useState } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import { TextLink } from "../../../common/components/controls/TextLink";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { PatientFolder } from "../../../common/components/PatientFolder";
import { CasePatientBanner } from "../../../common/components/patients/CasePatientBanner";
import { PatientInfoHeader } from "../../../common/components/patients/PatientInfoHeader";
import type { StoreProps } from "../../../common/immutable-store";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { openBrowser } from "../../../common/utils/detectBroswer";
import { isApp } from "../../../common/utils/screen/device";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { pinInGroups } from "../../../doctor/utils/pinInGroups";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { SpecialistState } from "../../store";
import classes from "./CallbackCallModal.module.css";

/**
 * The modal expects a claimed case to be there already; its parent decides when it is shown.
 */
type CallbackCallModalProps = StoreProps<SpecialistState> & {
  callback: Persistent<CaseRecord>;
  /** The call can be placed from this computer. */
  supportsVoIP: boolean;
};

const RELEASE = {
  title: "Release Call Back",
  message: "Are you sure you want to release this Call Back case to the shared inbox?",
};

/** How the specialist reaches the referrer: through the service's own line, which asks for the case's PIN. */
export function CallbackCallModal({ callback, supportsVoIP, store, dispatch }: CallbackCallModalProps): ReactElement {
  // Converted again only when the persistent record itself changes, so the plain object keeps its
  // identity between other renders.
  const call = useMemo(() => plain<CaseRecord>(callback), [callback]);
  // The defaults let the dialog render when the case has no number or PIN yet.
  const { id, inboundPhoneNumber = "", pin = "" } = call;

  // Serves both the title's close button and the dialog's dismissal, so neither way out skips the
  // question. Answered with no, nothing is dispatched and the dialog stays.
  async function close(): Promise<void> {
    if (await confirmed({ dispatch }, RELEASE)) dispatch(LiveCallActions.Actions.CancelClaimedCallback(id));
  }

  // The PIN is not dialled here but shown as a prompt, so "123456" reads "Enter 123 456 when
  // prompted".
  function callFromComputer(): void {
    dispatch(VoIPActions.Actions.MakeVoIPCall({ prompt: `Enter ${pinInGroups(pin)} when prompted` }));
  }

  // Spaces are stripped from the number: "0300 123 4567" with PIN 123456 gives
  // "tel:03001234567,123456". In the app the address is opened with the target "_system",
  // elsewhere with "_blank".
  function dial(): void {
    // The comma is a pause: the line answers before it asks for the PIN.
    openBrowser(`tel:${inboundPhoneNumber.replace(/\s/g, "")},${pin}`, isApp() ? "_system" : "_blank");
  }

  return (
    <Dialog
      title={<DialogTitle onClose={close}>Responding to a Call Back request</DialogTitle>}
      onDismiss={close}
      onlyByKey
      noBackdrop
    >
      <PatientInfoHeader>
        <CasePatientBanner call={call} dispatch={dispatch} />
      </PatientInfoHeader>
      {isApp() && (
        <Button danger type="primary" size="large" block onClick={dial}>
          Start Call Back <i className="fa fa-phone" aria-hidden="true" />
        </Button>
      )}
      <ol className={classes.steps}>
        <li>
          {isApp() && <p>Or if using a landline,</p>}
          <h3>{isApp() ? "please dial the number" : "Please dial the number"}</h3>
          <TextLink className={classes.number} onClick={supportsVoIP ? callFromComputer : dial}>
            {inboundPhoneNumber}
          </TextLink>
          {supportsVoIP && (
            <p>
              {" or "}
              <TextLink onClick={callFromComputer}>call with your computer</TextLink>
            </p>
          )}
        </li>
        <li>
          <h3>Enter one time PIN number</h3>
          <span className={classes.number}>{pinInGroups(pin)}</span>
        </li>
      </ol>
      <Attachments callback={callback} store={store} dispatch={dispatch} />
    </Dialog>
  );
}

function Attachments({
  callback,
  ...props
}: StoreProps<SpecialistState> & Pick<CallbackCallModalProps, "callback">): ReactElement | null {
  // The id of the file that is open, or null. It lives here and not in the store, so it is lost
  // when the panel unmounts.
  const [showLightbox, setShowLightbox] = useState<Id | null>(null);
  const folder = callback.get("folder");
  // Without files there is no panel at all. The check has to follow useState, since hooks must run
  // in the same order on every render.
  if (!folder?.get("files")?.size) return null;

  function open(_folderId: Id, fileId: Id): void {
    // Setting the state does not change showLightbox within this call, so the comparison below
    // still sees the previous selection. From null to file 2 nothing is refreshed; from 2 to 2 the
    // case is.
    setShowLightbox(fileId);
    // Selected again, it has just been flagged as sensitive.
    if (isSameId(fileId, showLightbox)) props.dispatch(LiveCallActions.Actions.RefreshLiveCall());
  }
  return (
    <DashboardPanel title="Attachments" collapsible>
      <PatientFolder
        {...props}
        folder={folder.set("specialistSelectedFileId", showLightbox)}
        mode="specialist"
        readOnly
        noBorder
        masked={callback.get("masked")}
        showLightbox={showLightbox ?? false}
        onSelectFile={open}
        onDeselectFile={() => setShowLightbox(null)}
      />
    </DashboardPanel>
  );
}
