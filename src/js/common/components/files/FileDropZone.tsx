import { type DragEvent, type ReactElement, type ReactNode, useEffect, useState } from "react";
import { notify } from "../../actions/notify";
import { ACCEPT_LISTS, MODE_GALLERY } from "../../utils/files/captureModes";
import { chooseFiles } from "../../utils/files/chooseFiles";
import { isAccepted } from "../../utils/files/mimeTypes";
import { classNames } from "../../utils/screen/styled";
import classes from "./FileDropZone.module.css";

type FileDropZoneProps = {
  /** None when the user gives up. */
  onFiles: (files: File[]) => void;
  className?: string;
  children: ReactNode;
};

/** Takes files that are dropped on it, and lets the user choose some when it is pressed. */
export function FileDropZone({ onFiles, className, children }: FileDropZoneProps): ReactElement {
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    window.addEventListener("dragover", refuseFiles);
    window.addEventListener("drop", refuseFiles);
    return () => {
      window.removeEventListener("dragover", refuseFiles);
      window.removeEventListener("drop", refuseFiles);
    };
  }, []);

  function invite(event: DragEvent): void {
    if (!event.dataTransfer.types.includes("Files")) return;
    event.preventDefault();
    setOver(true);
  }
  async function take(event: DragEvent): Promise<void> {
    event.preventDefault();
    setOver(false);
    const files = [...event.dataTransfer.files];
    const accepted = files.filter(isAccepted);
    onFiles(accepted);
    if (accepted.length < files.length) await notify("error", "The type of the file uploaded was not accepted.");
  }
  return (
    <button
      type="button"
      className={classNames(className, isOver && classes.over)}
      onClick={async () => onFiles(await chooseFiles(ACCEPT_LISTS[MODE_GALLERY]))}
      onDragOver={invite}
      onDragLeave={() => setOver(false)}
      onDrop={take}
    >
      {children}
    </button>
  );
}

/** A file that misses the zone would take the place of the page, and of all that is typed into it. */
function refuseFiles(event: globalThis.DragEvent): void {
  if (event.defaultPrevented || !event.dataTransfer?.types.includes("Files")) return;
  event.preventDefault();
  event.dataTransfer.dropEffect = "none";
}
