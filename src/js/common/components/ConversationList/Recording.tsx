import type { ReactElement } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { recordedVideo, recordings } from "../../utils/files/recordings";
import { Player } from "../audioPlayer";
import classes from "./ConversationList.module.css";

type RecordingProps = {
  call: CaseRecord;
  /** Say nothing of a recording that is still to come. */
  hideRecording?: boolean;
};

/** What was said or seen, or why it can't be played. */
export function Recording({ call, hideRecording }: RecordingProps): ReactElement | null {
  const { type, hasRecording, hasMaskedRecording } = call;
  if (type !== "CALL" && type !== "VIDEO") return null;
  if (!hasRecording) {
    const isAwaited = !hasMaskedRecording && !hideRecording;
    return isAwaited ? <p className={classes.notice}>Recording is being prepared.</p> : null;
  }
  if (hasMaskedRecording) {
    return <p className={classes.notice}>You do not have permission to play the call recording</p>;
  }
  if (type === "CALL") return <Player urls={recordings(call)} />;
  return (
    // biome-ignore lint/a11y/useMediaCaption: nobody has written down what was said
    <video className={classes.video} controls>
      <source src={recordedVideo(call)} type="video/mp4" />
    </video>
  );
}
