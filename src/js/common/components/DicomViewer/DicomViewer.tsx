import { type ReactElement, useEffect, useReducer, useRef, useState } from "react";
import { browserBoxes } from "../../../platform/browserBoxes";
import type { ImageMetadata } from "../../records/files/ImageEditing";
import { ButtonDrawer } from "./ButtonDrawer";
import classes from "./DicomViewer.module.css";
import { Information } from "./Information";
import type { Study } from "./Study";

type DicomViewerProps = {
  /** The address of the file, with a query. None while the content is withheld. */
  src?: string;
  /** Names the files of an archive. */
  metadata?: ImageMetadata | null;
};

/** Shows one study. Another one gets a viewer of its own. */
export function DicomViewer({ src, metadata }: DicomViewerProps): ReactElement {
  const container = useRef<HTMLDivElement>(null);
  const [study, setStudy] = useState<Study | null>(null);
  const [hasFailed, setFailed] = useState(false);
  const [, renderAgain] = useReducer((count: number) => count + 1, 0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the viewer stays with the file that it was opened for
  useEffect(() => {
    let close = (): void => {};
    let isClosed = false;
    // The toolkit is larger than all the rest of the page.
    import("./Study")
      .then(({ Study }) => {
        if (isClosed || !container.current) return;
        const study = new Study(container.current, src, metadata, renderAgain);
        close = () => study.close();
        setStudy(study);
      })
      .catch((error) => {
        console.error("The viewer for studies can't start", error);
        if (isClosed) return;
        setFailed(true);
        browserBoxes().alert("Error downloading DICOM file. Please check your network or try again later.");
      });
    return () => {
      isClosed = true;
      close();
    };
  }, []);

  const isBusy = study ? study.progress < 100 : !hasFailed;
  // Until the first frame stands, a frame or tool that is chosen would be forgotten.
  const isReady = study !== null && study.tool !== null;
  return (
    <div className={classes.dicomOuterContainer}>
      <div ref={container} className={classes.dicomContainer} />
      {isReady && (
        <div className={classes.controls}>
          <Information study={study} />
          <ButtonDrawer study={study} />
        </div>
      )}
      {isBusy && <div className={classes.spinner} role="status" aria-label="Loading" />}
    </div>
  );
}
