import { type ReactElement, type ReactNode, useState } from "react";
import { createPortal } from "react-dom";
import { EmptyListNotice } from "../lists/EmptyListNotice";
import { Loading } from "../lists/Loading";
import classes from "./Map.module.css";
import { OnMap } from "./onMap";
import type { useMap } from "./useMap";

type MapAreaProps = ReturnType<typeof useMap> & {
  /** What a screen reader calls it. */
  name: string;
  height?: number;
  /** Shown until it has come. */
  waiting?: ReactNode;
  /** Says the most important when there is no map. */
  instead?: ReactNode;
  /** Pop-overs stay open beside each other. */
  severalOpen?: boolean;
  onToggled?: () => void;
  /** What is shown on the map. */
  children: ReactNode;
};

export function MapArea(props: MapAreaProps): ReactElement {
  const { place, map, name, height = 500, waiting = <Loading show />, instead } = props;
  const { severalOpen, onToggled, children } = props;
  const [opened, setOpened] = useState<readonly string[]>([]);
  const toggle = (marker: string): void => {
    const others = opened.filter((each) => each !== marker);
    const kept = severalOpen ? others : [];
    setOpened(others.length < opened.length ? others : [...kept, marker]);
    onToggled?.();
  };
  if (map === "failed") {
    return (
      <>
        <EmptyListNotice glyph="info-circle">The map can't be shown at the moment.</EmptyListNotice>
        {instead}
      </>
    );
  }
  return (
    <>
      <section ref={place} aria-label={name} className={classes.map} style={{ height }} />
      {map === "loading" ? waiting : createPortal(<OnMap value={{ map, opened, toggle }}>{children}</OnMap>, map.layer)}
    </>
  );
}
