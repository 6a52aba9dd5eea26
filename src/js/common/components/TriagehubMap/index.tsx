import type { ReactElement } from "react";
import type { PathwayHotspot } from "../../records/services/ServiceRecord";
import classes from "./TriagehubMap.module.css";

type Rectangle = { top: number; left: number; width: number; height: number };

/** Something that can be chosen on a map, in one or more places. */
export type TriagehubEntry = {
  /** In pixels of the picture at its natural size. */
  position: Rectangle[];
  /** What a screen reader calls it. */
  label: string;
  hotspot: PathwayHotspot;
};

type NaturalSize = { origWidth: number; origHeight: number };
type ShownSize = { width: number; height: number };

/** The places of a map that can be chosen, for a layer that lies over its picture. */
export function RenderTriagehubs(
  entries: TriagehubEntry[],
  onSelect: (entry: TriagehubEntry) => void,
  { origWidth, origHeight }: NaturalSize,
  { width, height }: ShownSize,
): ReactElement[] {
  const ratioX = width / origWidth;
  const ratioY = height / origHeight;
  return entries.flatMap((entry) =>
    entry.position.map((place) => {
      const cssStyle = {
        left: Math.floor(place.left * ratioX),
        top: Math.floor(place.top * ratioY),
        width: widthGain(Math.floor(place.width * ratioX)),
        height: heightGain(Math.floor(place.height * ratioY)),
      };
      const key = `${entry.label} ${place.left} ${place.top}`;
      return <Triagehub key={key} label={entry.label} cssStyle={cssStyle} onSelect={() => onSelect(entry)} />;
    }),
  );
}

/** Rounded down, a small box would no longer reach the frame that is drawn around it. */
const widthGain = (width: number): number => (width < 50 ? width + 1 : width);
const heightGain = (height: number): number => (height < 22 ? height + 1 : height);

type TriagehubProps = { label: string; cssStyle: Rectangle; onSelect: () => void };

function Triagehub({ label, cssStyle, onSelect }: TriagehubProps): ReactElement {
  return (
    <button
      type="button"
      className={classes.triagehubBtn}
      style={cssStyle}
      aria-label={label}
      onClick={(event) => {
        event.stopPropagation();
        onSelect();
      }}
    />
  );
}
