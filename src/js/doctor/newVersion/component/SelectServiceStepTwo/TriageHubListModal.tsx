/*
 * Shows the triage hubs of one chosen pathway in a dialog, below the patient and the path that led
 * there. It keeps no state: a hub, the navigator and closing are each reported to the parent,
 * which decides what happens next. Each hub is drawn by a tile that knows only its own data and a
 * callback already bound to it.
 */
import { Button } from "antd";
import type { CSSProperties, ReactElement } from "react";
import { Html } from "../../../../common/components/controls/Html";
import { TextLink } from "../../../../common/components/controls/TextLink";
import { Dialog, FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import { PatientInfoInline } from "../../../../common/components/patients/PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "../../../../common/components/patients/PatientInfoHeader";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import type { TriageHubOffer } from "../../../../common/records/services/ServiceOffer";
import { pictureAddress } from "../../../../common/utils/files/fileAddresses";
import { openLinkOutside } from "../../../../common/utils/pages/openLinkOutside";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { cleanHtml } from "../../../../common/utils/texts/cleanHtml";
import { hasNavigator } from "../../../components/PathwayNavigator/hasNavigator";
import { SpecialityIcon } from "../SpecialityIcon";
import classes from "./TriageHubListModal.module.css";
import type { PathwayChoice } from "./useServiceChoice";

type TriageHubListModalProps = {
  choice: PathwayChoice;
  /**
   * Without a patient the header is left out, and the list works all the same.
   */
  patient?: Persistent<PdsPatient> | null;
  /**
   * Holds the Back button and changes its label while something is running. The tiles don't look
   * at it.
   */
  busy: boolean;
  dispatch: Dispatch;
  /**
   * The dialog doesn't close itself after a choice; it stays until the parent stops rendering it.
   */
  onChoose: (triageHub: TriageHubOffer) => void;
  onShowNavigator: () => void;
  onClose: () => void;
};

/** The triage hubs of a pathway, to choose one from. */
export function TriageHubListModal({
  choice: { service, pathway },
  patient,
  busy,
  dispatch,
  onChoose,
  onShowNavigator,
  onClose,
}: TriageHubListModalProps): ReactElement {
  // The link to the navigator appears only for pathways that hasNavigator accepts. The pathway's
  // picture has an empty alt text because the name stands right beside it. A pathway whose
  // triageHubs is null gives an empty list.
  return (
    <Dialog
      size="lg"
      title={`Triage hubs of ${pathway.name}`}
      hideTitle
      onDismiss={onClose}
      footer={
        <Button danger disabled={busy} onClick={onClose}>
          {busy ? "Please wait..." : "Back"}
        </Button>
      }
    >
      {patient && (
        <PatientInfoHeader>
          <PatientInfoInline compact patient={patient} dispatch={dispatch} />
        </PatientInfoHeader>
      )}
      <div className={classes.path}>
        <SpecialityIcon service={service} />
        <span>{service.name}</span>
        <i className="fa fa-angle-right" aria-hidden="true" />
        {pathway.picture && (
          <img
            className={classes.picture}
            src={pictureAddress("pathwayPicture", { fileId: pathway.picture.id, pathwayId: pathway.id })}
            alt=""
          />
        )}
        <strong>{pathway.name}</strong>
        {hasNavigator(pathway) && (
          <div className={classes.navigator}>
            <TextLink onClick={onShowNavigator}>Help me choose</TextLink>
          </div>
        )}
      </div>
      <ul className={classes.hubs} {...FOCUS_FIRST}>
        {(pathway.triageHubs ?? []).map((triageHub) => (
          <TriageHubTile key={triageHub.id} triageHub={triageHub} onChoose={() => onChoose(triageHub)} />
        ))}
      </ul>
    </Dialog>
  );
}

type TriageHubTileProps = { triageHub: TriageHubOffer; onChoose: () => void };

/**
 * Only the name is the button. The description stays outside it, since it may hold links of its
 * own, which openLinkOutside handles.
 */
function TriageHubTile({ triageHub, onChoose }: TriageHubTileProps): ReactElement {
  const { id, name, description, picture } = triageHub;
  // Stays empty for a hub without a picture, and the style below is then left out altogether.
  const address = picture && pictureAddress("triageHubPicture", { triageHubId: id, fileId: picture.id });
  // The address reaches the stylesheet as a custom property. The cast is needed because
  // CSSProperties doesn't know such names.
  return (
    <li className={classes.hub} style={address ? ({ "--picture": `url("${address}")` } as CSSProperties) : undefined}>
      <button type="button" className={classes.name} onClick={onChoose}>
        {name}
      </button>
      {description && (
        <Html className={classes.description} message={cleanHtml(description)} onClick={openLinkOutside} />
      )}
    </li>
  );
}
