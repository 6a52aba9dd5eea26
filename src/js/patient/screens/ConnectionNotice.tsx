import type { ReactElement } from "react";
import { Problem } from "./Problem";

/** A patient who waits or talks must never believe that they were sent away. */
export function ConnectionNotice({ isReached }: { isReached: boolean }): ReactElement | null {
  if (isReached) return null;
  return (
    <Problem isNews>
      The internet connection is lost for the moment. You have kept your place: please stay on this page, it goes on by
      itself.
    </Problem>
  );
}
