import { constants, inflateRawSync } from "node:zlib";

const END_OF_DIRECTORY = Buffer.from("PK\x05\x06");
const DEFLATED = 8;
const NAMED_IN_UTF8 = 0x800;
const KILOBYTE = 1024;

export type PackedFile = {
  name: string;
  /** What its first packed kilobyte holds, however large it is. */
  beginning(): Buffer;
  /** Whatever the archive says of its size, this fails as soon as more than so many bytes come out. */
  unpack(limit: number): Buffer;
};

/** The files of a zip; fails for what is none. */
export function packedFiles(zip: Buffer): PackedFile[] {
  const end = zip.lastIndexOf(END_OF_DIRECTORY);
  if (end < 0) throw new Error("This is no archive.");
  const files: PackedFile[] = [];
  let entry = zip.readUInt32LE(end + 16);
  for (let left = zip.readUInt16LE(end + 10); left > 0; left--) {
    const encoding = zip.readUInt16LE(entry + 8) & NAMED_IN_UTF8 ? "utf8" : "latin1";
    const method = zip.readUInt16LE(entry + 10);
    const size = zip.readUInt32LE(entry + 20);
    const header = zip.readUInt32LE(entry + 42);
    const nameEnd = entry + 46 + zip.readUInt16LE(entry + 28);
    const content = (): Buffer => {
      const start = header + 30 + zip.readUInt16LE(header + 26) + zip.readUInt16LE(header + 28);
      return zip.subarray(start, start + size);
    };
    files.push({
      name: zip.toString(encoding, entry + 46, nameEnd),
      beginning() {
        const packed = content().subarray(0, KILOBYTE);
        return method === DEFLATED ? inflateRawSync(packed, { finishFlush: constants.Z_SYNC_FLUSH }) : packed;
      },
      unpack(limit) {
        const packed = content();
        if (method === DEFLATED) return inflateRawSync(packed, { maxOutputLength: limit });
        if (packed.length > limit) throw new RangeError("This file is too large.");
        return packed;
      },
    });
    entry = nameEnd + zip.readUInt16LE(entry + 30) + zip.readUInt16LE(entry + 32);
  }
  return files;
}
