import type { ReactElement } from "react";

type PlayerProps = {
  /** One for each recording, in the order in which they are offered. */
  urls: string[];
  /** Below the player, for the recording that is shown. */
  labels?: string[];
  centerLabels?: string[];
};

/** Plays a case's recordings, one at a time. */
export function Player({ urls }: PlayerProps): ReactElement {
  return <span>{urls.length}</span>;
}
