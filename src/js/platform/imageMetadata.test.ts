import { expect, test } from "vitest";
import { readImageMetadata } from "./imageMetadata";

/** A picture's head with two tags: the camera's maker, and an exposure of 1/50 s. */
const JPEG = [
  "ffd8",
  "ffe1003c",
  "457869660000", // "Exif"
  "4d4d002a00000008", // big-endian, the tags begin at 8
  "0002",
  "010f000200000004" + "41636d00", // Make: "Acm"
  "829a000500000001" + "00000026", // ExposureTime: at 38
  "00000000",
  "0000000100000032",
  "000000000000",
  "ffd9",
].join("");

test("a picture's tags, each with one value", async () => {
  const metadata = await readImageMetadata(new Blob([Buffer.from(JPEG, "hex")]));
  expect(metadata).toMatchObject({ Make: "Acm", ExposureTime: 0.02 });
});
