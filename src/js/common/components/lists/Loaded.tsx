import { type ReactElement, type ReactNode, useRef } from "react";
import type { Load } from "../../reducers/loads";
import classes from "./Loaded.module.css";
import { LoadFailure } from "./LoadFailure";

type LoadedProps = {
  load: Load;
  /** What could not be loaded, such as "cases". */
  what: string;
  onRetry: () => void;
  isEmpty?: boolean;
  /** Stands in place of the rows while they are on their way. */
  waiting?: ReactNode;
  /** Stands in place of the rows when the server has said that there are none. */
  empty?: ReactNode;
  /** The rows. */
  children?: ReactNode;
};

/** The place of a list or figure that the server keeps: its rows, or why there are none. */
export function Loaded(props: LoadedProps): ReactElement {
  const { load, what, onRetry, waiting = <Waiting />, empty, children, isEmpty = !children } = props;
  const place = useRef<HTMLDivElement>(null);
  const retry = (): void => {
    // The link is about to go, and whoever pressed it by key reads on from here.
    place.current?.focus();
    onRetry();
  };
  const isOutdated = load === "waiting" && !isEmpty;
  return (
    <div ref={place} tabIndex={-1} className={classes.place} aria-busy={load === "waiting"}>
      {load === "failed" && <LoadFailure what={what} onRetry={retry} />}
      {load === "waiting" && isEmpty && waiting}
      {load === "loaded" && isEmpty && empty}
      {load !== "failed" && !isEmpty && <div className={isOutdated ? classes.outdated : undefined}>{children}</div>}
    </div>
  );
}

/** For rows that are on their way. */
export function Waiting(): ReactElement {
  return (
    <div className={classes.waiting} aria-hidden="true">
      <span />
      <span />
      <span />
    </div>
  );
}
