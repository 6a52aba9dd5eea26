/*
 * Surveys faked devices through the detector and checks the verdict: a video call needs camera and
 * microphone together, and the phone application is refused even with both.
 */
import { afterEach, expect, test, vi } from "vitest";
import { webrtcDetector } from "../../platform/webrtcDetector";
import { isWebrtcSupported } from "./isWebrtcSupported";

afterEach(() => {
  vi.unstubAllGlobals();
});

const PHONE = { phoneShell: { platform: "iOS", version: "17.4" } };

test.each([
  { devices: ["audioinput", "videoinput", "audiooutput"], supported: true },
  { devices: ["audioinput"], supported: false },
  { devices: ["videoinput"], supported: false },
  { devices: ["audioinput", "videoinput"], platform: PHONE, supported: false },
])("$devices, $platform: $supported", async ({ devices, platform, supported }) => {
  vi.stubGlobal("RTCPeerConnection", class {});
  vi.stubGlobal("PLATFORM", platform);
  vi.stubGlobal("navigator", {
    mediaDevices: { enumerateDevices: async () => devices.map((kind) => ({ kind })) },
  });
  // The verdict reads what the survey left in the detector, so it is asked for only after `load`
  // has called back.
  await new Promise<void>((resolve) => webrtcDetector().load(resolve));
  expect(isWebrtcSupported()).toBe(supported);
});
