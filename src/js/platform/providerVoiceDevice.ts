import type { Call, Device } from "@twilio/voice-sdk";
import type { PlaceCall } from "./voiceDevice";

const OPTIONS: Device.Options = { closeProtection: true, edge: "dublin" };

/** There is one for the life of the page: a new one would end the call that is under way. */
let device: Device | undefined;
let registration: Promise<void> | undefined;

export async function providerVoiceDevice(token: string): Promise<PlaceCall> {
  const { Device } = await import("@twilio/voice-sdk");
  if (device) device.updateToken(token);
  else {
    device = new Device(token, OPTIONS);
    // It has logged the error itself, and throws one that nobody listens to.
    device.on("error", () => {});
  }
  if (device.state === Device.State.Unregistered) registration = device.register();
  await registration;
  return placeCallWith(device);
}

function placeCallWith(device: Device): PlaceCall {
  return (params, { onConnected, onEnded }) => {
    const follow = (call: Call): void => {
      call.on("accept", () => onConnected());
      call.on("disconnect", () => onEnded());
      call.on("error", (error) => {
        onEnded(error);
        // Some errors leave the line open.
        call.disconnect();
      });
    };
    const placed = device.connect({ params });
    placed.then(follow).catch(onEnded);
    const withCall = (use: (call: Call) => void): void => void placed.then(use, () => {});
    return {
      sendDigit: (digit) => withCall((call) => call.sendDigits(digit)),
      hangUp: () => withCall((call) => call.disconnect()),
    };
  };
}
