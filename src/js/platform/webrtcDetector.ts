import { facility } from "./facility";

/** What the last survey of the device found. */
export type WebrtcDetector = {
  isWebrtcSupported: boolean;
  hasWebcam: boolean;
  hasMicrophone: boolean;
  /** Runs the survey, and calls back when the answers above are those of now. */
  load(done: () => void): void;
};

const browserDetector: WebrtcDetector = {
  isWebrtcSupported: false,
  hasWebcam: false,
  hasMicrophone: false,
  async load(done) {
    const kinds = await connectedKinds();
    browserDetector.isWebrtcSupported = "RTCPeerConnection" in globalThis;
    browserDetector.hasWebcam = kinds.includes("videoinput");
    browserDetector.hasMicrophone = kinds.includes("audioinput");
    done();
  },
};

async function connectedKinds(): Promise<MediaDeviceKind[]> {
  try {
    return (await navigator.mediaDevices.enumerateDevices()).map(({ kind }) => kind);
  } catch {
    return [];
  }
}

export const webrtcDetector = facility("webrtcDetector", browserDetector);
