import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { MaterialIcon } from "../controls/MaterialIcon";
import { AudioPlayer } from "./AudioPlayer";
import classes from "./audioPlayer.module.css";

type PlayerProps = {
  /** One for each recording, in the order in which they are offered. */
  urls: string[];
  /** Below the player, for the recording that is shown. */
  labels?: string[];
  centerLabels?: string[];
};

/** Plays a case's recordings, one at a time. */
export function Player({ urls, labels = [], centerLabels = [] }: PlayerProps): ReactElement | null {
  const [chosen, setChosen] = useState(0);
  // The list may have become shorter.
  const index = Math.min(chosen, urls.length - 1);
  const url = urls[index];
  if (url === undefined) return null;

  function renderMove(icon: string, name: string, target: number): ReactElement {
    return (
      <Button
        type="text"
        size="small"
        icon={<MaterialIcon name={icon} />}
        title={`Playing ${index + 1} of ${urls.length} recordings`}
        aria-label={name}
        disabled={!(target in urls)}
        onClick={() => setChosen(target)}
      />
    );
  }

  return (
    <>
      <div className={classes.player}>
        {urls.length > 1 && (
          <span className={classes.moves}>
            {renderMove("chevron_left", "Previous recording", index - 1)}
            {renderMove("chevron_right", "Next recording", index + 1)}
          </span>
        )}
        <AudioPlayer key={url} url={url} />
      </div>
      <div className={classes.labels}>
        {labels.length > 1 && <span className={classes.label}>{labels[index]}</span>}
        {centerLabels.length > 1 && <span className={classes.centerLabel}>{centerLabels[index]}</span>}
      </div>
    </>
  );
}
