import { useEffect, useState } from "react";
import { webrtcDetector } from "../../../platform/webrtcDetector";
import { isWebrtcSupported } from "../../utils/isWebrtcSupported";

/**
 * Whether this browser can hold a video call; false until its devices have been surveyed, however long that takes. A
 * former survey counts meanwhile: what is offered must not move once it is in sight.
 */
export function useWebrtcSupport(): boolean {
  const [isSupported, setSupported] = useState(isWebrtcSupported);
  useEffect(() => {
    let isShown = true;
    webrtcDetector().load(() => isShown && setSupported(isWebrtcSupported()));
    return () => {
      isShown = false;
    };
  }, []);
  return isSupported;
}
