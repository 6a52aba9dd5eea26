import type { ReactElement, ReactNode } from "react";
import { classNames } from "../../utils/screen/styled";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./PatientFolder.module.css";

export const TILE_WIDTH = 160;

type TileProps = {
  name: string;
  thumbnailSrc: string;
  sensitive?: boolean;
  /** Who has the file open. */
  viewers: string[];
  canSelect?: boolean;
  isUnread?: boolean;
  /** Without it the file can't be opened. */
  onOpen?: () => void;
  /** Present where the file can be taken away. */
  onRemove?: () => void;
  /** What stands below the picture. */
  children: ReactNode;
};

/** A file as a picture that opens it. */
export function Tile(props: TileProps): ReactElement {
  const { name, thumbnailSrc, sensitive, viewers, canSelect = true, isUnread, onOpen, onRemove, children } = props;
  return (
    <li
      className={classNames(classes.tile, viewers.length > 0 && classes.selected, !canSelect && classes.notSelectable)}
    >
      {viewers.length > 0 && <span className={classes.viewers}>{viewers.join(", ")}</span>}
      <button type="button" className={classes.picture} disabled={!onOpen} onClick={onOpen}>
        <img
          className={sensitive ? "sensitive-thumbnail" : undefined}
          src={thumbnailSrc}
          alt={name}
          draggable={false}
        />
        {isUnread && <span className={classes.unread}>Un-opened</span>}
      </button>
      {children}
      {onRemove && (
        <button type="button" className={classes.remove} aria-label={`Remove ${name}`} onClick={onRemove}>
          <MaterialIcon name="close" />
        </button>
      )}
    </li>
  );
}

/** What the file is called, in words and for a support line. */
export function TileName({ name, id }: { name: string; id: string | number }): ReactElement {
  return (
    <>
      <span className={classes.name} title={name}>
        {name}
      </span>
      <span>ID: {id}</span>
    </>
  );
}
