/*
 * Plays a single recording with a play button, a seek bar and the time. The first press starts the
 * fetch and sets `isPlaying`; an effect starts the sound once both the recording and that wish are
 * there. Pausing, ending and unmounting all go through the cleanup of that effect. A module
 * variable shared by all players holds the setter of the one started last, so that a new one can
 * silence it.
 */
import { Button } from "antd";
import { type ChangeEvent, type ReactElement, useEffect, useRef, useState } from "react";
import { type Recording, recordingPlayer } from "../../../platform/recordingPlayer";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./audioPlayer.module.css";
import { secondsToTime } from "./secondsToTime";

/** Of the player that was started last: two are never heard at once. */
let setLastPlaying: ((isPlaying: boolean) => void) | undefined;

/** Plays one recording, which is fetched when play is first pressed. */
export function AudioPlayer({ url }: { url: string }): ReactElement {
  // Stays set after the first press, which keeps later presses from fetching again.
  const opening = useRef<AbortController>(null);
  const [recording, setRecording] = useState<Recording>();
  const [isPlaying, setPlaying] = useState(false);
  const [position, setPosition] = useState(0);

  useEffect(() => {
    // While the recording loads, presses change `isPlaying` alone, so a pause pressed meanwhile
    // holds when it arrives.
    if (!recording || !isPlaying) return;
    // React keeps a state setter the same for the life of a component, so it identifies the
    // player. Without the comparison, a player that resumes would switch itself off.
    if (setLastPlaying !== setPlaying) setLastPlaying?.(false);
    setLastPlaying = setPlaying;
    recording.play();
    const timer = setInterval(() => setPosition(recording.position()), 1000);
    return () => {
      clearInterval(timer);
      recording.pause();
    };
  }, [recording, isPlaying]);

  useEffect(() => () => opening.current?.abort(), []);

  async function open(): Promise<void> {
    opening.current = new AbortController();
    const { signal } = opening.current;
    try {
      // `stop` comes from the render of the first press, which does no harm: it uses nothing but
      // state setters.
      setRecording(await recordingPlayer().open(url, signal, stop));
    } catch (error) {
      if (!signal.aborted) console.error("on load error", error, url);
    }
  }

  function stop(): void {
    setPlaying(false);
    setPosition(0);
  }

  function playOrPause(): void {
    setPlaying(!isPlaying);
    if (!opening.current) void open();
  }

  function seek({ target }: ChangeEvent<HTMLInputElement>): void {
    recording?.seek(target.valueAsNumber);
    // Set here as well, because no timer updates the position while the player is paused.
    setPosition(target.valueAsNumber);
  }

  const isLoading = isPlaying && !recording;
  // False before loading and for an endless stream; the seek bar is disabled in both cases.
  const hasEnd = Number.isFinite(recording?.length);
  // At position 65.4 of 125 seconds this gives "1:05 / 2:05", without an end just "1:05".
  const time = recording && [position, ...(hasEnd ? [recording.length] : [])].map(secondsToTime).join(" / ");
  return (
    <div className={classes.recording}>
      <Button
        type="text"
        size="small"
        icon={
          isLoading ? (
            <MaterialIcon name="refresh" className={classes.turning} />
          ) : (
            <MaterialIcon name={isPlaying ? "pause" : "play_arrow"} />
          )
        }
        title={isPlaying ? "Pause" : "Play"}
        aria-label={isPlaying ? "Pause" : "Play"}
        aria-busy={isLoading}
        onClick={playOrPause}
      />
      <input
        type="range"
        aria-label="Position"
        aria-valuetext={time}
        max={hasEnd ? recording?.length : undefined}
        step="any"
        value={position}
        disabled={!hasEnd}
        onChange={seek}
      />
      <span className={classes.time}>{time}</span>
    </div>
  );
}
