/*
 * Gives video tests a browser with a simulated camera, and a check that a picture is really
 * running.
 */
import { expect, type LaunchOptions, type Locator } from "@playwright/test";

/** Each browser films a clock, for `test.use`. */
export const FAKE_CAMERA = {
  launchOptions: async (
    { launchOptions }: { launchOptions: LaunchOptions },
    use: (options: LaunchOptions) => Promise<void>,
  ) => {
    const args = ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"];
    await use({ ...launchOptions, args });
  },
};

/**
 * Reads the frame count once, then polls until it has grown by more than five: from 40 it must
 * reach 46. A frozen picture keeps its count and times out.
 */
export async function expectMovingPicture(video: Locator): Promise<void> {
  const frames = () =>
    video.evaluate((element: HTMLVideoElement) => element.getVideoPlaybackQuality().totalVideoFrames);
  const seen = await frames();
  await expect.poll(frames).toBeGreaterThan(seen + 5);
  expect(await video.evaluate((element: HTMLVideoElement) => element.videoWidth)).toBeGreaterThan(0);
}
