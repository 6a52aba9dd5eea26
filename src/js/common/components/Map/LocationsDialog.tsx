/*
 * Shows the Locations map in a large dialog. The Close button and any other dismissal both call
 * onClose, and it is up to the parent to stop rendering the dialog.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { Dialog, FOCUS_FIRST } from "../dialogs/Dialog";
import type { CaseLocations } from "./generateMarkers";
import { Locations } from "./Locations";

type LocationsDialogProps = {
  /** What is to be found on the map. */
  title: string;
  /**
   * Read when the dialog mounts; a later change does not move the markers of an open map.
   */
  locations: CaseLocations;
  onClose: () => void;
};

export function LocationsDialog({ title, locations, onClose }: LocationsDialogProps): ReactElement {
  return (
    <Dialog
      title={title}
      size="lg"
      onDismiss={onClose}
      footer={
        <Button {...FOCUS_FIRST} onClick={onClose}>
          Close
        </Button>
      }
    >
      <Locations locations={locations} />
    </Dialog>
  );
}
