import { microphone } from "../../../platform/microphone";
import { isApp } from "../screen/device";

/** Whether speech can be recorded here. */
export const isMediaRecorderSupported = (): boolean => isApp() || microphone().isSupported();
