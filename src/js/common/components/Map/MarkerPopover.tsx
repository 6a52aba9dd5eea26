/*
 * Shows a dialog at a marker's place, with a heading, a close button and whatever children it is
 * given. Its position never passes through React state: placeAt writes it to the element's style
 * after each render and whenever the map has moved. Closing and key handling are left to the
 * owner.
 */
import { Button } from "antd";
import {
  type CSSProperties,
  type KeyboardEventHandler,
  type ReactElement,
  type ReactNode,
  useEffect,
  useId,
  useRef,
} from "react";
import type { Point } from "../../../platform/maps";
import { classNames } from "../../utils/screen/styled";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./Marker.module.css";
import { useDrawing } from "./onMap";
import { placeAt } from "./placeAt";

type MarkerPopoverProps = {
  position: Point;
  /** Of the marker. */
  size: number;
  isOfPin?: boolean;
  heading: string;
  onClose: () => void;
  onKeyDown: KeyboardEventHandler;
  children: ReactNode;
};

/** Above or below its marker, where there is more room. */
export function MarkerPopover(props: MarkerPopoverProps): ReactElement {
  const { position, size, isOfPin, heading, onClose, onKeyDown, children } = props;
  const popover = useRef<HTMLDivElement>(null);
  const headingId = useId();
  useDrawing((map) => placeAt(popover.current, map, position));
  // Layout effects run first, so the pop-over has been placed before it takes focus. Without
  // preventScroll the browser could scroll its surroundings to reach it.
  useEffect(() => popover.current?.focus({ preventScroll: true }), []);
  return (
    <div
      ref={popover}
      role="dialog"
      tabIndex={-1}
      aria-labelledby={headingId}
      className={classNames(classes.popover, isOfPin && classes.ofPin)}
      style={{ "--size": `${size}px` } as CSSProperties}
      onKeyDown={onKeyDown}
    >
      <div className={classes.heading}>
        <b id={headingId}>{heading}</b>
        <Button type="text" size="small" aria-label="Close" icon={<MaterialIcon name="close" />} onClick={onClose} />
      </div>
      {children}
    </div>
  );
}
