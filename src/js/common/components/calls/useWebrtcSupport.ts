import { useEffect, useState } from "react";
import { webrtcDetector } from "../../../platform/webrtcDetector";
import { isWebrtcSupported } from "../../utils/isWebrtcSupported";

/** Whether this browser can hold a video call; false until its devices have been surveyed, however long that takes. */
export function useWebrtcSupport(): boolean {
  const [isSupported, setSupported] = useState(false);
  useEffect(() => {
    let isShown = true;
    webrtcDetector().load(() => isShown && setSupported(isWebrtcSupported()));
    return () => {
      isShown = false;
    };
  }, []);
  return isSupported;
}
