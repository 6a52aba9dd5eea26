import type { Picture } from "./drawing";
import { PICTURE_PARAMETERS, PROFILE, sequenceParameters, storedPicture } from "./videoStream";

const PER_SECOND = 1000;

/** An MP4 without sound. Its pictures are all of one size. */
export function movieFile(pictures: [Picture, ...Picture[]], framesPerSecond: number): Buffer {
  const samples = pictures.map((picture, index) => withLength(storedPicture(picture, index)));
  const type = box("ftyp", "isom", word(0), "isomavc1");
  const description = (start: number): Buffer => describe(pictures[0], samples, PER_SECOND / framesPerSecond, start);
  // How long it is does not depend on where the pictures begin.
  const start = type.length + description(0).length + 8;
  return Buffer.concat([type, description(start), box("mdat", ...samples)]);
}

function describe(picture: Picture, samples: Buffer[], duration: number, start: number): Buffer {
  const { width, height } = picture;
  const time = [word(PER_SECOND), word(duration * samples.length)];
  const upright = [0x10000, 0, 0, 0, 0x10000, 0, 0, 0, 0x40000000].map(word);
  const zeros = (count: number): Buffer => Buffer.alloc(count);

  const sequence = sequenceParameters(picture);
  const decoder = [Buffer.of(1, ...PROFILE, 0xff, 0xe1), half(sequence.length), sequence];
  const settings = [Buffer.of(1), half(PICTURE_PARAMETERS.length), PICTURE_PARAMETERS];
  const format = box(
    "avc1",
    ...[zeros(6), half(1), zeros(16), half(width), half(height), word(0x480000), word(0x480000), zeros(4), half(1)],
    ...[zeros(32), half(24), half(0xffff), box("avcC", ...decoder, ...settings)],
  );
  const table = box(
    "stbl",
    box("stsd", word(0), word(1), format),
    box("stts", word(0), word(1), word(samples.length), word(duration)),
    box("stsc", word(0), word(1), word(1), word(samples.length), word(1)),
    box("stsz", word(0), word(0), word(samples.length), ...samples.map(({ length }) => word(length))),
    box("stco", word(0), word(1), word(start)),
  );
  const source = box("dinf", box("dref", word(0), word(1), box("url ", word(1))));
  const media = box(
    "mdia",
    box("mdhd", zeros(12), ...time, half(0x55c4), half(0)),
    box("hdlr", zeros(8), "vide", zeros(13)),
    box("minf", box("vmhd", word(1), zeros(8)), source, table),
  );
  const size = [word(width * 0x10000), word(height * 0x10000)];
  return box(
    "moov",
    box("mvhd", zeros(12), ...time, word(0x10000), half(0x100), zeros(10), ...upright, zeros(24), word(2)),
    box(
      "trak",
      box("tkhd", word(3), zeros(8), word(1), zeros(4), ...time.slice(1), zeros(16), ...upright, ...size),
      media,
    ),
  );
}

function box(type: string, ...parts: (Buffer | string)[]): Buffer {
  const content = Buffer.concat(parts.map((part) => (typeof part === "string" ? Buffer.from(part) : part)));
  return Buffer.concat([word(content.length + 8), Buffer.from(type), content]);
}

const withLength = (bytes: Buffer): Buffer => Buffer.concat([word(bytes.length), bytes]);

function word(value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32BE(value);
  return bytes;
}

const half = (value: number): Buffer => Buffer.of(value >> 8, value & 255);
