import { type CSSProperties, type KeyboardEvent, type ReactElement, type ReactNode, useId, useRef } from "react";
import type { Point } from "../../../platform/maps";
import { classNames } from "../../utils/screen/styled";
import classes from "./Marker.module.css";
import { MarkerPopover } from "./MarkerPopover";
import { useDrawing, useOnMap } from "./onMap";
import { placeAt } from "./placeAt";

export type MarkerProps = {
  position: Point;
  /** Of its pop-over. */
  heading: string;
  /** Shown under the pointer. */
  title?: string;
  /** What a screen reader calls it. */
  name?: string;
  /** Its diameter, in pixels. */
  size: number;
  color?: string;
  /** It stands on its place, and leaves free what lies there. */
  isPin?: boolean;
  /** The face. */
  children: ReactNode;
  /** What its pop-over tells. */
  details: ReactNode;
};

/** A round button with its middle, or its foot, on a place, and what it opens. */
export function Marker(props: MarkerProps): ReactElement {
  const { position, heading, title = heading, name = heading, size, color, isPin, children, details } = props;
  const { opened, toggle } = useOnMap();
  const id = useId();
  const button = useRef<HTMLButtonElement>(null);
  const isOpen = opened.includes(id);
  useDrawing((map) => placeAt(button.current, map, position));

  const press = (): void => toggle(id);
  const close = (): void => {
    toggle(id);
    button.current?.focus({ preventScroll: true });
  };
  const closeByKey = (event: KeyboardEvent): void => {
    if (!isOpen || event.key !== "Escape") return;
    // The dialog around the map stays.
    event.stopPropagation();
    close();
  };
  return (
    <>
      <button
        ref={button}
        type="button"
        className={classNames(classes.marker, isPin && classes.pin)}
        style={{ "--size": `${size}px`, background: color } as CSSProperties}
        title={title}
        aria-label={name}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={press}
        onKeyDown={closeByKey}
      >
        {children}
      </button>
      {isOpen && (
        <MarkerPopover
          position={position}
          size={size}
          isOfPin={isPin}
          heading={heading}
          onClose={close}
          onKeyDown={closeByKey}
        >
          {details}
        </MarkerPopover>
      )}
    </>
  );
}
