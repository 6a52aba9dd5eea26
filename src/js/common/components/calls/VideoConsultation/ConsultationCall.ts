import type { LocalTrack } from "../../../../platform/LocalTrack";
import { type RoomEvents, video } from "../../../../platform/video";
import { isDesktop } from "../../../utils/screen/device";
import { noteTurnedOff } from "../../../utils/session/pressedCall";
import { RoomVisit } from "../RoomVisit";
import { watchSpeaking } from "./watchSpeaking";

export type ConsultationState = {
  /**
   * "offline": camera and microphone are asked for. "waiting": nobody else is in the room. "error": there is no camera
   * or microphone, or the room can't be joined. "lost": the room has gone, but can be joined once more. "replaced": the
   * same person talks in another tab or on another device, and is to stay there until they choose this one.
   */
  status: "offline" | "connecting" | "waiting" | "connected" | "error" | "lost" | "replaced";
  /** The own microphone is off. */
  muted: boolean;
  /** The own camera is off. */
  paused: boolean;
  /** The camera that was asked for did not open. */
  cameraFailed: boolean;
  /** After "error": there is no microphone that can be opened. */
  microphoneFailed: boolean;
  devices: MediaDeviceInfo[];
  /** A phone's camera: towards the user or away. */
  facingMode: "user" | "environment";
  remoteAudioEnabled: boolean;
  remoteVideoEnabled: boolean;
  localSpeaking: boolean;
  remoteSpeaking: boolean;
};

/** What the user has turned on or off by themselves. */
type Pressed = Partial<Pick<ConsultationState, "muted" | "paused">>;

type ConsultationSetting = {
  room: string;
  startsWithCamera: boolean;
  /** The own picture comes into the one, what the others send into the other. */
  own: () => HTMLElement | null;
  others: () => HTMLElement | null;
};

const NOBODY = { remoteAudioEnabled: false, remoteVideoEnabled: false, remoteSpeaking: false } as const;

const WIDTH = 320;

/** How long the news that a consultation is over may come after the end of its room. */
const NEWS_DELAY = 5000;

export function startOfCall(startsWithCamera: boolean, pressed: Pressed = {}): ConsultationState {
  return {
    status: "offline",
    muted: false,
    paused: !startsWithCamera,
    cameraFailed: false,
    microphoneFailed: false,
    devices: [],
    facingMode: "user",
    localSpeaking: false,
    ...NOBODY,
    ...pressed,
  };
}

/** One stay in a consultation's video room. */
export class ConsultationCall {
  readonly #visit = new RoomVisit();
  /** By whose voice it is. */
  readonly #watches = new Map<"localSpeaking" | "remoteSpeaking", () => void>();
  #state: ConsultationState;
  #cameraChanges = 0;
  #news: ReturnType<typeof setTimeout> | undefined;
  #isClosed = false;

  constructor(
    private readonly setting: ConsultationSetting,
    private readonly tell: (state: ConsultationState) => void,
    /** Goes from one stay to the next: a camera that only failed to open is not among it, and is tried again. */
    public pressed: Pressed = {},
  ) {
    this.#state = startOfCall(setting.startsWithCamera, pressed);
  }

  async join(token: string): Promise<void> {
    const visit = this.#visit;
    try {
      const tracks = await this.#openOwn();
      if (visit.isOver) return;
      for (const { media } of visit.tracks("audio")) media.addEventListener("ended", this.#onMicrophoneEnded);
      turn(visit.tracks("audio"), !this.#state.muted);
      const cameras = tracks.filter(({ kind }) => kind === "video");
      if (this.#state.paused) visit.release(cameras);
      else this.#showOwn(cameras);
      this.#watch("localSpeaking", new MediaStream(visit.tracks("audio").map(({ media }) => media)));
      const devices = await video().listCameras();
      if (visit.isOver) return;
      const isUnseen = !this.#state.paused && cameras.length === 0;
      this.#change({ status: "connecting", devices, ...(isUnseen && { paused: true, cameraFailed: true }) });
      await visit.join(token, this.#events);
      if (visit.isOver) return;
      visit.publish();
      this.#change({ status: "waiting" });
    } catch (error) {
      console.error("The video consultation can't begin", error);
      const microphoneFailed = visit.tracks("audio").length === 0;
      this.#leave();
      this.#change({ status: "error", microphoneFailed });
    }
  }

  toggleAudio(): void {
    if (!this.#isTurnable) return;
    const muted = !this.#state.muted;
    turn(this.#visit.tracks("audio"), !muted);
    this.#press({ muted });
  }

  toggleVideo(): void {
    if (!this.#isTurnable) return;
    const paused = !this.#state.paused;
    this.#press({ paused });
    const cameras = this.#visit.tracks("video");
    if (paused || cameras.length > 0) turn(cameras, !paused);
    else if (this.#visit.hasJoined) this.#openCamera(isDesktop() ? this.#state.devices[0]?.deviceId : "user");
  }

  /** "user", "environment", or the id of a device. */
  switchCamera(target: string): void {
    if (this.#visit.hasJoined && target) this.#openCamera(target);
  }

  close(): void {
    this.#isClosed = true;
    clearTimeout(this.#news);
    this.#leave();
  }

  readonly #events: RoomEvents = {
    onArrived: () => {
      // A patient's page may be open beside their clinician's.
      if (!this.setting.startsWithCamera) this.#visit.tellOfFirstMeeting();
      this.#visit.publish();
    },
    onTrack: (track) => {
      const element = track.attach();
      this.setting.others()?.append(element);
      if (track.kind === "video") {
        this.#change({ status: "connected", remoteVideoEnabled: track.isEnabled });
        return;
      }
      this.#change({ status: "connected", remoteAudioEnabled: track.isEnabled });
      if (element.srcObject instanceof MediaStream) this.#watch("remoteSpeaking", element.srcObject);
    },
    onTrackEnded: () => {
      const others = this.setting.others();
      if (!others?.hasChildNodes()) this.#change({ status: "waiting", ...NOBODY });
      else if (!others.querySelector("video")) this.#change({ remoteVideoEnabled: false });
    },
    onTurned: (kind, isEnabled) =>
      this.#change(kind === "video" ? { remoteVideoEnabled: isEnabled } : { remoteAudioEnabled: isEnabled }),
    onEnded: (reason) => {
      if (this.#visit.isOver) return;
      this.#leave();
      if (reason === "replaced") {
        this.#change({ ...startOfCall(this.setting.startsWithCamera, this.pressed), status: "replaced" });
        return;
      }
      this.#change({ status: "waiting", ...NOBODY });
      this.#news = setTimeout(() => this.#change({ status: "lost" }), NEWS_DELAY);
    },
  };

  /** It was unplugged, or may no longer be used: whoever joins again is asked for another one. */
  readonly #onMicrophoneEnded = (): void => {
    if (this.#visit.isOver) return;
    this.#leave();
    this.#change({ status: "lost", ...NOBODY });
  };

  /** Clinicians need both, also without a picture. A patient is not left outside for want of a camera. */
  #openOwn(): Promise<LocalTrack[]> {
    const camera = { width: WIDTH };
    if (!this.setting.startsWithCamera) return this.#visit.open({ audio: true, video: camera });
    return this.#state.paused ? this.#visit.open({ audio: true }) : this.#visit.openForTalk(camera);
  }

  /** Two cameras of a phone can't be open at once, so the former one goes first. */
  async #openCamera(target: string | undefined): Promise<void> {
    const visit = this.#visit;
    this.#cameraChanges += 1;
    const change = this.#cameraChanges;
    const isFacing = target === "user" || target === "environment";
    this.#change({ cameraFailed: false, ...(isFacing && { facingMode: target }) });
    visit.release(visit.tracks("video"));
    const choice = isFacing ? { facingMode: target } : target && { deviceId: { exact: target } };
    try {
      const cameras = await visit.open({ video: { width: WIDTH, ...choice } });
      if (visit.isOver) return;
      if (change !== this.#cameraChanges) return visit.release(cameras);
      // It may have been turned off while it opened.
      turn(cameras, !this.#state.paused);
      this.#showOwn(cameras);
      visit.publish();
    } catch (error) {
      console.error("The camera can't be opened", error);
      if (change === this.#cameraChanges) this.#change({ paused: true, cameraFailed: true });
    }
  }

  #showOwn(cameras: LocalTrack[]): void {
    for (const camera of cameras) this.setting.own()?.append(camera.attach());
  }

  #watch(voice: "localSpeaking" | "remoteSpeaking", sound: MediaStream): void {
    this.#watches.get(voice)?.();
    try {
      this.#watches.set(
        voice,
        watchSpeaking(sound, (isSpeaking) => this.#change({ [voice]: isSpeaking })),
      );
    } catch (error) {
      console.error("unable to monitor audio level: ", error);
    }
  }

  #leave(): void {
    this.#visit.end();
    for (const stop of this.#watches.values()) stop();
    this.#watches.clear();
  }

  /** Also while the room has just gone: who turns something off then is not to be seen or heard in the next one. */
  get #isTurnable(): boolean {
    return this.#visit.hasJoined || this.#visit.isOver;
  }

  #press(pressed: Pressed): void {
    this.pressed = { ...this.pressed, ...pressed };
    noteTurnedOff(this.setting.room, this.pressed);
    this.#change(pressed);
  }

  #change(change: Partial<ConsultationState>): void {
    if (this.#isClosed) return;
    this.#state = { ...this.#state, ...change };
    this.tell(this.#state);
  }
}

function turn(tracks: LocalTrack[], isOn: boolean): void {
  for (const track of tracks) {
    if (isOn) track.enable();
    else track.disable();
  }
}
