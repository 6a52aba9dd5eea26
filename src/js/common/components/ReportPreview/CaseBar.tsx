import { type ReactElement, type ReactNode, useState } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { recordedVideo, recordings } from "../../utils/files/recordings";
import { FOCUS_FIRST } from "../../utils/screen/focusFirst";
import type { Dispatch } from "../../utils/store/buildActions";
import { Player } from "../audioPlayer";
import { BarButton } from "./BarButton";
import classes from "./ReportPreview.module.css";

export type CaseBarProps = {
  call: CaseRecord;
  dispatch: Dispatch;
  /** An administrator looks at the case in order to delete it. */
  fromDelete?: boolean;
  /** Closes the dialog that the bar belongs to. */
  onHide?: () => void;
  /** The dialog's own buttons, rightmost. */
  children?: ReactNode;
};

/** Above a case: which one it is, what was recorded, and the buttons of whoever shows it. */
export function CaseBar({ call, dispatch, fromDelete, onHide, children }: CaseBarProps): ReactElement {
  const [showVideo, setShowVideo] = useState(false);
  const { id, type, hasRecording, hasMaskedRecording } = call;
  const isPlayable = hasRecording && !hasMaskedRecording;

  async function askToDelete(): Promise<void> {
    const { VornalixAdminActions } = await import("../../../vornalixAdmin/actions/VornalixAdminActions");
    dispatch(VornalixAdminActions.Actions.ShowDeleteCasePrompt({ call, onHide }));
  }
  return (
    <>
      <div className={classes.bar} data-case={id}>
        {/* Not the button that follows: one more press of the key that led here would go on to the deletion. */}
        <span className={classes.caseLabel} tabIndex={-1} {...(fromDelete ? FOCUS_FIRST : undefined)}>
          <span className={classes.caseWord}>Case </span>
          {id}
        </span>
        <div className={classes.recording}>
          {hasRecording && hasMaskedRecording && (
            <>
              <i className="fa fa-exclamation-triangle" aria-hidden="true" /> You do not have permission to play the
              call recording.
            </>
          )}
          {isPlayable && type === "CALL" && <Player urls={recordings(call)} />}
        </div>
        <div className={classes.buttons}>
          {isPlayable && type === "VIDEO" && (
            <BarButton
              icon="videocam"
              title="Show video"
              pressed={showVideo}
              onClick={() => setShowVideo(!showVideo)}
            />
          )}
          {fromDelete && <BarButton icon="delete" title="Delete case" onClick={askToDelete} />}
          {children}
        </div>
      </div>
      {showVideo && (
        // biome-ignore lint/a11y/useMediaCaption: nobody has written down what was said
        <video className={classes.video} controls>
          <source src={recordedVideo(call)} type="video/mp4" />
        </video>
      )}
    </>
  );
}
