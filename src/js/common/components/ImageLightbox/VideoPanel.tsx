import { type ReactElement, type SyntheticEvent, useState } from "react";
import { TextLink } from "../controls/TextLink";
import classes from "./Media.module.css";

type VideoPanelProps = { src: string; onDownload?: () => void };

/** A film in the browser's own player, with a word where that has its sound at most. */
export function VideoPanel({ src, onDownload }: VideoPanelProps): ReactElement {
  const [isUnseen, setUnseen] = useState(false);
  const lookForPicture = (): unknown => hasPicture(src).then(setUnseen, () => setUnseen(true));
  const checkPicture = ({ currentTarget }: SyntheticEvent<HTMLVideoElement>): void => {
    if (currentTarget.videoWidth === 0) lookForPicture();
  };
  return (
    <div className={classes.video}>
      {/* biome-ignore lint/a11y/useMediaCaption: nobody has written any for these recordings */}
      <video controls playsInline onLoadedData={checkPicture}>
        {/* Browsers refuse some names of types that they can play under this one. */}
        <source src={src} type="video/mp4" onError={lookForPicture} />
      </video>
      {isUnseen && (
        <div className={classes.label} role="status">
          The picture can't be shown here. {onDownload && <TextLink onClick={onDownload}>Download file</TextLink>}
        </div>
      )}
    </div>
  );
}

/** Here a film names the kind of each of its tracks. */
const ENDS = ["bytes=0-999999", "bytes=-1000000"];
const PICTURE_TRACK = /hdlr.{8}vide/s;

/** A player keeps to itself whether there is no picture or only none that it can decode. */
async function hasPicture(src: string): Promise<boolean> {
  const answers = ENDS.map((Range) => fetch(src, { credentials: "include", headers: { Range } }));
  const parts = await Promise.all(answers.map(async (answer) => (await answer).text()));
  return parts.some((part) => PICTURE_TRACK.test(part));
}
