/*
 * Shows a pathway's map in a lightbox and turns its hotspots into entries that can be chosen on
 * it. A pathway without a map renders nothing.
 */
import type { ReactElement } from "react";
import type { PathwayOffer } from "../records/services/ServiceOffer";
import { pictureAddress } from "../utils/files/fileAddresses";
import { useStepBack } from "../utils/pages/useStepBack";
import { ImageLightbox } from "./ImageLightbox";
import type { TriagehubEntry } from "./TriagehubMap";

type TriagehubMapModalProps = {
  pathway: PathwayOffer;
  close: () => void;
  onSelect: (entry: TriagehubEntry) => void;
};

/** A pathway's flow diagram, on which a triage hub can be chosen. */
export function TriagehubMapModal({ pathway, close, onSelect }: TriagehubMapModalProps): ReactElement | null {
  const { id, name, map, hotspots = [] } = pathway;
  // A hook has to run in every render, so it stands before the early return and is told by its
  // flag whether there is a map.
  useStepBack(close, Boolean(map));
  if (!map) return null;
  const triagehubs = hotspots.map((hotspot): TriagehubEntry => {
    const { x, y, width, height, triageHub } = hotspot;
    // A hotspot's x and y become left and top of the single rectangle in its entry.
    return { hotspot, label: triageHub?.name ?? "More information", position: [{ top: y, left: x, width, height }] };
  });
  return (
    <ImageLightbox
      mainSrc={pictureAddress("pathwayMap", { fileId: map.id, pathwayId: id })}
      imageTitle={`${name} Pathway`}
      triagehubs={triagehubs}
      onSelect={onSelect}
      onCloseRequest={close}
    />
  );
}
