import type { Analytics } from "./analytics";
import type { BrowserBoxes } from "./browserBoxes";
import type { Camera } from "./camera";
import type { Clipboard } from "./clipboard";
import type { FeedbackWidget } from "./feedbackWidget";
import type { HostShell } from "./hostShell";
import type { Keychain } from "./keychain";
import type { LiveChat } from "./liveChat";
import type { Maps } from "./maps";
import type { Microphone } from "./microphone";
import type { PhoneShell } from "./phoneShell";
import type { Push } from "./push";
import type { RecordingPlayer } from "./recordingPlayer";
import type { SoundPlayer } from "./soundPlayer";
import type { Video } from "./video";
import type { VoiceDevice } from "./voiceDevice";
import type { WebrtcDetector } from "./webrtcDetector";

/** What the client takes from the world around the page. Null: a browser has no such thing. */
export type Platform = {
  analytics: Analytics;
  browserBoxes: BrowserBoxes;
  camera: Camera | null;
  clipboard: Clipboard;
  feedbackWidget: FeedbackWidget;
  hostShell: HostShell | null;
  keychain: Keychain | null;
  liveChat: LiveChat;
  maps: Maps;
  microphone: Microphone;
  phoneShell: PhoneShell | null;
  push: Push | null;
  recordingPlayer: RecordingPlayer;
  soundPlayer: SoundPlayer;
  video: Video;
  voiceDevice: VoiceDevice;
  webrtcDetector: WebrtcDetector;
};

declare global {
  /**
   * Other versions of these facilities, by name. The phone application and the desktop host fill this in a script
   * that runs before the page's own, a test whenever it likes: `PLATFORM = { keychain: phoneKeychain }`.
   */
  var PLATFORM: Partial<Platform> | undefined;
}

/** Gives the version that is in place when it is asked for. */
export function facility<Name extends keyof Platform>(
  name: Name,
  browserVersion: Platform[Name],
): () => Platform[Name] {
  return () => (globalThis.PLATFORM?.[name] as Platform[Name] | undefined) ?? browserVersion;
}
