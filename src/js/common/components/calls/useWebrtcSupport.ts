import { useEffect, useState } from "react";
import { isWebrtcSupported, surveyDevices } from "../../utils/isWebrtcSupported";

/** Whether this browser can hold a video call; false until its devices have been surveyed. */
export function useWebrtcSupport(): boolean {
  const [isSupported, setSupported] = useState(false);
  useEffect(() => {
    let isShown = true;
    surveyDevices().then(() => isShown && setSupported(isWebrtcSupported()));
    return () => {
      isShown = false;
    };
  }, []);
  return isSupported;
}
