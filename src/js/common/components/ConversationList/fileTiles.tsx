import type { MouseEvent, ReactElement, ReactNode } from "react";
import type { PatientFileRecord } from "../../records/files/PatientFolderRecord";
import { firstClick } from "../../utils/screen/firstClick";
import { leaveFocusTo } from "../../utils/screen/leaveFocusTo";
import { classNames } from "../../utils/screen/styled";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./fileTiles.module.css";

const leaveFocusToFiles = leaveFocusTo("[data-files]");

/** Files side by side. */
export function FileList({ children }: { children: ReactNode }): ReactElement {
  return <ul className={classes.files}>{children}</ul>;
}

type FileThumbnailProps = {
  file: Pick<PatientFileRecord, "id" | "name" | "sensitiveFlag" | "shared">;
  thumbnailSrc: string;
  /** It belongs to the request itself: what `shared` says of others means nothing. */
  ofRequest?: boolean;
  /** It is open in the viewer. */
  selected?: boolean;
  unread?: boolean;
  onClick?: () => void;
  /** Present where the file can be taken away again. */
  onRemove?: () => void;
};

/** A file as a small picture with its name. What is pressed on it does not reach the page below. */
export function FileThumbnail(props: FileThumbnailProps): ReactElement {
  const { file, thumbnailSrc, ofRequest, selected, unread, onClick, onRemove } = props;
  const onlyHere = (press: (event: MouseEvent) => void) => (event: MouseEvent) => {
    event.stopPropagation();
    press(event);
  };
  const title = `${file.name} - ID: ${file.id}`;
  const content = (
    <>
      <img className={file.sensitiveFlag ? "sensitive-thumbnail" : undefined} src={thumbnailSrc} alt="" />
      <span className={classes.name}>{file.name}</span>
      <span>ID: {file.id}</span>
      {ofRequest && file.shared === false && (
        <span className={classes.withheld}>
          <MaterialIcon name="visibility_off" /> Not shared
        </span>
      )}
    </>
  );
  return (
    <li className={classNames(classes.tile, selected && classes.selected)}>
      {onClick ? (
        <button type="button" className={classes.file} title={title} onClick={onlyHere(() => onClick())}>
          {content}
        </button>
      ) : (
        <div className={classes.file} title={title}>
          {content}
        </div>
      )}
      {unread && <span className={classes.unread}>Un-opened</span>}
      {onRemove && (
        <button
          ref={leaveFocusToFiles}
          type="button"
          className={classes.remove}
          aria-label={`Remove ${file.name}`}
          onClick={onlyHere(firstClick(onRemove))}
        >
          <i className="fa fa-trash" aria-hidden="true" />
        </button>
      )}
    </li>
  );
}
