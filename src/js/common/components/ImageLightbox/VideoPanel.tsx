import { type ReactElement, type SyntheticEvent, useState } from "react";
import { TextLink } from "../controls/TextLink";
import classes from "./Media.module.css";

type VideoPanelProps = { src: string; onDownload?: () => void };

/** A film in the browser's own player, with a word where that has its sound at most. */
export function VideoPanel({ src, onDownload }: VideoPanelProps): ReactElement {
  const [isUnseen, setUnseen] = useState(false);
  const checkPicture = ({ currentTarget }: SyntheticEvent<HTMLVideoElement>): void =>
    setUnseen(currentTarget.videoWidth === 0);
  return (
    <div className={classes.video}>
      {/* biome-ignore lint/a11y/useMediaCaption: nobody has written any for these recordings */}
      <video controls playsInline onLoadedData={checkPicture}>
        {/* Browsers refuse some names of types that they can play under this one. */}
        <source src={src} type="video/mp4" onError={() => setUnseen(true)} />
      </video>
      {isUnseen && (
        <div className={classes.label} role="status">
          No picture can be shown here. {onDownload && <TextLink onClick={onDownload}>Download file</TextLink>}
        </div>
      )}
    </div>
  );
}
