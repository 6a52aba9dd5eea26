/*
 * Checks that the hook's value is already true after the first render if the detector's fields say
 * so, with a stubbed `load` that never calls back.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { renderHook } from "vitest-browser-react";
import { useWebrtcSupport } from "./useWebrtcSupport";

test("video is offered from the first moment on when the devices are known", async () => {
  onTestFinished(() => void vi.unstubAllGlobals());
  const known = { isWebrtcSupported: true, hasMicrophone: true, hasWebcam: true };
  vi.stubGlobal("PLATFORM", { webrtcDetector: { ...known, load: () => {} } });
  const { result } = await renderHook(useWebrtcSupport);
  expect(result.current).toBe(true);
});
