import { facility } from "./facility";
import { localVoiceDevice } from "./localVoiceDevice";
import { providerVoiceDevice } from "./providerVoiceDevice";

export type VoiceCall = {
  /** Only once the call is connected. */
  sendDigit(digit: string): void;
  /** Also while the call is still being placed. */
  hangUp(): void;
};

type CallEvents = {
  onConnected(): void;
  /** However the call ends, perhaps more than once; with the error when there was one. */
  onEnded(error?: unknown): void;
};

export type PlaceCall = (parameters: Record<string, string>, events: CallEvents) => VoiceCall;

/** Telephone calls from the page, one at a time. */
export type VoiceDevice = {
  /** Settles once calls can be placed with this token. A call that is under way goes on. */
  setUp(options: { token: string; serverAddress: string }): Promise<void>;
  /** The parameters say whom the provider is to call; without any the token does. */
  placeCall: PlaceCall;
};

let placeCall: PlaceCall | undefined;

export const voiceDevice = facility("voiceDevice", {
  async setUp({ token, serverAddress }) {
    // Only the local back-end's tokens begin so.
    placeCall = token.startsWith("local:") ? localVoiceDevice(token, serverAddress) : await providerVoiceDevice(token);
  },
  placeCall(parameters, events) {
    if (!placeCall) throw new Error("No voice device has been set up");
    return placeCall(parameters, events);
  },
});
