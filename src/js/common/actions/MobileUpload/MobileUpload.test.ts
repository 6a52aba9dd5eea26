/*
 * Takes pictures and videos through a phone whose storage is a map from path to content. Each test
 * runs one way of taking a file through `capture` and then looks at three things: what was
 * delivered, which alert is shown and which files are left on the phone. The last matters most for
 * recordings and camera pictures, which must not stay on the device, whereas a file from the
 * library has to.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import type { Camera, LocalFile } from "../../../platform/camera";
import { startWith } from "../fixture";
import { CAMERA, PHOTO_LIBRARY, recordVideo, selectPhotoInApp } from ".";

const TAKEN = "/cache/taken";
const COMPRESSED = "/cache/compressed.mp4";
const COMPRESSED_VIDEO = new Blob(["small"]);

/**
 * Read through a getter below, so a test can change it after the phone has been set up.
 */
let version = "14";
let files: Map<string, Blob>;
let camera: Camera;

/** A phone whose camera, library and recorder give the file that lies at `TAKEN`. */
beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockReturnValue();
  version = "14";
  files = new Map();
  camera = {
    askPermissions: vi.fn(async () => true),
    getPicture: vi.fn(async () => TAKEN),
    recordVideo: async () => [{ fullPath: TAKEN }],
    getVideoInfo: async () => ({ width: 1920, height: 1080, size: 9000 }),
    // Leaves a second file on the phone, so that a test can see whether the compressed copy is
    // removed too.
    async transcodeVideo() {
      files.set(COMPRESSED, COMPRESSED_VIDEO);
      return COMPRESSED;
    },
    async resolveFile(address): Promise<LocalFile> {
      const name = address.replace("file://", "");
      const content = files.get(name);
      // Rejects with a bare object that has a code and is not an Error, so the code under test
      // can't count on a message.
      if (!content) throw { code: 1 };
      return {
        open: async () => content,
        async remove() {
          files.delete(name);
        },
      };
    },
  };
  globalThis.PLATFORM = {
    camera,
    get phoneShell() {
      return { platform: "Android", version };
    },
  };
  // Vitest runs the function that beforeEach returns after the test, so neither the platform nor
  // the fake timers reach the next one.
  return () => {
    globalThis.PLATFORM = undefined;
    vi.useRealTimers();
  };
});

type Capture = (deliver: (file: Blob) => void, dispatch: ReturnType<typeof startWith>["dispatch"]) => Promise<void>;

const fromLibrary: Capture = (deliver, dispatch) => selectPhotoInApp(deliver, PHOTO_LIBRARY, dispatch);
const fromCamera: Capture = (deliver, dispatch) => selectPhotoInApp(deliver, CAMERA, dispatch);

/**
 * Without `taken` there is no file at the path that the camera gives, as if it had gone.
 */
async function capture(take: Capture, taken?: Blob) {
  if (taken) files.set(TAKEN, taken);
  const { dispatch, getState } = startWith({});
  const delivered: Blob[] = [];
  const done = take((file) => delivered.push(file), dispatch);
  // The timers are run before `done` is awaited: they are fake, so a capture that waits for one
  // would otherwise never end.
  await vi.runAllTimersAsync();
  await done;
  const ui = getState().get("ui");
  // Holds for failures too: whatever happens, the page must not stay busy.
  expect(ui.get("busy")).toBe(false);
  return { delivered, alert: String(ui.get("showErrorMessage") ?? ""), left: [...files.keys()] };
}

// 13 is the first version with permissions by kind of media. "12" and "8.1.0" lie below it and get
// the former ones.
test.each([
  ["8.1.0", "READ_EXTERNAL_STORAGE"],
  ["12", "READ_EXTERNAL_STORAGE"],
  ["13", "READ_MEDIA_IMAGES"],
])("Android %s is asked for %s", async (installed, permission) => {
  version = installed;
  await capture(fromCamera, new Blob(["x"]));
  expect(camera.askPermissions).toHaveBeenCalledWith(expect.arrayContaining([permission, "CAMERA"]));
});

describe("a picture", () => {
  test.each([
    ["taken with the camera leaves nothing behind", fromCamera, []],
    ["from the library stays there", fromLibrary, [TAKEN]],
  ])("%s", async (_what, take, remaining) => {
    const { delivered, left } = await capture(take, new Blob(["picture"]));
    expect(await delivered[0]?.text()).toBe("picture");
    // The blob was made without a type, so this is the type given to a picture that doesn't name
    // its own.
    expect(delivered[0]?.type).toBe("image/jpeg");
    expect(left).toEqual(remaining);
  });

  test("that is gone from the library is named as the reason", async () => {
    const { delivered, alert } = await capture(fromLibrary);
    expect(delivered).toEqual([]);
    expect(alert).toContain("can't be uploaded");
  });
});

describe("a video", () => {
  const VIDEO = new Blob(["large"], { type: "video/quicktime" });

  // The original from the library remains, while a recording goes together with its compressed
  // copy.
  test.each([
    ["from the library", fromLibrary, [TAKEN]],
    ["just recorded", recordVideo, []],
  ])("%s is sent compressed, and its copies are removed", async (_what, take, remaining) => {
    const { delivered, left, alert } = await capture(take, VIDEO);
    expect(await delivered[0]?.text()).toBe("small");
    expect([left, alert]).toEqual([remaining, ""]);
  });

  // Backing out shows no alert, which is what the empty pattern stands for. In the first two cases
  // the file put there beforehand remains, since nothing was recorded; after a failed compression
  // the recording is removed.
  test.each<[what: string, change: () => Partial<Camera>, message: RegExp, remaining: string[]]>([
    ["the user backed out", () => ({ recordVideo: () => Promise.reject({ code: 3 }) }), /^$/, [TAKEN]],
    ["the permission is refused", () => ({ askPermissions: async () => false }), /^Please grant/, [TAKEN]],
    ["it can't be compressed", () => ({ transcodeVideo: () => Promise.reject({}) }), /not supported/, []],
  ])("is not delivered when %s", async (_what, change, message, remaining) => {
    // Changes the very object that PLATFORM holds, so the replaced method is in use at once;
    // beforeEach builds a new camera for the next test.
    Object.assign(camera, change());
    const { delivered, alert, left } = await capture(recordVideo, VIDEO);
    expect(delivered).toEqual([]);
    expect(alert).toMatch(message);
    expect(left).toEqual(remaining);
  });
});
