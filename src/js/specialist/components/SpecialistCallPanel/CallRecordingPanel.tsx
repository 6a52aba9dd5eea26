/*
 * Shows the recording of a finished telephone or video call, or says why it can't be played. A
 * masked recording comes first, then one that is not ready, then the player for the type of call.
 */
import type { ReactElement } from "react";
import { Player } from "../../../common/components/audioPlayer";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { recordedVideo, recordings } from "../../../common/utils/files/recordings";
import type { Referral } from "./referral";
import classes from "./sections.module.css";

/** What was said or seen before the report is written. */
export function CallRecordingPanel({ call }: { call: Referral }): ReactElement | null {
  const { type, status, hasMaskedRecording } = call;
  const isRecorded = (type === "CALL" || type === "VIDEO") && status === "COMPLETED";
  // A masked recording brings up the panel whatever the type or status, so that the specialist
  // learns why nothing plays.
  if (!hasMaskedRecording && !isRecorded) return null;
  return (
    <CollapsiblePanel header="Call Recording" collapsible defaultExpanded>
      {hasMaskedRecording ? (
        <EmptyListNotice glyph="warning">You do not have permission to play the call recording</EmptyListNotice>
      ) : (
        <Recording call={call} />
      )}
    </CollapsiblePanel>
  );
}

function Recording({ call }: { call: Referral }): ReactElement {
  const { type, hasRecording, recordingFileTimes: times = [] } = call;
  if (!hasRecording) {
    return (
      <EmptyListNotice glyph="hourglass-half">
        The recording is being prepared. It will be available shortly.
      </EmptyListNotice>
    );
  }
  if (type === "CALL") {
    // Three times give "1 of 3", "2 of 3" and "3 of 3". Labels and times share their index, so
    // both lists must keep the same order.
    const labels = times.map((_, index) => `${index + 1} of ${times.length}`);
    return <Player urls={recordings(call)} labels={labels} centerLabels={times} />;
  }
  // Only a video call can get here: the panel lets through no other type than CALL and VIDEO.
  return (
    // biome-ignore lint/a11y/useMediaCaption: nobody has written down what was said
    <video className={classes.video} controls>
      <source src={recordedVideo(call)} type="video/mp4" />
    </video>
  );
}
